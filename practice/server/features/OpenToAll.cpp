#include "base/ServerCommands.h"
#include "practice/server/Feature.h"

namespace Practice {

// A game that everybody may play until midnight. Those who have been here for a while hear of it once a day.
class OpenToAll : public Feature {
 public:
  void InLobby(Player& player, Json&) override {
    Json& told = player["openToAll"]["told"];
    if (told == Json(server->Today()) || player.Has("PlayerLevel") < table["fromLevel"].Long()) return;
    told = server->Today();
    Json news = table["news"];
    news["expiryTime"] = (server->Today() + 1) * 24 * 60 * 60 * 1000;
    player.Event(ServerCommands::PopupOpenToAllPromo, news);
  }
};

static const NewFeature<OpenToAll> openToAll("openToAll");

}  // namespace Practice
