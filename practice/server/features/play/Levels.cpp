#include "base/commands/play/Levels.h"

#include <cmath>
#include <utility>

#include "practice/server/Feature.h"

namespace Practice {

// So many coins staked make a level, and more for each further one. Every level gives a part of them back, and some
// open bets, games and rooms.
class Levels : public Feature {
 public:
  void SigningIn(Player& player, Json& answer) override { answer["player"]["nextLevel"] = NextLevel(player); }

  void SpinPlayed(Player& player, const Json& spin) override {
    Json& progress = player["levels"]["progress"];
    const double fromPet = std::exchange(player["levels"]["raisedBy"], {}).Double() / 100;  // by the last spin
    const double bonus = fromPet + (player["doubleXp"]["until"].Long() > server->Now() ? 2 : 1);
    const double stake = spin["BetInformation"]["TotalWager"].Double();
    progress = progress.Double() + bonus * stake / StakeAt(player.Has("PlayerLevel"));
    if (progress.Double() < 1) return;
    progress = 0.0;
    player.Give({{"PlayerLevel", {{"amount", 1}}}});
  }

  void Received(Player& player, const std::string& kind, std::int64_t amount) override {
    if (kind != "PlayerLevel") return;
    const int level = static_cast<int>(player.Has("PlayerLevel"));
    const Json rewards = RewardsAfter(player, level - 1);
    player.Give(rewards);
    Json data = {{"endLevel", level},
                 {"totalCoinRewards", rewards["Coins"]["amount"]},
                 {"totalVIPXPRewards", rewards["VIPXP"]["amount"].Long()},
                 {"player", player.Summary()}};
    data["player"]["nextLevel"] = NextLevel(player);
    const auto machine = server->machines.find(player["machines"]["open"].Text());
    if (machine != server->machines.end()) {
      const int highest = machine->second.HighestBetStop(level);
      const bool isNew = highest > machine->second.HighestBetStop(level - static_cast<int>(amount));
      if (isNew) data["betStopUnlocked"] = machine->second.BetAt(highest).total;
    }
    player.Notify(ServerCommands::LevelUp, data);
  }

 private:
  // Up to the next level.
  double StakeAt(std::int64_t level) const {
    const std::int64_t levels = level - table["firstLevel"].Long();
    return table["stake"].Double() * std::pow(table["growth"].Double(), levels);
  }
  Json RewardsAfter(const Player& player, std::int64_t level) const {
    const std::int64_t coins = std::llround(StakeAt(level) * table["shareBack"].Double() / 50) * 50;
    const std::int64_t points = player.WithVipBonus(table["VIPXP"].Long(), "vipXPPercentExtra");
    return {{"Coins", {{"amount", coins}}}, {"VIPXP", {{"amount", points}}}};
  }
  Json NextLevel(Player& player) const {
    const int level = static_cast<int>(player.Has("PlayerLevel"));
    const Json rewards = RewardsAfter(player, level);
    Json next = {{"completionCoinReward", rewards["Coins"]["amount"]},
                 {"completionVIPReward", rewards["VIPXP"]["amount"]},
                 {"inviteBonus", player.WithVipBonus(table["inviteBonus"].Long(), "invitePercentExtra")}};
    auto machine = server->machines.find(player["machines"]["open"].Text());
    if (machine == server->machines.end()) machine = server->machines.begin();
    const int highest = machine->second.HighestBetStop(level + 1);
    const bool isNew = highest > machine->second.HighestBetStop(level);
    if (isNew) next["completionBetStopUnlocked"] = machine->second.BetAt(highest).total;
    return next;
  }
};

static const NewFeature<Levels> levels("levels");

}  // namespace Practice
