#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Bills in envelopes, several rounds of them, which all pay the player. He opens one after another until one ends the
// round. Besides coins there may be an X-ray, which multiplies everything, an eye exam, and an amount with a typo: he
// takes it, or the right one, which he does not know.
class Bills : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json::List& rounds = turn.step["bills"].Items();
    if (rounds.empty()) return;
    Json::List told;
    turn.Kept()["billCoins"] = 0;
    turn.Kept()["billTimes"] = 1;
    turn.Kept()["typo"] = Json::Object();
    for (size_t round = 0; round < rounds.size(); ++round) {
      told.push_back(Fill(turn, rounds[round], static_cast<std::int64_t>(round) + 1));
    }
    turn.Kept()["bills"] = told;
  }

  // With a typo nobody knows the sum before he has decided.
  void Pay(Turn& turn) const override {
    const Json& typo = std::as_const(turn.Kept())["typo"];
    std::int64_t coins = turn.Kept()["billCoins"].Long();
    if (turn.step["corrects"].Bool()) {
      coins += typo[turn.answer == "true" ? "AcceptValue" : "DeclineValue"].Long();
    } else if (!turn.step["bills"] || typo["AcceptValue"]) {
      return;
    }
    turn.win += coins * turn.Kept()["billTimes"].Long();
  }

  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    const Json& kept = std::as_const(turn.Kept());
    numbers["bills"] = kept["bills"].Items();
    numbers["typo"] = turn.step["corrects"].Bool() ? kept["typo"] : Json(Json::Object());
  }

 private:
  static double DrawOne(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    return worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
  }
  static std::int64_t Coins(Turn& turn, const Json& worth, std::int64_t times) {
    return times * std::llround(DrawOne(turn, worth) * static_cast<double>(turn.bet.total));
  }

  // What he opens comes first, and the last of it ends the round. The others are what he misses.
  static Json Fill(Turn& turn, const Json& round, std::int64_t times) {
    const Json& rule = turn.machine["features"][turn.part]["charges"];
    Json::List opened = round.Items();
    const Json last = opened.back();
    opened.pop_back();
    turn.random.Shuffle(opened);
    opened.push_back(last);
    Json::List missed;
    for (const char* const special : {"XRay", "EyeExam", "Typo", "WrongBill"}) {
      if (std::ranges::find(opened, Json(special)) == opened.end()) missed.emplace_back(special);
    }
    while (static_cast<int>(opened.size() + missed.size()) < rule["of"].Int()) missed.emplace_back("item");
    turn.random.Shuffle(missed);

    Json played = Json::Object();
    Json::List envelopes;
    for (const Json& each : opened) envelopes.push_back(Open(turn, rule, each.Text(), times, played));
    for (const Json& each : missed) envelopes.push_back(Envelope(turn, rule, each.Text(), times));
    return {{"AvailablePicks", envelopes}, {"SubBonusData", played}};
  }

  static Json Envelope(Turn& turn, const Json& rule, const std::string& what, std::int64_t times) {
    if (what == "item") return {{"PickValue", Coins(turn, rule["worth"], times)}};
    if (what == "WrongBill") return {{"PickValue", 0}, {"EndRound", true}};
    if (what == "NotCovered") return {{"PickValue", Coins(turn, rule["covered"], times)}, {"EndBonus", true}};
    return {{"SubBonus", what}};
  }

  static Json Open(Turn& turn, const Json& rule, const std::string& what, std::int64_t times, Json& played) {
    const Json envelope = Envelope(turn, rule, what, times);
    turn.Kept()["billCoins"] += envelope["PickValue"].Long();
    if (what == "XRay") {
      Json::List values;
      for (int i = 0; i < 3; ++i) values.emplace_back(std::llround(DrawOne(turn, rule["times"])));
      turn.Kept()["billTimes"] = turn.Kept()["billTimes"].Long() * values[0].Long();
      played[what] = {{"PickValues", values}};
    } else if (what == "EyeExam") {
      played[what] = Exam(turn, rule["letters"], times);
    } else if (what == "Typo") {
      const std::int64_t written = Coins(turn, rule["typo"], times), right = Coins(turn, rule["typo"], times);
      turn.Kept()["typo"] = {{"AcceptValue", written}, {"DeclineValue", right}};
      played[what] = {{"AcceptValue", written}};
    }
    return envelope;
  }

  // Whoever has read nothing gets something all the same.
  static Json Exam(Turn& turn, const Json& rule, std::int64_t times) {
    Json::List values, successes;
    std::int64_t won = 0;
    for (int letter = 0; letter < rule["of"].Int(); ++letter) {
      values.emplace_back(Coins(turn, rule["worth"], times));
      successes.emplace_back(turn.random.Range(0, 100) < rule["isRead"].Int());
      if (successes.back().Bool()) won += values.back().Long();
    }
    const std::int64_t consolation = won > 0 ? 0 : times * turn.bet.total;
    turn.Kept()["billCoins"] += won + consolation;
    return {{"PickValues", values}, {"SuccessfulPicks", successes}, {"ConsolationPay", consolation}};
  }
};

static const NewMechanism<Bills> bills("bills", {"bills", "corrects", "charges"});

}  // namespace Practice
