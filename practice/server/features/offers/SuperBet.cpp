#include "base/commands/play/Machines.h"
#include "practice/server/Feature.h"

namespace Practice {

// On its days higher bets are open to the player than at his level, whenever he hears of it. He keeps them until he
// comes back on another day.
class SuperBet : public Feature {
 public:
  void SigningIn(Player& player, Json&) override {
    Json& own = player["superBet"];
    if (own["day"] != Json(server->Today())) own["bets"] = {};
    own["isShown"] = {};
  }
  void InLobby(Player& player, Json&) override {
    Json& own = player["superBet"];
    if (!IsOn(player) || own["day"] == Json(server->Today())) return;
    own = {{"day", server->Today()}, {"bets", table["bets"]}};
  }
  void SettledInLobby(Player& player) override {
    Json& own = player["superBet"];
    if (own["day"] != Json(server->Today()) || std::exchange(own["isTold"], true).Bool()) return;
    player.Event(ServerCommands::TriggerSuperBetActive, {{"expiryTime", server->EndOfToday()}});
  }
  // Whoever has read of it before he closed the app, or hasn't yet, sees it only on the dash.
  void SatDown(Player& player, const Json&) override {
    Json& own = player["superBet"];
    if (!own["bets"] || std::exchange(own["isShown"], true).Bool()) return;
    player.Event(ServerCommands::TriggerSuperBetActive, {{"suppressPopup", true}});
  }
};

static const NewFeature<SuperBet> superBet("superBet");

}  // namespace Practice
