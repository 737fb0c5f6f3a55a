#include <algorithm>
#include <cmath>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// The stories of a tabloid, each with something to pick, and all known from the beginning. And its horoscope: the
// player names a sign, and a ring of signs turns for it.
class Stories : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    if (turn.part == Turn::base) turn.Kept()["stories"] = turn.Kept()["storyAwards"] = Json::List();
    if (turn.step["zodiac"]) Foretell(turn);
    const std::string story = turn.step["story"].Text();
    if (story.empty()) return;
    Json told = Json::Object();
    std::int64_t award = 0;
    if (story == "HeartThrobs") award = Pairs(turn, told);
    if (story == "Paparazzi") award = Hide(turn, told);
    if (story == "CrownHunt") award = Hunt(turn, told);
    if (story == "ReductEnlarge") award = Operate(turn, told);
    if (story == "WorldsRecord") award = Eat(turn, told);
    turn.Kept()["storyWin"] = award;
    turn.Kept()["storyTold"] = told;
    turn.Kept()["stories"].Add(story);
    turn.Kept()["storyAwards"].Add(award * std::max<std::int64_t>(1, std::as_const(turn.Kept())["initiations"].Long()));
  }

  void Pay(Turn& turn) const override {
    if (turn.step["story"]) turn.win += turn.Kept()["storyWin"].Long();
    if (turn.step["zodiac"]) turn.win += turn.Kept()["zodiacWin"].Long();
  }

  // Of the stories to come nobody knows what they pay.
  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    const Json& kept = std::as_const(turn.Kept());
    Json::List awards = kept["storyAwards"].Items();
    awards.resize(std::max<size_t>(awards.size(), 5), Json(0));
    numbers["stories"] = kept["stories"].Items();
    numbers["storyAwards"] = awards;
    const auto told = [&](const Json& piece) { return piece ? piece : Json(Json::Object()); };
    numbers["storyRounds"] = told(kept["storyTold"]["Rounds"]);
    numbers["storyLeft"] = kept["storyTold"]["Left"].Items();
    numbers["zodiacRounds"] = told(kept["zodiacRounds"]);
    numbers["zodiacSpins"] = kept["zodiacSpins"].Items();
  }

 private:
  static std::int64_t Coins(Turn& turn, const Json& worth) {
    return std::llround(Drawn(turn, worth) * static_cast<double>(turn.bet.total));
  }
  static double Drawn(Turn& turn, const Json& worth) {
    std::vector<int> weights;
    for (const Json& each : worth.Items()) weights.push_back(each[1].Int());
    return worth[static_cast<int>(turn.random.Weighted(weights))][0].Double();
  }
  static const Json& Rule(const Turn& turn) { return turn.machine["features"][turn.part]["pages"]; }

  // He always finds a pair, and whoever belongs to nobody pays for himself.
  static std::int64_t Pairs(Turn& turn, Json& told) {
    std::vector<std::string> colors = {"Blue", "Green", "Orange", "Purple", "Red"};
    turn.random.Shuffle(colors);
    std::vector<std::string> found = {colors[0], colors[0], colors[1], colors[2]};
    found.push_back(turn.random.Range(0, 2) == 0 ? colors[1] : "Extra");
    turn.random.Shuffle(found);
    std::vector<std::string> all = {"Extra", "Extra"};
    for (const std::string& color : colors) all.insert(all.end(), 2, color);
    for (const std::string& color : found) all.erase(std::ranges::find(all, color));
    turn.random.Shuffle(all);
    std::int64_t award = 0;
    Json::List picks;
    for (const std::string& color : found) {
      const std::int64_t coins = Coins(turn, Rule(turn)["worth"]);
      if (color == "Extra" || std::ranges::count(found, color) > 1) award += coins;
      picks.push_back({{"PickValue", coins}, {"Color", color}});
    }
    for (const std::string& color : all)
      picks.push_back({{"PickValue", Coins(turn, Rule(turn)["worth"])}, {"Color", color}});
    told["Rounds"]["0"] = {{"PicksPerCycle", found.size()}, {"AvailablePicks", picks}};
    return award;
  }

  static std::int64_t Hide(Turn& turn, Json& told) {
    const int picks = turn.random.Range(3, 7),
              multiplied = turn.random.Range(0, 2) == 0 ? turn.random.Range(1, picks) : -1;
    std::int64_t coins = 0, times = 1;
    Json::List places;
    for (int i = 0; i < Rule(turn)["of"].Int(); ++i) {
      const bool isCaught = i == picks - 1 || (i >= picks && turn.random.Range(0, 3) == 0);
      Json place = {{"EndsBonus", isCaught}};
      if (i == multiplied) {
        times = std::llround(Drawn(turn, Rule(turn)["times"]));
        place["Multiplier"] = times;
      } else {
        place["PickValue"] = Coins(turn, Rule(turn)["worth"]);
        if (i < picks) coins += place["PickValue"].Long();
      }
      places.push_back(place);
    }
    for (int round = 0; round < picks; ++round) {
      told["Rounds"][std::to_string(round)] = {{"AvailablePicks", Json::List(places.begin() + round, places.end())}};
    }
    return coins * times;
  }

  static std::int64_t Hunt(Turn& turn, Json& told) {
    const int places = Rule(turn)["of"].Int(),
              crown = turn.step["crownAt"] ? turn.step["crownAt"].Int() : turn.random.Range(1, 8);
    Json::List picks;
    for (int i = 0; i < places; ++i) picks.push_back({{"HasCrown", i == crown}, {"Multiplier", 2 + i / 2}});
    told["Rounds"]["0"] = {{"AvailablePicks", picks}};
    return Coins(turn, Rule(turn)["worth"]) * (2 + crown / 2);
  }

  static std::int64_t Operate(Turn& turn, Json& told) {
    Json::List picks;
    const std::int64_t times = std::llround(Drawn(turn, Rule(turn)["times"]));
    std::int64_t award = 0;
    for (int i = 0; i < Rule(turn)["of"].Int(); ++i) {
      Json::List steps;
      std::int64_t size = 0;
      for (int step = 0; step < (i == 0 ? 3 : 1 + i % 2); ++step)
        steps.emplace_back(size += Coins(turn, Rule(turn)["worth"]));
      const bool isYounger = i == 1 ? times > 1 : i == 2 || (i > 2 && turn.random.Range(0, 3) == 0);
      const std::int64_t multiplier = isYounger ? std::max<std::int64_t>(times, 2) : 1;
      if (i == 0) award = size;
      if (i == 1) award *= multiplier;
      picks.push_back({{"Enlargements", steps}, {"Multiplier", multiplier}});
    }
    told["Rounds"]["0"] = {{"AvailablePicks", picks}};
    return award;
  }

  // The cow never comes in the first round. A chow-down pays for all burgers on the table.
  static std::int64_t Eat(Turn& turn, Json& told) {
    const int cow = turn.random.Range(1, 7);
    std::int64_t award = 0;
    told["Left"] = Json::List();
    for (int round = 0; round < 5; ++round) {
      const bool isChowDown = round != cow && turn.random.Range(0, 6) == 0;
      Json::List picks = {{{"PickValue", 0},
                           {"PickType", round == cow ? "EndPick"
                                        : isChowDown ? "AllPick"
                                                     : "Value"}}};
      std::int64_t all = 0;
      for (int i = 1; i < Rule(turn)["of"].Int(); ++i) {
        const bool isCow = i == 1 && round != cow;
        const std::int64_t coins = isCow ? 0 : Coins(turn, Rule(turn)["worth"]);
        all += coins;
        picks.push_back({{"PickValue", coins}, {"PickType", isCow ? "EndPick" : "Value"}});
      }
      if (round != cow) picks[0]["PickValue"] = isChowDown ? all : Coins(turn, Rule(turn)["worth"]);
      if (round > cow) {
        turn.random.Shuffle(picks);
        told["Left"].Add({{"AvailablePicks", picks}});
      } else {
        award += picks[0]["PickValue"].Long();
        told["Rounds"][std::to_string(round)] = {{"AvailablePicks", picks}};
      }
    }
    return award;
  }

  static void Foretell(Turn& turn) {
    const Json& rule = turn.machine["features"][turn.part]["pages"];
    const int sign = std::clamp(std::atoi(turn.answer.c_str()), 0, 11);
    Json::List spins;
    for (int i = 0; i < 12; ++i) spins.emplace_back(turn.random.Range(2, 6));
    std::int64_t won = 0;
    Json rounds = Json::Object();
    for (int round = 0; round < spins[static_cast<size_t>(sign)].Int(); ++round) {
      const int lucky = round == 0 ? 1 : turn.random.Range(0, 3);
      Json::List signs, wins;
      for (int place = 0; place < rule["of"].Int(); ++place) {
        signs.emplace_back(place < lucky ? sign : (sign + turn.random.Range(1, 12)) % 12);
      }
      turn.random.Shuffle(signs);
      for (int i = 0; i < lucky; ++i) {
        wins.emplace_back(Coins(turn, rule["worth"]));
        won += wins.back().Long();
      }
      rounds[std::to_string(round)] = {{"ZodiacSigns", signs}, {"ZodiacWin", wins}};
    }
    turn.Kept()["zodiacRounds"] = rounds;
    turn.Kept()["zodiacSpins"] = spins;
    turn.Kept()["zodiacWin"] = won;
  }
};

static const NewMechanism<Stories> stories("stories", {"story", "crownAt", "zodiac", "pages"});

}  // namespace Practice
