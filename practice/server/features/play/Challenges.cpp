#include "base/commands/play/Challenges.h"

#include <algorithm>

#include "base/commands/offers/Adverts.h"
#include "base/commands/rewards/Presents.h"
#include "engine/text/Format.h"
#include "practice/server/Feature.h"

namespace Practice {

using namespace ServerCommands;

// Three things to do every day, and three more for those who have done them. Whoever does them day after day is on
// fire.
class Challenges : public Feature {
 public:
  Challenges() {
    On(DailyChallengeCollect, &Challenges::CollectTask);
    On(DailyChallengesCollect, &Challenges::CollectSet);
  }

  void SignedIn(Player& player) override {
    const bool isNew = !player["challenges"]["day"];
    player["challenges"]["isOffered"] = {};  // he may have gone before he could answer
    BeginDay(player);
    player.Update(DailyChallengesAssets, table["views"]);
    SaySet(player, isNew);
  }
  void CameBack(Player& player) override {
    if (player["challenges"]["day"]) SaySet(player);  // what he has done last may have got lost
  }
  void InLobby(Player&, Json& panels) override { panels["lobbyFooter"].Add(table["button"]); }
  // Coins that he earned on another day and left there come before all other news.
  Turn TurnFor(Player& player) override { return HasEarned(player) ? Turn::First : Turn::Offer; }
  void SettledInLobby(Player& player) override {
    if (HasEarned(player)) return PayForFormerOnes(player);
    Json& own = player["challenges"];
    if (own["lost"].Long() < 2) return;  // a single day is back with today's challenges
    if (std::exchange(own["isOffered"], Json(true)).Bool()) return;
    own["offered"] = own["lost"];
    player.Event(TriggerDailyChallengesPurchaseStreakPopup, {{"product", server->Product("keep_the_streak")},
                                                             {"streakCount", own["lost"]},
                                                             {"hotStreak", own["lost"].Long() >= hotAfter}});
  }
  void InGame(Player& player, const std::string& machine, Json& panels) override {
    player["challenges"]["machine"] = machine;
    panels["sidePanel"].Add(table["besideGames"]);
  }

  void SpinPlayed(Player& player, const Json& spin) override {
    Json& own = player["challenges"];
    if (own["isOffered"].Bool()) own["lost"] = {};  // he plays on without them, and isn't asked again
    CountSpin(player, 1, spin["SpinResult"]["Winnings"]["Total"].Long());
  }
  void WonInBonus(Player& player, std::int64_t coins, std::int64_t) override { CountSpin(player, 0, coins); }
  void AdWatched(Player& player, const std::string& placement, const std::string&) override {
    Count(player, [](const Json& task) { return task["counts"].Text() == "films"; });
    if (placement != table["advertPlacement"].Text()) return;
    SaySet(player);
    player.Event(IntegratedAdReward, {{"advertisementId", placement}, {"state", "Granted"}, {"suppressPopup", true}});
  }
  // His last spin may have done what he wants to skip, or the day has changed.
  void Selling(Player& player, const Json& product) override {
    const Json& own = std::as_const(player["challenges"]);
    if (product["deliverables"]["ChallengesStreak"] && !own["offered"]) throw Refusal("NoDaysLost");
    if (!product["deliverables"]["ChallengesSkip"]) return;
    const Json& tasks = own["tasks"];
    if (std::ranges::any_of(tasks.Items(), [&](const Json& task) { return MaySkip(task, product); })) return;
    SaySet(player);
    throw Refusal("NothingToSkip");
  }
  void Purchased(Player& player, const Json& product) override {
    Json& own = player["challenges"];
    if (product["deliverables"]["ChallengesStreak"]) {
      own["streak"] += own["offered"].Long();  // also when the day has ended over the offer
      own["lost"] = own["offered"] = {};
    } else if (product["deliverables"]["ChallengesSkip"]) {
      for (Json& task : own["tasks"].Items()) {
        if (!MaySkip(task, product)) continue;
        task["count"] = task["goal"];
        own["done"] += 1;
      }
    } else {
      return;
    }
    SaySet(player);
  }

  // The client asks for the next set when one has run out, or when the player wants other challenges.
  void PromotionOver(Player& player, const std::string& name) override {
    if (name != "Challenges") return;
    BeginDay(player);
    if (MayChange(player) && player["challenges"]["changeAt"].Long() <= server->Now()) Change(player);
    SaySet(player);
  }
  void TimePassed(Player& player) override {
    const Json& newsAt = std::as_const(player["challenges"])["newsAt"];
    if (newsAt && newsAt.Long() <= server->Now()) SaySet(player);
  }

 private:
  static constexpr int hotAfter = 3;  // days
  static constexpr int secondsOfSpin = 3;

  static bool IsDone(const Json& task) { return task["count"].Long() >= task["goal"].Long(); }
  static bool MaySkip(const Json& task, const Json& product) {
    return !IsDone(task) && task["skipProduct"] == product["id"];
  }
  static int CountOf(const Json& tasks, bool (*isIt)(const Json&)) {
    return static_cast<int>(std::ranges::count_if(tasks.Items(), isIt));
  }
  static bool IsCollected(const Json& task) { return task["isCollected"].Bool(); }

  const Json& SetOf(const char* pool, std::int64_t day) const {
    const Json& sets = table[pool];
    return sets[static_cast<int>(day % static_cast<std::int64_t>(sets.Items().size()))];
  }
  void Deal(Player& player, const char* pool) const {
    Json& own = player["challenges"];
    own["isAdditional"] = pool == std::string("additional");
    own["tasks"] = SetOf(pool, server->Today());
    own["isCollected"] = false;
    own["changeAt"] = server->Now() + table["changeAfter"].Long();
  }

  // Only the second set, and once.
  static bool MayChange(Player& player) {
    const Json& own = std::as_const(player["challenges"]);
    return own["isAdditional"].Bool() && own["changeAt"] && !std::ranges::all_of(own["tasks"].Items(), IsDone);
  }
  void Change(Player& player) const {
    Json& own = player["challenges"];
    own["changeAt"] = {};
    const Json& others = SetOf("additional", server->Today() + 1);
    int place = 0;
    for (Json& task : own["tasks"].Items()) {
      if (!IsDone(task)) task = others[place];
      ++place;
    }
  }

  // False when it has begun already. Whoever has missed a day begins anew, unless he buys the others back.
  bool BeginDay(Player& player) const {
    Json& own = player["challenges"];
    if (own["day"] == Json(server->Today())) return false;
    if (own["day"]) EarnTheRest(own);
    own["day"] = server->Today();
    own["done"] = 0;
    own["lost"] = own["isOffered"] = {};
    if (own["lastDone"].Long() < server->Today() - 1 && own["streak"].Long() > 0) {
      own["lost"] = own["streak"];
      own["streak"] = 0;
    }
    Deal(player, "original");
    return true;
  }

  static bool HasEarned(Player& player) { return player["challenges"]["earned"].Long() > 0; }
  void PayForFormerOnes(Player& player) const {
    const Json earned = std::exchange(player["challenges"]["earned"], {});
    player.Give({{"Coins", {{"amount", earned}}}});
    player.EventUntilSeen(WelcomeBonusPromo, {{"assetId", table["earned"]}, {"coins", earned}});
    // Whoever leaves them each evening, and closes the app in his game, would hear of nothing else.
    if (server->Now() > player["stoppedAt"].Long() + 2 * GameServer::day) player.MayHearOneMore();
  }
  // What he has done and not yet taken is his when he comes into the lobby.
  void EarnTheRest(Json& own) const {
    for (Json& task : own["tasks"].Items()) {
      if (!IsDone(task) || IsCollected(task)) continue;
      task["isCollected"] = true;
      own["earned"] += task["reward"].Long();
    }
    if (IsChestFull(own)) own["earned"] += OpenChest(own);
  }
  static bool IsChestFull(const Json& own) {
    return !own["isCollected"].Bool() && std::ranges::all_of(own["tasks"].Items(), IsCollected);
  }
  std::int64_t OpenChest(Json& own) const {
    own["isCollected"] = true;
    if (own["isAdditional"].Bool()) return table["additionalReward"].Long();
    own["streak"] += 1;
    own["lastDone"] = own["day"];
    return table["reward"].Long();
  }

  void CountSpin(Player& player, int spins, std::int64_t win) const {
    const Json& machine = player["challenges"]["machine"];
    Count(player, [&](const Json& task) -> std::int64_t {
      if (task["machineId"] && task["machineId"] != machine) return 0;
      const std::string& kind = task["counts"].Text();
      return kind == "spins" ? spins : kind == "wins" ? win > 0 : kind == "coins" ? win : 0;
    });
  }
  template <class Amount>
  void Count(Player& player, Amount amount) const {
    Json& own = player["challenges"];
    // While a prize waits for the player, his app keeps the old ones and doesn't ask for today's.
    if (BeginDay(player)) own["newsAt"] = server->Now() + secondsOfSpin * 1000;
    for (Json& task : own["tasks"].Items()) {
      const std::int64_t more = IsDone(task) ? 0 : static_cast<std::int64_t>(amount(std::as_const(task)));
      if (more == 0) continue;
      task["count"] = std::min(task["goal"].Long(), task["count"].Long() + more);
      if (IsDone(task)) own["done"] += 1;
      own["newsAt"] = server->Now() + secondsOfSpin * 1000;  // nobody learns before the reels stand what they bring
    }
  }

  void SaySet(Player& player, bool isFirstTime = false) const {
    Json& own = player["challenges"];
    own["newsAt"] = {};
    const Json& tasks = std::as_const(own)["tasks"];
    const int size = static_cast<int>(tasks.Items().size());
    const bool isAdditional = own["isAdditional"].Bool();
    Json told = Json::List();
    for (const Json& task : tasks.Items()) {
      Json each = task;
      const std::int64_t count = std::min(task["count"].Long(), task["goal"].Long());
      each["complete"] = IsDone(task);
      each["rewardCollected"] = IsCollected(task);
      each["percentComplete"] = static_cast<int>(100 * count / task["goal"].Long());
      each["progress"] = Engine::FormatNumber(count, "n0") + " / " + Engine::FormatNumber(task["goal"].Long(), "n0");
      each["skipProduct"] = IsDone(task) ? Json() : server->Product(task["skipProduct"].Text());
      told.Add(each);
    }
    player.Update(DailyChallengesUpdate,
                  {{"setType", isAdditional ? "Additional" : "Original"},
                   {"reward", table[isAdditional ? "additionalReward" : "reward"]},
                   {"rewardCollected", own["isCollected"].Bool()},
                   {"complete", CountOf(tasks, IsDone) == size},
                   {"remainingAdditionalTasks", isAdditional ? size - CountOf(tasks, IsCollected) : size},
                   {"streakMessage", own["streak"].Long() >= hotAfter ? "You are on fire!" : "Come back tomorrow!"},
                   {"totalTasksCompletedToday", own["done"].Long()},
                   {"expiryTime", server->EndOf(own["day"].Long())},
                   {"firstTimeUser", isFirstTime},
                   {"hotStreak", own["streak"].Long() >= hotAfter},
                   {"tasks", told},
                   {"numTasksCollected", CountOf(tasks, IsCollected)},
                   {"numTasksComplete", CountOf(tasks, IsDone)},
                   {"streakCount", own["streak"].Long()},
                   {"optionalResetTime", MayChange(player) ? own["changeAt"] : Json()}});
  }

  void Pay(Player& player, const Json& coins) const {
    player.Give({{"Coins", {{"amount", coins}}}});
    player.Answer({{"coins", coins}});
  }

  void CollectTask(Player& player, const Json& request) {
    for (Json& task : player["challenges"]["tasks"].Items()) {
      if (task["id"] != request["taskId"]) continue;
      if (!IsDone(task)) throw Refusal("NothingToCollect");
      // Whose answer got lost asks again, and is paid once.
      const bool isPaid = std::exchange(task["isCollected"], Json(true)).Bool();
      Pay(player, isPaid ? Json(0) : task["reward"]);
      return SaySet(player);
    }
    throw Refusal("UnknownTask");
  }

  void CollectSet(Player& player, const Json&) {
    Json& own = player["challenges"];
    if (!IsChestFull(own)) throw Refusal("NothingToCollect");
    const std::int64_t coins = OpenChest(own);
    SaySet(player);  // the answer is celebrated with the new number of days
    Pay(player, coins);
    if (!own["isAdditional"].Bool()) Deal(player, "additional");
    SaySet(player);
  }
};

static const NewFeature<Challenges> challenges("challenges");

}  // namespace Practice
