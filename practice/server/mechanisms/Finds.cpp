#include <algorithm>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Places that the player looks into, one after another, until he finds what ends it: coins behind symbols, and a ghost
// behind one of them. He names the places; how many it takes is settled before.
class Finds : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    if (RuleOf(turn, turn.part)) Open(turn);
    if (const int finds = turn.step["finds"].Int()) Hide(turn, turn.step["feature"].Text(), finds);
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& rule = RuleOf(turn, part);
    if (!rule) return;
    const Json& kept = turn.KeptIn(part);
    const Json::List &things = kept["things"].Items(), &order = kept["order"].Items();
    const bool isOver = !order.empty() && things.at(order.size() - 1)["ends"].Bool();
    Json::List names;
    for (const Json& place : order) names.push_back(rule["names"] ? rule["names"][place.Int()] : place);
    // What nobody has found yet is shown in the end.
    Json::List places(things.size(), Json{{"worth", 0}, {"ends", false}});
    size_t next = order.size();
    for (size_t i = 0; i < places.size(); ++i) {
      const auto found = std::ranges::find(order, Json(i));
      if (found != order.end()) {
        places[i] = things[static_cast<size_t>(found - order.begin())];
      } else if (isOver) {
        places[i] = things[next++];
      }
    }
    numbers.Lay({{"found", Gathered(turn, part, order.size()) - Gathered(turn, part, order.size() - !order.empty())},
                 {"gathered", Gathered(turn, part, order.size())},
                 {"raised", Gathered(turn, part, order.size()) - Before(turn, part, order.size())},
                 {"brought", Brought(turn, rule)},
                 {"isFound", isOver},
                 {"foundAt", names.empty() ? Json("") : names.back()},
                 {"foundPlaces", names},
                 {"finds", Json::List(things.begin(), things.begin() + static_cast<std::ptrdiff_t>(order.size()))},
                 {"hides", places}});
  }

 private:
  static const Json& RuleOf(const Turn& turn, const std::string& part) {
    return turn.machine["features"][part]["hides"];
  }

  // What is found comes first, and the rest in any order.
  static void Hide(Turn& turn, const std::string& feature, int finds) {
    const Json& rule = RuleOf(turn, feature);
    const int places = rule["names"] ? static_cast<int>(rule["names"].Items().size()) : rule["places"].Int();
    std::vector<int> weights;
    for (const Json& each : rule["worth"].Items()) weights.push_back(each[1].Int());
    Json::List things, rest;
    for (int i = 0; i < places; ++i) {
      const double bets =
          weights.empty() ? 0 : rule["worth"][static_cast<int>(turn.random.Weighted(weights))][0].Double();
      const bool isOther = i >= finds;
      const bool ends = i == finds - 1 || (isOther && i - finds < rule["ends"].Int() - 1);
      (isOther ? rest : things)
          .push_back(Json{{"worth", std::llround(bets * static_cast<double>(turn.bet.total))}, {"ends", ends}});
    }
    turn.random.Shuffle(rest);
    things.insert(things.end(), rest.begin(), rest.end());
    turn.KeptIn(feature)["things"] = things;
    turn.KeptIn(feature)["order"] = Json::List();
  }

  // Whoever names no place, or one that is open, looks into the next one.
  static void Open(Turn& turn) {
    const Json& rule = RuleOf(turn, turn.part);
    Json& kept = turn.KeptIn(turn.part);
    const int places = static_cast<int>(kept["things"].Items().size());
    const auto isOpen = [&](int place) { return std::ranges::count(kept["order"].Items(), Json(place)) > 0; };
    const auto& names = rule["names"].Items();
    const auto named = std::ranges::find(names, Json(turn.answer));
    int place = rule["names"] ? static_cast<int>(named - names.begin()) : std::atoi(turn.answer.c_str());
    if (place < 0 || place >= places) place = 0;
    while (isOpen(place)) place = (place + 1) % places;
    kept["order"].Add(place);
  }

  // What was there before the last find, with all that the player has brought.
  static std::int64_t Before(const Turn& turn, const std::string& part, size_t finds) {
    return finds > 1 ? Gathered(turn, part, finds - 1)
                     : std::min(Gathered(turn, part, finds), Brought(turn, RuleOf(turn, part)));
  }

  static std::int64_t Brought(const Turn& turn, const Json& rule) {
    const std::string& from = rule["multiplies"].Text();
    return from.empty() ? 0 : Gathered(turn, from, std::as_const(turn.KeptIn(from))["order"].Items().size());
  }

  // By the first finds. They may multiply what another feature has brought; what ends it does not.
  static std::int64_t Gathered(const Turn& turn, const std::string& part, size_t finds) {
    const Json& rule = RuleOf(turn, part);
    const Json::List& things = std::as_const(turn.KeptIn(part))["things"].Items();
    std::int64_t coins = 0;
    int friendly = 0;
    for (size_t i = 0; i < finds; ++i) {
      coins += things[i]["worth"].Long();
      friendly += !things[i]["ends"].Bool();
    }
    return rule["climbs"] && finds > 0 ? rule["climbs"][friendly].Long() * Brought(turn, rule) : coins;
  }
};

static const NewMechanism<Finds> finds("finds", {"finds", "hides"});

}  // namespace Practice
