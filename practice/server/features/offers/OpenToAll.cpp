#include "base/commands/offers/OpenToAll.h"

#include "base/commands/offers/Adverts.h"
#include "practice/server/Feature.h"

namespace Practice {

// On its days a game that opens late is everybody's. And a new game opens for everybody when the day ends, but for VIPs
// at once: of that they hear first.
class OpenToAll : public Feature {
 public:
  void SettledInLobby(Player& player) override {
    Json& own = player["openToAll"];
    const std::int64_t level = player.Has("PlayerLevel");
    if (!own["offerUntil"] && level >= table["newGame"]["fromLevel"].Long()) {
      own["offerUntil"] = server->EndOfToday();
      TimePassed(player);
      return Tell(player, table["newGame"]["news"], own["mayPlay"].Bool() ? "EarlyAccess" : "EarlyAccessLocked");
    }
    if (!IsOn(player) || own["told"] == Json(server->Today())) return;
    own["told"] = server->Today();
    Tell(player, table["news"], "FeaturedGame");
  }

  void TimePassed(Player& player) override {
    const std::string tier = table["newGame"]["news"]["vipLevel"].Text();
    if (player["vip"]["reached"][tier].Bool()) player["openToAll"]["mayPlay"] = true;
  }

  // A film is as good as a tier.
  void AdWatched(Player& player, const std::string& placement, const std::string& machine) override {
    if (placement != "EarlyAccess") return;
    player["openToAll"]["mayPlay"] = true;
    player.Event(ServerCommands::IntegratedAdReward,
                 {{"advertisementId", placement}, {"state", "Granted"}, {"item", machine}});
  }

 private:
  void Tell(Player& player, Json news, const std::string& sash) {
    news["expiryTime"] = server->EndOfToday();
    news["sash"] = sash;
    player.Event(ServerCommands::PopupOpenToAllPromo, news);
  }
};

static const NewFeature<OpenToAll> openToAll("openToAll");

}  // namespace Practice
