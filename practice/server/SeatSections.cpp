#include <algorithm>
#include <numeric>

#include "Seat.h"

namespace Practice {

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

void Seat::ShowSections(const Json& step, const Machine::Window& window, Result& result) {
  Json& shown = kept["lastSpin"]["SpinResult"];
  const std::vector<std::string> sections = machine.Sections();
  const int reels = static_cast<int>(window.size() / sections.size()), rows = static_cast<int>(window[0].size());
  for (int i = 0; i < static_cast<int>(sections.size()); ++i) {
    shown[sections[i]] = DescribeSection(i * reels, reels, step, window);
  }
  const std::string scene = machine.SceneOf(step["part"].Text());
  for (const Machine::Jump& jump : machine.JumpsIn(scene, step["stops"].ListOf<int>(), step)) {
    Json& section = shown[sections[jump.toReel / reels]];
    const int start = jump.reel % reels * rows + jump.row, landing = jump.toReel % reels * rows + jump.toRow;
    const std::int64_t times = machine.TimesOf(window[jump.toReel][jump.toRow]);
    section["JumpingWilds"].Add(std::vector<int>{start, landing});
    if (times > 1) section["Multipliers"].Add(Json::List{landing, times});
  }
  ShowSectionWins(step, window, result);
}

Json Seat::DescribeSection(int firstReel, int reels, const Json& step, const Machine::Window& window) const {
  const auto stopsOf = [&](const Json& all) {
    const auto first = all.Items().begin() + firstReel;
    return Json(Json::List(first, first + reels));
  };
  Json section = {{"ReelStops", stopsOf(step["stops"])}, {"JumpingWilds", Json::List()}, {"Multipliers", Json::List()}};
  for (int reel = 0; reel < reels; ++reel) {
    Json& symbols = section["SymbolWindow"][std::to_string(reel)];
    for (const std::string& symbol : window[firstReel + reel]) {
      symbols.Add(machine.TimesOf(symbol) > 0 ? machine["wild"] : Json(symbol));
    }
  }
  section["Overlays"]["MathPosition"] = Overlays(Within(firstReel, reels, step["lays"].Items()));

  // What was put on the reels stays there while they spin again, and more comes to it.
  const Json::List& puts = step["puts"].Items();
  const size_t respins = step["stopsBefore"].Items().size();
  section["PreviousReelStops"] = section["RespinResults"]["PreviousWildOverlays"] = Json::List();
  for (size_t i = 0; i < respins; ++i) {
    const auto last = puts.begin() + static_cast<std::ptrdiff_t>(puts.size() * (i + 1) / (respins + 1));
    section["PreviousReelStops"].Add(stopsOf(step["stopsBefore"].Items()[i]));
    section["RespinResults"]["PreviousWildOverlays"].Add(
        Json{{"MathPosition", Overlays(Within(firstReel, reels, {puts.begin(), last}))}});
  }
  section["WildOverlays"]["MathPosition"] = Overlays(Within(firstReel, reels, puts));
  return section;
}

void Seat::ShowSectionWins(const Json& step, const Machine::Window& window, Result& result) {
  const std::vector<std::string> sections = machine.Sections();
  const int reels = static_cast<int>(window.size() / sections.size());
  const Json& names = machine["features"][step["part"].Text()]["sections"];
  Json& winnings = kept["lastSpin"]["SpinResult"]["Winnings"];
  const auto winningsOf = [&](int section) -> Json& {
    return winnings[names[sections[section]] ? names[sections[section]].Text() : sections[section]];
  };
  std::vector<std::int64_t> won(sections.size());
  for (size_t i = 0; i < sections.size(); ++i) winningsOf(static_cast<int>(i)) = Json::Object();
  for (Win win : machine.WinsIn(window, bet)) {
    const int section = win.places[0][0] / reels;
    for (auto& place : win.places) place[0] -= section * reels;
    const std::int64_t times = win.times * std::max<std::int64_t>(1, step["times"].Long());
    AddWin(winningsOf(section), win, times);
    won[section] += win.amount * times;
  }
  // What is laid on the reels and leads somewhere is a win, too.
  for (const Json& lay : step["feature"] ? step["lays"].Items() : Json::List()) {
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
  const auto backed = std::find(sections.begin(), sections.end(), step["backs"].Text());
  const std::int64_t own = backed == sections.end() ? all : won[static_cast<size_t>(backed - sections.begin())];
  result.win += own < *std::max_element(won.begin(), won.end()) ? own : all;
}

}  // namespace Practice
