#include "practice/server/Feature.h"

namespace Practice {

// So many paid spins make a level. Every level brings coins, and some open bets, games and rooms.
class Levels : public Feature {
 public:
  void SigningIn(Player& player, Json& answer) override { answer["player"]["nextLevel"] = NextLevel(); }

  void SpinPlayed(Player& player, const Json& spin) override {
    Json& progress = player["levels"]["progress"];
    const double share = player["doubleXp"]["until"].Long() > server->Now() ? 2 : 1;
    progress = progress.Double() + share / table["spins"].Double();
    if (progress.Double() < 1) return;
    progress = 0.0;
    player.Give({{"PlayerLevel", {{"amount", 1}}}});
  }

  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind != "PlayerLevel") return;
    player.Give(table["rewards"]);
    const int level = static_cast<int>(player.Has("PlayerLevel"));
    Json data = {{"endLevel", level},
                 {"totalCoinRewards", table["rewards"]["Coins"]["amount"]},
                 {"totalVIPXPRewards", table["rewards"]["VIPXP"]["amount"].Long()},
                 {"player", player.Summary()}};
    data["player"]["nextLevel"] = NextLevel();
    const auto machine = server->machines.find(player["machines"]["open"].Text());
    if (machine != server->machines.end()) {
      const int highest = machine->second.HighestBetStop(level);
      const bool isNew = highest > machine->second.HighestBetStop(level - static_cast<int>(amount));
      if (isNew) data["betStopUnlocked"] = machine->second.BetAt(highest).total;
    }
    player.Notify("LevelUp", data);
  }

 private:
  Json NextLevel() const { return {{"completionCoinReward", table["rewards"]["Coins"]["amount"]}}; }
};

static const NewFeature<Levels> levels("levels");

}  // namespace Practice
