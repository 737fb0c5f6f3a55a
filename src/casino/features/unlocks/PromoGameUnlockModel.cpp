/*
 * Keeps the list of games that are open to everybody for a while, and the time at which that ends.
 * A PopupOpenToAllPromo message replaces both, an ExpiringPromos message can move only the end,
 * and once the time is up the model asks the server for news.
 */
#include "base/commands/offers/OpenToAll.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPromoGameUnlockModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/RefreshPromoRequest.h"

namespace Vorq::Casino {

class PromoGameUnlockModel final : public DataExpirationModel, public virtual IPromoGameUnlockModel {
 public:
  void UpdateData(const INetworkData& message) override {
    const std::string command = TextOf(message["command"]);
    const INetworkData data = message["data"];
    if (command == ServerCommands::PopupOpenToAllPromo) {
      // The old end goes first, since TakeEnd changes nothing when the message has none. A new
      // promotion would otherwise inherit it.
      dataExpiryTime.reset();
      TakeEnd(data["expiryTime"]);
      // A message without machines empties the list.
      unlockedGameIds = data["machines"] ? data["machines"].GetStringArrayData() : std::vector<std::string>();
    } else if (command == ServerCommands::ExpiringPromos) {
      TakeEnd(data["promoExpiryTimes"]["OpenToAll"]);
    }
  }

  std::vector<std::string> UnlockedGameIds() const override { return unlockedGameIds; }
  bool CheckUnlockListForGameId(const std::string& gameId) const override {
    return std::ranges::find(unlockedGameIds, gameId) != unlockedGameIds.end();
  }

 protected:
  // The games stay open until the server says what is open now.
  void HandleDataExpiration() override {
    dataExpiryTime.reset();
    Integration::INetworkManager::Send(Integration::RefreshPromoRequest("OpenToAll"));
  }

 private:
  void TakeEnd(const INetworkData& end) {
    if (end) dataExpiryTime = end.GetLongData();
  }

  std::vector<std::string> unlockedGameIds;
};
static const ModelFor<IPromoGameUnlockModel, PromoGameUnlockModel> model;

}  // namespace Vorq::Casino
