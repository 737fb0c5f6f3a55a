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

  // It brings more when he has risen in the VIP programme, and higher bets in another room.
  void TimePassed(Player& player) override {
    const Json before = player["levels"]["next"];
    if (NextLevel(player) == before) return;
    Json news = player.Summary();
    news["nextLevel"] = player["levels"]["next"];
    player.Update("PlayerUpdate", {{"player", news}});
  }

  void SpinPlayed(Player& player, const Json& spin) override {
    Json& progress = player["levels"]["progress"];
    const double fromPet = std::exchange(player["levels"]["raisedBy"], {}).Double() / 100;  // by the last spin
    const double bonus = fromPet + (player["doubleXp"]["until"].Long() > server->Now() ? 2 : 1);
    const double stake = spin["BetInformation"]["TotalWager"].Double();
    double made = progress.Double() + bonus * stake / StakeAt(player.Has("PlayerLevel"));
    // What a high bet brings beyond a level counts for the next one. Small ones may add up to a hair less than a level.
    int levels = 0;
    for (; made > 0.999999; ++levels) made = std::max(0.0, made - 1) / table["growth"].Double();
    progress = made;
    for (; levels > 0; --levels) player.Give({{"PlayerLevel", {{"amount", 1}}}});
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
    if (player["machines"]["open"]) {
      data["betStopUnlocked"] = BetOpened(player, level - static_cast<int>(amount), level);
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
  // The highest bet where he plays, if it was not open before.
  Json BetOpened(Player& player, int levelBefore, int level) const {
    const auto& machines = player.IsInHighLimit() ? server->highLimitMachines : server->machines;
    const auto open = machines.find(player["machines"]["open"].Text());
    const Machine& machine = (open == machines.end() ? machines.begin() : open)->second;
    const int highest = machine.HighestBetStop(level);
    return highest > machine.HighestBetStop(levelBefore) ? Json(machine.BetAt(highest).total) : Json();
  }
  // What it will bring, as the player is told now.
  const Json& NextLevel(Player& player) const {
    const int level = static_cast<int>(player.Has("PlayerLevel"));
    const Json rewards = RewardsAfter(player, level);
    Json next = {{"completionCoinReward", rewards["Coins"]["amount"]},
                 {"completionVIPReward", rewards["VIPXP"]["amount"]},
                 {"inviteBonus", player.WithVipBonus(table["inviteBonus"].Long(), "invitePercentExtra")}};
    next["completionBetStopUnlocked"] = BetOpened(player, level, level + 1);
    server->Tell([&](Feature& feature) { feature.LevelAhead(player, next); });
    return player["levels"]["next"] = next;
  }
};

static const NewFeature<Levels> levels("levels");

}  // namespace Practice
