#include "base/commands/offers/Adverts.h"

#include "practice/server/Feature.h"

namespace Practice {

// Films that pay. Each place where one is offered has its own reward: coins, or some time in a game.
class Adverts : public Feature {
 public:
  Adverts() { On(ServerCommands::GameUnlockRewardCollect, &Adverts::OpenGame); }

  void SignedIn(Player& player) override {
    player.Update(ServerCommands::AdAvailability, table);
    if (player["adverts"]["until"].Long() > server->Now()) SayGame(player);
  }
  void SigningIn(Player& player, Json&) override { player["adverts"]["isTold"] = false; }
  Turn TurnFor(Player&) override { return Turn::Won; }
  // He was gone before he could take it.
  void SettledInLobby(Player& player) override {
    const Json& own = std::as_const(player["adverts"]);
    if (own["promised"] && !own["isTold"].Bool()) PromiseGame(player);
  }

  void AdWatched(Player& player, const std::string& placement, const std::string& machine) override {
    for (const Json& offer : table["buttonDetails"].Items()) {
      if (offer["advertisementId"].Text() != placement) continue;
      if (offer["duration"]) {
        player["adverts"]["promised"] = machine;
        return PromiseGame(player);
      }
      if (!offer["reward"]) return;  // another feature has it
      const std::string goods = offer["goods"] ? offer["goods"].Text() : "Coins";
      player.Give({{goods, {{"amount", offer["reward"]}}}});
      return player.Event(ServerCommands::IntegratedAdReward,
                          {{"advertisementId", offer["location"] ? offer["location"] : offer["advertisementId"]},
                           {"state", "Granted"},
                           {"amount", offer["reward"]}});
    }
    player.Event(ServerCommands::IntegratedAdReward, {{"advertisementId", placement}, {"state", "Failed"}});
  }

 private:
  // The time begins when the player says so.
  static void PromiseGame(Player& player) {
    const Json machine = player["adverts"]["promised"];
    player["adverts"]["isTold"] = true;
    player.Event(ServerCommands::IntegratedAdReward, {{"advertisementId", "GameUnlock"},
                                                      {"state", "GrantedPendingCollect"},
                                                      {"item", machine},
                                                      {"rewardId", machine}});
  }
  void OpenGame(Player& player, const Json& request) {
    Json& own = player["adverts"];
    const Json machine = own["promised"];
    if (!machine || machine != request["rewardId"]) throw Refusal("UnknownReward");
    own = {{"machine", machine}};
    for (const Json& offer : table["buttonDetails"].Items()) {
      if (offer["duration"]) own["until"] = server->Now() + offer["duration"].Long();
    }
    player.Answer();
    SayGame(player);
  }
  void SayGame(Player& player) {
    const Json& own = player["adverts"];
    player.Update(ServerCommands::ActiveAdRewardsUpdate,
                  {{"byType", {{"GameUnlock", {{"item", own["machine"]}, {"expiryTime", own["until"]}}}}}});
  }
};

static const NewFeature<Adverts> adverts("adverts");

}  // namespace Practice
