#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Up to three offers in a row. The player takes one of several things without knowing what it is worth, and then keeps
// that, or puts it back for the next offer. The best thing of an offer is his at once, and so is the last one.
class Offers : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const std::string& feature = turn.step["feature"].Text();
    if (turn.machine["features"][feature]["offers"]) {
      do {  // the best thing would end it before the player has decided anything
        turn.KeptIn(feature)["offers"] = Json::List();
        MakeOffer(turn, feature);
      } while (IsBest(turn, feature));
    }
    if (!turn.machine["features"][turn.part]["offers"] || turn.answer == "1") return;
    MakeOffer(turn, turn.part);
    if (OffersIn(turn, turn.part).size() < 3 && !IsBest(turn, turn.part)) turn.Bring({Json::Object()});
  }

  void Pay(Turn& turn) const override {
    const bool isOver = turn.machine["features"][turn.part]["offers"] && turn.StepsLeftIn(turn.part) == 0;
    if (isOver) turn.win += OffersIn(turn, turn.part).back()[0].Long();
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json::List offers = OffersIn(turn, part);
    if (offers.empty()) return;
    numbers["offers"] = Json::List();
    for (const Json& offer : offers) numbers["offers"].Add(offer[0]);
    numbers["offered"] = offers.back();
    numbers["isGoodOffer"] = offers.back()[0].Long() >= 3 * turn.bet.total;
  }

 private:
  static Json::List OffersIn(const Turn& turn, const std::string& part) {
    return std::as_const(turn.KeptIn(part))["offers"].Items();
  }
  static bool IsBest(const Turn& turn, const std::string& part) {
    const Json offer = OffersIn(turn, part).back();
    return std::ranges::all_of(offer.Items(), [&](const Json& other) { return offer[0].Long() >= other.Long(); });
  }

  static void MakeOffer(Turn& turn, const std::string& part) {
    const Json& offers = turn.machine["features"][part]["offers"];
    std::vector<int> weights;
    for (const Json& each : offers["worth"].Items()) weights.push_back(each[1].Int());
    Json::List things;
    for (int i = 0; i < offers["of"].Int(); ++i) {
      const double bets = offers["worth"][static_cast<int>(turn.random.Weighted(weights))][0].Double();
      things.emplace_back(std::llround(bets * static_cast<double>(turn.bet.total)));
    }
    turn.KeptIn(part)["offers"].Add(things);
  }
};

static const NewMechanism<Offers> offers("offers", {"offers"});

}  // namespace Practice
