#include <optional>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// An auction, by so many bids: all that it pays is worth so many times more. The player chooses between free games and
// some gems. For those a wheel names prices, one after another; where it stops at a box he opens one, and gets what is
// in it. All prices are told at once, those of his gems first.
class Auctions : public Mechanism {
 public:
  // One outcome stands for all that may become of it.
  void Complete(Json& table) const override {
    for (Json& outcome : table["outcomes"].Items()) {
      if (!std::as_const(outcome)["bids"]) continue;
      const Json gems = outcome["gems"],
                 sale = {{"gems", gems}, {"prices", outcome["prices"]}, {"boxAt", outcome["boxAt"]}};
      for (const char* const word : {"gems", "prices", "boxAt"}) outcome[word] = Json();
      outcome["feature"] = choice;
      outcome["SpinResult"][choice] = 1;
      Json::Object answers = {
          {"0",
           Json{{"feature", "RazazeWheelBonus"},
                {"SpinResult", {{choice, Chosen(0)}, {"WheelBonusParameters", {{"AvailablePicks", Json::List{gems}}}}}},
                {"then", Json::List{sale}}}}};
      for (const int card : {1, 2}) {
        answers.emplace_back(std::to_string(card),
                             Json{{"feature", "FreeGames"}, {"offer", card}, {"SpinResult", {{choice, Chosen(card)}}}});
      }
      answers.emplace_back("3", Json{{"feature", "FreeGamesChoice"},
                                     {"SpinResult", {{choice, Chosen(3)}, {"FreeGamesChoice", Chosen(1)}}},
                                     {"then", Json::List{Json{{"feature", "FreeGames"}, {"offer", 3}}}}});
      if (outcome["bids"].Int() < 2) std::erase_if(answers, [](const auto& each) { return each.first == "2"; });
      outcome["then"] = Json::List{Json{{"answers", answers}}};
    }
  }

  void Begin(Turn& turn) const override {
    if (turn.step["bids"]) turn.Kept()["bids"] = turn.step["bids"];
    if (turn.step["offer"]) GiveFreeGames(turn);
  }

  void Settled(Turn& turn) const override {
    if (turn.step["prices"]) Sell(turn);
  }

  void Pay(Turn& turn) const override {
    if (turn.step["sold"]) turn.Reply()["SpinResult"]["WheelBonusParameters"] = turn.step["sold"];
    for (const auto& [spin, price] : turn.step["sold"]["Rounds"].Members()) {
      turn.win += price["LandedWedges"][0]["WedgeBaseValue"].Long() * Worth(turn);
    }
  }

  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    numbers["bids"] = Bids(turn);
    numbers["inAll"] = numbers["before"].Long() + numbers["won"].Long();
  }

 private:
  static constexpr char choice[] = "BonusChoice";

  static Json Chosen(int card) { return {{"ChoiceAwards", Json::List{card}}}; }
  static int Bids(const Turn& turn) { return std::max(1, std::as_const(turn.Kept())["bids"].Int()); }
  static std::int64_t Worth(const Turn& turn) { return turn.bet.perLine * Bids(turn); }

  // What stands on the card, or where the wheel stops.
  static void GiveFreeGames(Turn& turn) {
    const Json& info = turn.machine.Info();
    const std::string bids = std::to_string(Bids(turn));
    int games = 0, times = 1;
    if (turn.step["offer"].Int() < 3) {
      for (const Json& each : info["BonusChoiceData"].Items()) {
        if (each["InitiatingValues"][0].Int() != Bids(turn)) continue;
        const Json& offer = each["Choices"][turn.step["offer"].Int()];
        games = offer["TransitionValue"].Int();
        times = std::max(1, offer["Multiplier"].Int());
      }
    } else {
      const Json::List& wedges = info["FreeGames"]["Wheels"]["Wheel" + bids].Items();
      const int stop = turn.random.Range(0, static_cast<int>(wedges.size()));
      games = wedges.at(static_cast<size_t>(stop))["BonusInitiationValue"].Int();
      times = std::max(1, wedges[static_cast<size_t>(stop)]["Multiplier"].Int());
      turn.Set("sold", {{"Rounds", {{"0", {{"LandedWedges", Json::List{Json{{"WedgeStops", stop}}}}}}}}});
    }
    const Json& rule = turn.machine["features"]["FreeGames"];
    Json::List steps(static_cast<size_t>(games), rule["game"]);
    if (!steps.empty()) steps.back() = rule["lastGame"];
    for (Json& step : steps) step["times"] = times * std::max(1, std::as_const(step)["times"].Int());
    turn.Bring(steps);
  }

  // Each of his gems once, and then any of them again.
  static void Sell(Turn& turn) {
    const Json& rule = turn.machine["features"][turn.part];
    const int own = turn.step["gems"].Int();
    Json::List gems;
    for (int gem = 0; gem < rule["of"].Int(); ++gem) {
      gems.push_back({{"Spins", Json::List()}, {"SubBonus", false}, {"TotalValue", 0}});
    }
    Json rounds = Json::Object();
    const auto sell = [&](int gem, int spin) {
      const Json& boxAt = turn.step["boxAt"];
      const Json wedge = Spin(turn, rule, boxAt ? std::optional(boxAt.Int() == spin) : std::nullopt);
      gems[static_cast<size_t>(gem)]["TotalValue"] += wedge["WedgeBaseValue"].Long() * Worth(turn);
      if (wedge["BoxBonusParameters"]) gems[static_cast<size_t>(gem)]["SubBonus"] = true;
      return wedge;
    };
    for (int spin = 0; spin < turn.step["prices"].Int(); ++spin) {
      const int gem = spin < own ? spin : turn.random.Range(0, own);
      gems[static_cast<size_t>(gem)]["Spins"].Add(spin);
      rounds[std::to_string(spin)]["LandedWedges"] = Json::List{sell(gem, spin)};
    }
    for (int gem = own; gem < static_cast<int>(gems.size()); ++gem) sell(gem, -1);
    turn.Set("sold", {{"Rounds", rounds}, {"GemAwards", gems}});
  }

  static Json Spin(Turn& turn, const Json& rule, std::optional<bool> wantsBox) {
    const Json::List& wedges = turn.machine.Info()["Auction"]["Wheel"].Items();
    const int count = static_cast<int>(wedges.size());
    const auto isBox = [&](int wedge) { return wedges.at(static_cast<size_t>(wedge))["CreditValue"].Int() == 0; };
    int stop = turn.random.Range(0, count);
    for (int tries = 0; wantsBox && isBox(stop) != *wantsBox && tries < count; ++tries) stop = (stop + 1) % count;
    const Json& value = wedges.at(static_cast<size_t>(stop))["CreditValue"];
    if (value.Int() > 0) return {{"WedgeStops", stop}, {"WedgeBaseValue", value}, {"WedgeType", "Credit"}};
    std::vector<int> weights;
    for (const Json& each : rule["boxes"].Items()) weights.push_back(each[1].Int());
    Json::List boxes;
    for (int box = 0; box < 4; ++box) {
      boxes.push_back(rule["boxes"][static_cast<int>(turn.random.Weighted(weights))][0]);
    }
    return {{"WedgeStops", stop},
            {"WedgeBaseValue", boxes.front()},
            {"WedgeType", "SubBonus"},
            {"BoxBonusParameters", {{"AvailablePicks", boxes}}}};
  }
};

static const NewMechanism<Auctions> auctions("auctions", {"bids", "gems", "prices", "boxAt", "sold", "offer", "game",
                                                          "lastGame", "of", "boxes"});

}  // namespace Practice
