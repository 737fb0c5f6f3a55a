#include "base/commands/rewards/DailyBonus.h"

#include "base/commands/offers/Store.h"
#include "practice/server/Feature.h"

namespace Practice {

// A wheel for everybody once a day. Every few days there is a better one for money after the free turn, for some
// minutes.
class DailyBonus : public Feature {
 public:
  DailyBonus() { On(ServerCommands::DailyBonusCollect, &DailyBonus::Turn); }

  // A new player finds the wheel himself. From the second day on it comes to him, until he has turned it.
  void SignedIn(Player& player) override {
    Json& own = player["dailyBonus"];
    own["invited"] = own["paidTurn"] = {};
    SayWheel(player);
    if (own["offerUntil"].Long() > server->Now()) Offer(player, true);
  }
  // He has paid for his turn, and is to see it though the line broke before he heard of it. An app that knows it passes
  // over this.
  void Reconnected(Player& player, const Json&) override {
    const Json turn = player["dailyBonus"]["paidTurn"];
    if (!turn) return;
    player.Say("RESPONSE", ServerCommands::InGamePurchase, {}, {{"requestId", turn["purchase"]}, {"success", true}});
    SayPaidTurn(player);
  }
  Turn TurnFor(Player&) override { return Turn::First; }
  void SettledInLobby(Player& player) override {
    Json& own = player["dailyBonus"];
    const Json today = server->Today();
    if (!IsFree(player) || player.IsNew() || std::exchange(own["invited"], today) == today) return;
    player.Event(ServerCommands::TriggerDailyBonus);
    player.MayHearOneMore();
    if (HasCalendar(player) || IsOfferDue(player)) player.ExpectEvent();  // which follows the wheel
  }
  void InLobby(Player&, Json& panels) override { panels["lobbyFooter"].Add(table["button"]); }

  void Purchased(Player& player, const Json& product) override {
    const bool isBetterWheel = bool(product["deliverables"]["DailyBonus"]);
    if (!isBetterWheel && !product["deliverables"]["DailyCountdown"]) return;
    if (isBetterWheel) player["dailyBonus"]["offerUntil"] = 0;
    const std::int64_t multiplier = isBetterWheel ? table["offer"]["multiplier"].Long() : 1;
    Json won = Draw(player, multiplier);
    Pay(player, won);
    player["dailyBonus"]["paidTurn"] = {{"purchase", server->RequestId()}, {"delivered", won}};
    SayPaidTurn(player);
  }

 private:
  // It comes after the wheel, until it is full.
  static bool HasCalendar(Player& player) { return !player["retention"]["isOver"].Bool(); }
  bool IsOfferDue(Player& player) const {
    return server->Today() >= player["dailyBonus"]["offeredOn"].Long() + table["offerEveryDays"].Long();
  }
  bool IsFree(Player& player) const { return player["dailyBonus"]["day"].Long() < server->Today(); }

  std::vector<std::int64_t> Wedges(std::int64_t multiplier) const {
    auto coins = table["wedges"].ListOf<std::int64_t>();
    for (std::int64_t& each : coins) each *= multiplier;
    return coins;
  }

  void SayWheel(Player& player) {
    Json offer = table["countdownOffer"];
    offer["product"] = server->Product("daily_again");
    offer["wheelAmounts"] = Wedges(1);
    const std::int64_t nextTurn = IsFree(player) ? server->LastMorning() : server->EndOfToday();
    player.Update(ServerCommands::DailyBonusWheelValuesUpdate, {{"accountId", player["id"]},
                                                                {"default", {{"wheelAmounts", Wedges(1)}}},
                                                                {"nextCollectTime", nextTurn},
                                                                {"countdownOffer", offer}});
  }

  // The wedge, and what the player's tier makes of it.
  Json Draw(Player& player, std::int64_t multiplier) {
    const size_t wedge = server->random.Weighted(table["weights"].ListOf<int>());
    const std::int64_t coins = Wedges(multiplier)[wedge];
    const std::int64_t extra = player.WithVipBonus(coins, "dailyBonusPercentExtra") - coins;
    return {{"winningIndex", wedge},
            {"total", coins + extra},
            {"dailyStreak", player["dailyBonus"]["days"].Long()},
            {"dailyStreakMax", table["streak"]["days"]},
            {"vipTotal", extra},
            {"vipBonusPercent", player["vip"]["benefits"]["dailyBonusPercentExtra"].Long()},
            {"vipLevel", player["vip"]["tier"]}};
  }
  static void Pay(Player& player, const Json& won) { player.Give({{"Coins", {{"amount", won["total"]}}}}); }

  void SayPaidTurn(Player& player) {
    const Json turn = player["dailyBonus"]["paidTurn"];
    player.Say("UPDATE", ServerCommands::PurchaseDailyBonus, {{"delivered", turn["delivered"]}},
               {{"requestId", turn["purchase"]}});
  }

  void Turn(Player& player, const Json&) {
    if (!IsFree(player)) throw Refusal("TooEarly");
    Json& own = player["dailyBonus"];
    const bool goesOn = own["day"].Long() == server->Today() - 1;
    const std::int64_t most = table["streak"]["days"].Long();
    own["days"] = goesOn ? own["days"].Long() + 1 : 1;
    own["day"] = server->Today();
    Json won = Draw(player, 1);
    const std::int64_t forDays = (std::min(own["days"].Long(), most) - 1) * table["streak"]["coins"].Long();
    won["total"] += forDays;
    won["dailyStreakTotal"] = forDays;
    AddFriends(player, won);
    Pay(player, won);
    SayWheel(player);
    player.Answer({{"delivered", won}});
    if (!IsOfferDue(player)) return;
    own["offeredOn"] = server->Today();
    own["offerUntil"] = std::min(server->Now() + table["offer"]["duration"].Long(), server->EndOfToday());
    Offer(player, player.IsNew() || HasCalendar(player));
  }

  // Each friend who plays, too, adds something.
  void AddFriends(Player& player, Json& won) const {
    const Json& friends = table["friends"];
    const std::int64_t known = player.IsAmongFriends() ? player["gifts"]["friends"].Long() : 0;
    const std::int64_t count = std::min(known, friends["most"].Long());
    const std::int64_t coins = count * friends["coins"].Long();
    won["playingFriends"] = count;
    won["playingFriendsMax"] = friends["most"];
    won["playingFriendsEach"] = friends["coins"];
    won["playingFriendsTotal"] = coins;
    won["total"] += coins;
  }

  // The time runs for those who have seen the offer. Whoever comes back has.
  void Offer(Player& player, bool isKnown) {
    Json offer = table["offer"];
    offer["productType"] = "DailyBonus";
    offer["wheelAmounts"] = Wedges(offer["multiplier"].Long());
    offer["suppressPopup"] = isKnown;
    if (isKnown) offer["expiryTime"] = player["dailyBonus"]["offerUntil"];
    offer["product"] = table["products"][0];
    player.Event(ServerCommands::TriggerDailyBonusPurchase, offer);
  }
};

static const NewFeature<DailyBonus> dailyBonus("dailyBonus");

}  // namespace Practice
