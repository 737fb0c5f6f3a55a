#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Reckon.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things that lie hidden in a feature, in an order that nobody knows: presents, scratch cards, fish. Each of its steps
// opens one. There may be several rounds of them, and the player may name the place that he opens.
class HiddenThings : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    Open(turn);
    const std::string& name = turn.step["feature"].Text();
    const Json& feature = turn.machine["features"][name];
    const Json& deals = turn.step["deals"] ? turn.step["deals"] : feature["deals"];
    Json::List rounds = (turn.step["rounds"] ? turn.step["rounds"] : feature["rounds"]).Items();
    if (deals) rounds = {Json{{"deals", deals}}};
    if (!rounds.empty()) turn.KeptIn(name)["rounds"] = Json::List();
    for (const Json& round : rounds) {
      Json::List things = turn.Reckon(round["deals"]).Items();
      turn.random.Shuffle(things);
      const int picks = round["picks"] ? round["picks"].Int() : static_cast<int>(things.size());
      Json& all = turn.KeptIn(name)["rounds"];
      all.Add(Json{{"round", all.Items().size()}, {"picks", picks}, {"hidden", things}, {"order", Json::List()}});
    }
  }

  // What was left closed is shown when the round is over.
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const bool isOver = turn.StepsLeftIn(part) == 0;
    Json::List rounds = std::as_const(turn.KeptIn(part))["rounds"].Items();
    numbers["dealt"] = numbers["hidden"] = Json::List();
    for (Json& round : rounds) {
      const bool hasBegun = !std::as_const(round)["order"].Items().empty();
      const bool isDone = rounds.size() > 1 && !HasPicks(round);
      Json::List dealt;
      std::int64_t sum = 0;
      for (const Json& place : std::as_const(round)["order"].Items()) {
        numbers["opened"] = round["hidden"][place.Int()];
        dealt.push_back(numbers["opened"]);
        sum += CoinsIn(dealt.back());
      }
      round["sum"] = sum;
      for (int place = 0; (isOver || isDone) && place < static_cast<int>(round["hidden"].Items().size()); ++place) {
        if (!IsOpen(round, place)) dealt.push_back(round["hidden"][place]);
      }
      round["dealt"] = dealt;
      if (hasBegun || round["round"].Int() == 0) numbers.Lay({{"dealt", dealt}, {"hidden", round["hidden"]}});
    }
    numbers["rounds"] = rounds;
  }

 private:
  static bool IsOpen(const Json& round, int place) {
    return std::ranges::any_of(round["order"].Items(), [&](const Json& open) { return open.Int() == place; });
  }
  static bool HasPicks(const Json& round) {
    const size_t open = round["order"].Items().size();
    return open < static_cast<size_t>(round["picks"].Int()) && open < round["hidden"].Items().size();
  }

  // What lies at the place that the player names, where the game knows the places, or else the next one.
  static void Open(Turn& turn) {
    for (Json& round : turn.KeptIn(turn.part)["rounds"].Items()) {
      if (!HasPicks(round)) continue;
      const int places = static_cast<int>(round["hidden"].Items().size());
      int place = turn.machine["features"][turn.part]["byPlace"].Bool() ? std::atoi(turn.answer.c_str()) : 0;
      if (place < 0 || place >= places) place = 0;
      while (IsOpen(round, place)) place = (place + 1) % places;
      return round["order"].Add(place);
    }
  }
};

static const NewMechanism<HiddenThings> hiddenThings("hiddenThings", {"deals", "rounds", "byPlace"});

}  // namespace Practice
