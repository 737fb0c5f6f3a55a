#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Second-hand things. The player names the places of some of them, one after another; what he finds there is settled
// before. Most bring coins or have a price, and one of them may multiply all the others. How many he may take can stand
// on a tag that he picks first.
class Bargains : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const Json& rule = turn.machine["features"][turn.part];
    if (rule["tags"]) HangTags(turn, rule["tags"]);
    if (rule["shelf"] || rule["tags"]) Take(turn);
    if (turn.step["buys"]) Fill(turn);
  }

  void Pay(Turn& turn) const override {
    if (!turn.machine["features"][turn.part]["shelf"]) return;
    const size_t taken = std::as_const(turn.KeptIn(turn.part))["order"].Items().size();
    turn.win += Worth(turn, taken) - Worth(turn, taken - 1);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& rule = turn.machine["features"][part];
    if (!rule["shelf"] && !rule["tags"]) return;
    const Json& kept = std::as_const(turn.KeptIn(part));
    const Json::List &things = kept["things"].Items(), &order = kept["order"].Items();
    const bool isOver = !order.empty() && static_cast<int>(order.size()) == kept["picks"].Int();
    // What nobody has taken is shown in the end.
    Json::List places(things.size(), Json::Object()), bought;
    size_t next = order.size();
    for (size_t place = 0; place < places.size(); ++place) {
      const auto found = std::ranges::find(order, Json(place));
      if (found != order.end()) {
        places[place] = things[static_cast<size_t>(found - order.begin())];
      } else if (isOver) {
        places[place] = things[next++];
      }
    }
    for (size_t i = 0; i < order.size(); ++i) {
      Json thing = {{"PickIndex", order[i]}};
      if (rule["shelf"]) thing.Lay(things[i]);
      bought.push_back(thing);
    }
    numbers.Lay({{"bargains", order.empty() && rule["tags"] ? Json::List() : places},
                 {"bought", bought},
                 {"boughtAt", order.empty() ? Json(-1) : order.back()}});
  }

 private:
  static double DrawOne(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    return worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
  }

  // His own come first. Only one of them multiplies, so that there is something to multiply.
  static void Fill(Turn& turn) {
    const std::string& feature = turn.step["feature"].Text();
    const Json& shelf = turn.machine["features"][feature]["shelf"];
    const int picks = turn.step["buys"][0].Int();
    Json::List things;
    bool multiplies = false;
    while (static_cast<int>(things.size()) < turn.step["buys"][1].Int()) {
      if (static_cast<int>(things.size()) == picks) multiplies = false;
      const int kind = shelf["kinds"] ? static_cast<int>(turn.random.Weighted(shelf["kinds"].ListOf<int>())) : 0;
      if (kind == 2 && std::exchange(multiplies, true)) continue;
      const double worth = DrawOne(turn, shelf[kind == 0 ? "coins" : kind == 1 ? "prices" : "times"]);
      things.push_back({{"PickType", kind},
                        {"PickAmount", std::llround(kind == 2 ? worth : worth * static_cast<double>(turn.bet.total))}});
    }
    Json& kept = turn.KeptIn(feature);
    kept["things"] = things;
    kept["picks"] = picks;
    kept["order"] = Json::List();
  }

  static void HangTags(Turn& turn, const Json& tags) {
    Json::List others = tags.Items();
    std::erase(others, turn.step["buys"][0]);
    turn.random.Shuffle(others);
    others.insert(others.begin(), turn.step["buys"][0]);
    Json& kept = turn.KeptIn(turn.part);
    kept["things"] = others;
    kept["picks"] = 1;
    kept["order"] = Json::List();
  }

  // Whoever names no place, or one that is empty, takes what stands next to it.
  static void Take(Turn& turn) {
    Json& kept = turn.KeptIn(turn.part);
    const int places = static_cast<int>(kept["things"].Items().size());
    int place = std::atoi(turn.answer.c_str());
    if (place < 0 || place >= places) place = 0;
    while (std::ranges::count(kept["order"].Items(), Json(place)) > 0) place = (place + 1) % places;
    kept["order"].Add(place);
  }

  static std::int64_t Worth(const Turn& turn, size_t taken) {
    std::int64_t coins = 0, times = 1;
    for (size_t i = 0; i < taken; ++i) {
      const Json& thing = std::as_const(turn.KeptIn(turn.part))["things"][static_cast<int>(i)];
      if (thing["PickType"].Int() == 2) {
        times *= thing["PickAmount"].Long();
      } else {
        coins += thing["PickAmount"].Long();
      }
    }
    return coins * times;
  }
};

static const NewMechanism<Bargains> bargains("bargains", {"buys", "shelf", "tags", "kinds"});

}  // namespace Practice
