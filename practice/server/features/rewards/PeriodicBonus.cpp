#include "base/commands/rewards/PeriodicBonus.h"

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// Coins for everybody who comes back after a while. The longer he waits the more there are, in four steps. On some days
// they come faster.
class PeriodicBonus : public Feature {
 public:
  PeriodicBonus() { On(ServerCommands::HourlyBonusCollect, &PeriodicBonus::Collect); }

  void SignedIn(Player& player) override {
    SayPlan(player);
    if (MayWantMore(player)) player.Update(ServerCommands::StoreInventory, {{"hourlyBonus", table["products"][0]}});
  }
  void CameBack(Player& player) override { SayPlan(player); }
  // He may have risen in the VIP programme, and gets more.
  void TimePassed(Player& player) override {
    if (player["periodicBonus"]["most"] != Json(Most(player)) || IsFaster(player) != IsOn(player)) SayPlan(player);
  }
  void SettledInLobby(Player& player) override {
    const Json today = server->Today();
    if (!IsOn(player) || std::exchange(player["periodicBonus"]["toldOn"], today) == today) return;
    Json news = table["faster"]["news"];
    news["expiryTime"] = server->EndOfToday();
    player.Event(ServerCommands::TriggerPromoVimbletonInfoPopup, news);
  }
  void InLobby(Player&, Json& panels) override { panels["lobbyFooter"].Add(table["button"]); }

 private:
  // Clients ask whoever has collected his coins, and have a film for those who don't want to pay. That is not for who
  // has just been given some for the first time, nor for who has plenty.
  bool MayWantMore(const Player& player) const {
    return !player.IsNew() && player.Has("Coins") < table["offersMoreBelow"].Long();
  }

  // As the player knows it.
  static bool IsFaster(Player& player) { return player["periodicBonus"]["isFaster"].Bool(); }
  std::int64_t SpeedFor(Player& player) const { return IsFaster(player) ? table["faster"]["speed"].Long() : 1; }
  std::int64_t TimeOf(const Json& step, Player& player) const {
    return player["periodicBonus"]["since"].Long() + step["minutes"].Long() * 60 * 1000 / SpeedFor(player);
  }
  // From the next day on they come at another speed. What has come by then stays.
  void ChangeSpeed(Player& player) {
    Json& own = player["periodicBonus"];
    const std::int64_t before = SpeedFor(player);
    own["isFaster"] = IsOn(player);
    const std::int64_t since = own["since"].Long(), morning = server->LastMorning();
    if (since < morning) own["since"] = morning - (morning - since) * before / SpeedFor(player);
  }

  static std::int64_t CoinsOf(const Json& step, const Player& player) {
    return player.WithVipBonus(step["coins"].Long(), "hourlyBonusPercentExtra");
  }

  std::int64_t Most(const Player& player) const { return CoinsOf(table["steps"].Items().back(), player); }

  void SayPlan(Player& player) {
    player["periodicBonus"]["most"] = Most(player);
    Json& since = player["periodicBonus"]["since"];
    if (!since)
      since = server->Now() - table["steps"][0]["minutes"].Long() * 60 * 1000;  // the first one is there at once
    if (IsFaster(player) != IsOn(player)) ChangeSpeed(player);
    Json plan;
    for (const Json& step : table["steps"].Items()) {
      plan["periods"].Add({{"collectTime", TimeOf(step, player)}, {"total", CoinsOf(step, player)}});
    }
    player.Update(ServerCommands::HourlyBonusUpdate, plan);
  }

  void Collect(Player& player, const Json&) {
    std::int64_t coins = 0;
    for (const Json& step : table["steps"].Items()) {
      if (TimeOf(step, player) <= server->Now()) coins = CoinsOf(step, player);
    }
    if (coins == 0) throw Refusal("TooEarly");
    player["periodicBonus"]["since"] = server->Now();
    player.Give({{"Coins", {{"amount", coins}}}});
    SayPlan(player);
    player.Answer();
  }
};

static const NewFeature<PeriodicBonus> periodicBonus("periodicBonus");

}  // namespace Practice
