#include "base/ServerCommands.h"
#include "practice/server/Feature.h"

namespace Practice {

// A game that everybody may play until midnight. Those who have been here for a while hear of it once a day.
class OpenToAll : public Feature {
 public:
  void SettledInLobby(Player& player) override {
    Json& told = player["openToAll"]["told"];
    if (told == Json(server->Today()) || player.Has("PlayerLevel") < table["fromLevel"].Long()) return;
    told = server->Today();
    Json news = table["news"];
    news["expiryTime"] = server->Midnight();
    player.Event(ServerCommands::PopupOpenToAllPromo, news);
  }
};

static const NewFeature<OpenToAll> openToAll("openToAll");

}  // namespace Practice
