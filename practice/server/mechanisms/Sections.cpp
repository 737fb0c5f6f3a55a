#include <algorithm>
#include <numeric>

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Several sets of reels that turn together, side by side, each of which is told of by its name. Wilds jump from one to
// the next, and the player may back one of them.
class Sections : public Mechanism {
 public:
  void Begin(Turn& turn) const override;
  void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
            Machine::Window& window) const override;
  double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                  const Machine::Window& window, const std::vector<Win>& wins) const override;
  bool TellReels(Turn& turn, const Machine::Window& window) const override;

 private:
  // A symbol that jumps over to the next section, and stays where it was, too.
  struct Jump {
    int reel, row, toReel, toRow;
  };
  static std::vector<Jump> JumpsIn(const Machine& machine, const Json& step, const std::vector<int>& stops,
                                   const Machine::Window& strips);
  static Json Describe(const Turn& turn, int firstReel, int reels, const Machine::Window& window);
  static void TellWins(Turn& turn, const Machine::Window& window);
};

static const NewMechanism<Sections> sections("sections", {"sections", "jumps", "respins", "stopsBefore", "backs"});

void Sections::Begin(Turn& turn) const {
  Json before;
  for (int respin = 0; respin < turn.step["respins"].Int(); ++respin) {
    Json::List stops;
    for (const auto& [reel, strip] : turn.machine.ReelsIn(turn.machine.SceneOf(turn.part))["Strips"].Members()) {
      stops.emplace_back(turn.random.Range(0, static_cast<int>(strip.Items().size())));
    }
    before.Add(stops);
  }
  if (before) turn.Set("stopsBefore", before);
}

// Where they land follows from the stops, so that the same ones always show the same.
std::vector<Sections::Jump> Sections::JumpsIn(const Machine& machine, const Json& step, const std::vector<int>& stops,
                                              const Machine::Window& strips) {
  const std::string& symbol = machine["features"][step["part"].Text()]["jumps"].Text();
  if (symbol.empty()) return {};
  const int reels = static_cast<int>(strips.size()), rows = static_cast<int>(strips[0].size());
  const int width = reels / static_cast<int>(machine.Sections().size());
  std::uint32_t draw = 1;
  const auto next = [&draw](int count) { return static_cast<int>((draw = draw * 1664525 + 1013904223) >> 16) % count; };
  for (const int stop : stops) draw = draw * 31 + static_cast<std::uint32_t>(stop);
  std::vector<Jump> jumps;
  for (int reel = 0; reel < reels; ++reel) {
    const int nextSection = (reel / width + 1) * width % reels;
    for (int row = 0; row < rows; ++row) {
      if (strips[reel][row] == symbol) jumps.push_back({reel, row, nextSection + next(width), row});
    }
  }
  return jumps;
}

void Sections::Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
                    Machine::Window& window) const {
  for (const Jump& jump : JumpsIn(machine, step, stops, window)) {
    std::string& place = window[jump.toReel][jump.toRow];
    const std::int64_t times = machine.TimesOf(place) + 1;
    place = machine["wild"].Text() + (times > 1 ? std::to_string(times) : "");
  }
}

// Whoever backs a section gets his bet back at least.
double Sections::MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>&,
                          const Machine::Window& window, const std::vector<Win>& wins) const {
  if (!step["backs"]) return 0;
  const std::vector<std::string> sections = machine.Sections();
  double paid = 0;
  for (const Win& win : wins) {
    if (sections[win.places[0][0] * sections.size() / window.size()] != step["backs"].Text()) continue;
    paid += static_cast<double>(win.amount * win.times) / static_cast<double>(machine.BetAt(0).total);
  }
  return std::max(0.0, 1 - paid);
}

// Of what is put on all reels that on those of one section, which are counted anew.
static Json::List Within(int firstReel, int reels, const Json::List& puts) {
  Json::List own;
  for (Json put : puts) {
    const int reel = put[0].Int() - firstReel;
    put[0] = reel;
    if (reel >= 0 && reel < reels) own.push_back(put);
  }
  return own;
}

bool Sections::TellReels(Turn& turn, const Machine::Window& window) const {
  const std::vector<std::string> sections = turn.machine.Sections();
  if (sections.empty()) return false;
  Json& shown = turn.Reply()["SpinResult"];
  const int reels = static_cast<int>(window.size() / sections.size()), rows = static_cast<int>(window[0].size());
  for (int i = 0; i < static_cast<int>(sections.size()); ++i) {
    shown[sections[i]] = Describe(turn, i * reels, reels, window);
  }
  const std::vector<int> stops = turn.step["stops"].ListOf<int>();
  const Machine::Window strips = turn.machine.StripsAt(turn.machine.SceneOf(turn.part), stops, turn.step);
  for (const Jump& jump : JumpsIn(turn.machine, turn.step, stops, strips)) {
    Json& section = shown[sections[jump.toReel / reels]];
    const int start = jump.reel % reels * rows + jump.row, landing = jump.toReel % reels * rows + jump.toRow;
    const std::int64_t times = turn.machine.TimesOf(window[jump.toReel][jump.toRow]);
    section["JumpingWilds"].Add(std::vector<int>{start, landing});
    if (times > 1) section["Multipliers"].Add(Json::List{landing, times});
  }
  TellWins(turn, window);
  return true;
}

Json Sections::Describe(const Turn& turn, int firstReel, int reels, const Machine::Window& window) {
  const auto stopsOf = [&](const Json& all) {
    const auto first = all.Items().begin() + firstReel;
    return Json(Json::List(first, first + reels));
  };
  Json section = {
      {"ReelStops", stopsOf(turn.step["stops"])}, {"JumpingWilds", Json::List()}, {"Multipliers", Json::List()}};
  for (int reel = 0; reel < reels; ++reel) {
    Json& symbols = section["SymbolWindow"][std::to_string(reel)];
    for (const std::string& symbol : window[firstReel + reel]) {
      symbols.Add(turn.machine.TimesOf(symbol) > 0 ? turn.machine["wild"] : Json(symbol));
    }
  }
  section["Overlays"]["MathPosition"] = Turn::ByPlace(Within(firstReel, reels, turn.step["lays"].Items()));

  // What was put on the reels stays there while they spin again, and more comes to it.
  const Json::List& puts = turn.step["puts"].Items();
  const Json::List& before = turn.step["stopsBefore"].Items();
  section["PreviousReelStops"] = section["RespinResults"]["PreviousWildOverlays"] = Json::List();
  for (size_t i = 0; i < before.size(); ++i) {
    const auto last = puts.begin() + static_cast<std::ptrdiff_t>(puts.size() * (i + 1) / (before.size() + 1));
    section["PreviousReelStops"].Add(stopsOf(before[i]));
    section["RespinResults"]["PreviousWildOverlays"].Add(
        Json{{"MathPosition", Turn::ByPlace(Within(firstReel, reels, {puts.begin(), last}))}});
  }
  section["WildOverlays"]["MathPosition"] = Turn::ByPlace(Within(firstReel, reels, puts));
  return section;
}

void Sections::TellWins(Turn& turn, const Machine::Window& window) {
  const std::vector<std::string> sections = turn.machine.Sections();
  const int reels = static_cast<int>(window.size() / sections.size());
  const Json& names = turn.machine["features"][turn.part]["sections"];
  Json& winnings = turn.Reply()["SpinResult"]["Winnings"];
  const auto winningsOf = [&](int section) -> Json& {
    return winnings[names[sections[section]] ? names[sections[section]].Text() : sections[section]];
  };
  std::vector<std::int64_t> won(sections.size());
  for (size_t i = 0; i < sections.size(); ++i) winningsOf(static_cast<int>(i)) = Json::Object();
  for (Win win : turn.machine.WinsIn(window, turn.bet, turn.step)) {
    const int section = win.places[0][0] / reels;
    for (auto& place : win.places) place[0] -= section * reels;
    const std::int64_t times = win.times * turn.step["times"].Long();
    Turn::AddWin(winningsOf(section), win, times);
    won[section] += win.amount * times;
  }
  // What is laid on the reels and leads somewhere is a win, too.
  for (const Json& lay : turn.step["feature"] ? turn.step["lays"].Items() : Json::List()) {
    if (lay[2].Text() == "Null") continue;
    const int section = lay[0].Int() / reels;
    Json& wins = winningsOf(section)["OverlayWins"];
    wins[std::to_string(wins.Members().size())] = {
        {"WinType", static_cast<int>(Win::Overlay)},
        {"WinName", lay[2]},
        {"Amount", 0},
        {"BasePay", 0},
        {"Mult", 1},
        {"Locations", Json::List{std::vector<int>{lay[0].Int() - section * reels, lay[1].Int()}}}};
  }
  // Who backs a section has its wins, and those of all if no other one has won more.
  const std::int64_t all = std::accumulate(won.begin(), won.end(), std::int64_t(0));
  const auto backed = std::find(sections.begin(), sections.end(), turn.step["backs"].Text());
  const std::int64_t own = backed == sections.end() ? all : won[static_cast<size_t>(backed - sections.begin())];
  turn.win += own < *std::max_element(won.begin(), won.end()) ? own : all;
}

}  // namespace Practice
