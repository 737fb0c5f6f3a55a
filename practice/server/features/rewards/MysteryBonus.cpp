#include "base/commands/rewards/MysteryBonus.h"

#include "practice/server/Feature.h"

namespace Practice {

// Enough spins in a day bring a bonus, which is worth more with every day in a row. It lies among the player's gifts,
// and is his from the next day on, for a while.
class MysteryBonus : public Feature {
 public:
  void SpinPlayed(Player& player, const Json& spin) override {
    Json& own = Today(player);
    own["spins"] += 1;
    if (own["spins"] == table["spins"]) {
      const Json bonus = {{"id", "mystery-" + std::to_string(server->Today())},
                          {"type", "MysteryBonus"},
                          {"coins", own["days"].Int() * table["coins"].Long()},
                          {"collectTime", server->EndOfToday()},
                          {"expiryTime", server->EndOfToday() + table["waits"].Long() * GameServer::day}};
      player["gifts"]["inbox"].Add(bonus);
      own["news"] = bonus;
    }
    SayProgress(player);
  }

  // A spin's own answer comes first.
  void TimePassed(Player& player) override {
    Json& own = player["mysteryBonus"];
    if (const Json news = std::exchange(own["news"], {})) player.Notify(ServerCommands::MysteryBonusAchieved, news);
    const bool isNextDay = own["day"] && own["day"] != Json(server->Today());
    if (isNextDay) SayProgress(player);  // which begins again
  }
  void InGame(Player&, const std::string&, Json& panels) override { panels["sidePanel"].Add(table["besideGames"]); }

  void InLobby(Player& player, Json& panels) override {
    SayProgress(player);
    panels["lobbyFooter"].Add(table["button"]);
  }

 private:
  void SayProgress(Player& player) const {
    const Json& own = Today(player);
    const int days = own["days"].Int();
    player.Update(ServerCommands::MysteryBonusUpdate, {{"daysMultiplier", days},
                                                       {"nextDayMultiplier", std::min(days + 1, mostDays)},
                                                       {"spinTarget", table["spins"]},
                                                       {"spinCount", own["spins"].Long()}});
  }

  static constexpr int mostDays = 30;

  bool IsReached(const Json& own) const { return own["day"] && own["spins"].Long() >= table["spins"].Long(); }

  // What the player has done today. With a day without the bonus the row begins again.
  Json& Today(Player& player) const {
    const std::int64_t today = server->Today();
    Json& own = player["mysteryBonus"];
    if (own["day"] == Json(today)) return own;
    const bool goesOn = IsReached(own) && own["day"].Long() == today - 1;
    const int days = goesOn ? std::min(own["days"].Int() + 1, mostDays) : 1;
    return own = {{"day", today}, {"days", days}};
  }
};

static const NewFeature<MysteryBonus> mysteryBonus("mysteryBonus");

}  // namespace Practice
