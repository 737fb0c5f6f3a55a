#include "base/commands/players/Referrals.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

// The link with which the app was opened brings nothing: the player has had its gift, or comes too late.
class PromoLinkErrorEvent : public EventData {
 public:
  std::string Type() const override { return ServerCommands::PromoLinkError; }
  float Priority() const override { return EventPriority::PromoLinkError; }
  void ParseData(const INetworkData& data) override { TakeValue(data["type"], ErrorType); }
  bool ConsolidateEvent(const INetworkData& data) override {
    ParseData(data);
    return true;
  }

  std::string ErrorType;  // "AlreadyClaimed" or "Expired"
};
static const ServerEvent<PromoLinkErrorEvent> error(ServerCommands::PromoLinkError);

static const EventRoute<PromoLinkErrorEvent> dialog([](CasinoHub& hub, const PromoLinkErrorEvent& event) {
  hub.ShowDialog(event.ErrorType == "AlreadyClaimed" ? DialogType::PromoLinkClaimed : DialogType::PromoLinkExpired);
});

}  // namespace Vorq::Casino
