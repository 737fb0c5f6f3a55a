#include <algorithm>
#include <array>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Two wilds that leave the cell in the middle, stray over the reels in the free games, and come home again. They leave
// one after the other, take a step in each game, and never stand on the same cell. Whoever is at home is seen there.
class Strays : public Mechanism {
 public:
  void Begin(Turn& turn) const override {
    const Json& strays = turn.machine["features"][turn.part]["strays"];
    if (!strays) return;
    Json& run = turn.KeptIn(turn.part);
    const int game = std::as_const(run)["played"].Int() + 1;
    const Json& reels = turn.machine.ReelsIn(turn.machine.SceneOf(turn.part));
    const int rows = reels["Rows"].Int(), middle = rows / 2;
    const Place home{middle, middle};
    std::array<Place, 2> places{home, home};
    for (int i = 0; i < 2 && run["strayed"]; ++i) {
      places[i] = {run["strayed"][i][0].Int(), run["strayed"][i][1].Int()};
    }
    Json::List puts, strayed;
    int inside = 0;
    for (int i = 0; i < 2; ++i) {
      const int homeIn = run["homeIn"][i].Int();
      const bool isOut = game > i && (homeIn == 0 || game < homeIn);
      const Place next = places[i] = isOut ? Step(turn, places[i], places[1 - i], homeIn - game, rows) : home;
      strayed.push_back(Json::List{next.column, next.row});
      if (next == home) {
        inside += 1 << i;
      } else {
        puts.push_back(Json::List{next.column, next.row, strays["symbols"][i]});
      }
    }
    if (inside == 3 && turn.StepsLeftIn(turn.part) > 0) {
      throw std::runtime_error(turn.machine.Name() + " has free games after both that stray are home");
    }
    run["strayed"] = strayed;
    turn.Set("puts", puts);

    const int cell = home.column * rows + home.row;
    const Json::List& strip = reels["Strips"][std::to_string(cell)].Items();
    std::vector<int> keeps(static_cast<size_t>(rows * rows), -1);
    keeps[cell] = static_cast<int>(std::ranges::find(strip, strays["home"][inside]) - strip.begin());
    turn.Set("keeps", keeps);
  }

  void Pay(Turn& turn) const override {
    if (turn.step["strays"]) turn.KeptIn(turn.step["feature"].Text())["homeIn"] = turn.step["strays"];
  }

  // There may be games left when both are home.
  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    const Json& run = turn.KeptIn(part);
    const Json& most = turn.machine["features"][part]["strays"]["most"];
    if (!most) return;
    const int played = run["played"].Int();
    numbers.Lay({{"awarded", most}, {"left", most.Int() - played}});
    numbers["strays"] = Json{{"SpinNum", played}};
    const Json& places = run["strayed"];
    if (!places) return;
    const auto tell = [](const Json& place) { return Json{{"Column", place[0]}, {"Row", place[1]}}; };
    numbers["strays"].Lay({{"Wild2XLoc", tell(places[0])}, {"Wild3XLoc", tell(places[1])}});
  }

 private:
  struct Place {
    int column, row;
    bool operator==(const Place&) const = default;
  };

  // In time she has to be beside her home. From a corner there is only one way back, so nobody goes there.
  static Place Step(Turn& turn, const Place& from, const Place& other, int gamesLeft, int rows) {
    const int middle = rows / 2;
    std::vector<Place> ways;
    for (int column = std::max(0, from.column - 1); column < std::min(rows, from.column + 2); ++column) {
      for (int row = std::max(0, from.row - 1); row < std::min(rows, from.row + 2); ++row) {
        const Place to{column, row};
        const int across = std::abs(column - middle), down = std::abs(row - middle);
        const bool isCorner = across == middle && down == middle;
        const bool isTooFar = gamesLeft > 0 && std::max(across, down) > gamesLeft;
        if (across + down > 0 && !isCorner && !isTooFar && to != other && to != from) ways.push_back(to);
      }
    }
    return ways.at(static_cast<size_t>(turn.random.Range(0, static_cast<int>(ways.size()))));
  }
};

static const NewMechanism<Strays> strays("strays", {"strays"});

}  // namespace Practice
