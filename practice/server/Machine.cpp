#include "Machine.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

namespace Practice {

const Json& Machine::Table() const {
  if (!table) table = ReadTable(file);
  return table;
}

// A table says only what it does not share with the one that it extends; all extend data/machines.json.
Json Machine::ReadTable(const std::filesystem::path& file) {
  const std::filesystem::path folder = file.parent_path();
  const Json own = Json::Read(file);
  const std::string& base = own["extends"].Text();
  Json table = base.empty() ? Json::Read(folder.parent_path() / "machines.json") : ReadTable(folder / (base + ".json"));
  table.Lay(own);
  return table;
}

Json Machine::Paytable() const {
  Json paytable = {{"FewestAlike", Fewest()}, {"Wild", Table()["wild"]}, {"LinePays", Table()["linePays"]}};
  for (const auto& [symbol, pays] : Table()["scatterPays"].Members()) {
    if (pays.IsList() || pays.Long() > 0) paytable["ScatterPays"][symbol] = pays;
  }
  for (const Json& outcome : Table()["outcomes"].Items()) {
    if (!outcome["stops"].IsList() || !(outcome["feature"] || outcome["jackpot"])) continue;
    for (const Win& win : WinsIn(WindowAt(SceneOf("Base"), outcome["stops"].ListOf<int>()), BetAt(0))) {
      if (win.type != Win::Trigger) continue;
      paytable["Triggers"][win.name] = outcome["feature"] ? outcome["feature"].Text() : "Jackpot";
    }
  }
  return paytable;
}

Bet Machine::BetAt(int stop) const {
  const Json& entry = Info()["BetStops"][stop];
  return {stop, entry["perLine"].Long(), entry["totalWager"].Long()};
}

int Machine::HighestBetStop(int level) const {
  int highest = -1;
  for (const Json& stop : Info()["BetStops"].Items()) highest += stop["level"].Int() <= level;
  return highest;
}

const Json& Machine::Outcome(const std::string& name) const {
  std::string names;
  for (const Json& outcome : Table()["outcomes"].Items()) {
    if (outcome["name"].Text() == name) return outcome;
    if (names.find(outcome["name"].Text()) == std::string::npos) names += ", " + outcome["name"].Text();
  }
  throw std::runtime_error(
      fmt::format("{} has no outcome \"{}\", only{}", file.stem().string(), name, names.substr(1)));
}

const Json& Machine::DrawOutcome(Engine::Random& random, int betStop) const {
  const bool mayWinJackpots = betStop >= LowestJackpotBet();
  const auto weightOf = [&](const Json& outcome) {
    return outcome["jackpot"] && !mayWinJackpots ? 0 : outcome["weight"].Int();
  };
  const Json::List& outcomes = Table()["outcomes"].Items();
  int all = 0;
  for (const Json& outcome : outcomes) all += weightOf(outcome);
  int left = random.Range(0, all);
  size_t drawn = 0;
  while (left >= weightOf(outcomes[drawn])) left -= weightOf(outcomes[drawn++]);
  return outcomes[drawn];
}

std::string Machine::SceneOf(const std::string& part) const {
  const std::string& scene = Table()["features"][part]["scene"].Text();
  return scene.empty() ? part : scene;
}

const Json& Machine::ReelsIn(const std::string& scene) const {
  return Info()[scene]["Reels"] ? Info()[scene]["Reels"] : Info()["Reels"];
}

Machine::Window Machine::WindowAt(const std::string& scene, const std::vector<int>& stops, const Json& stacks) const {
  const Json& reels = ReelsIn(scene);
  const size_t rows = reels["Rows"].Int();
  const size_t shown = reels["SingleCells"] ? 1 : rows;  // of each strip
  Window window(stops.size() * shown / rows);
  for (size_t reel = 0; reel < stops.size(); ++reel) {
    auto strip = reels["Strips"][std::to_string(reel)].Items();
    for (const Json& stack : stacks[std::to_string(reel)].Items()) {
      strip.insert(strip.begin() + stack["Index"].Int(), static_cast<size_t>(stack["Amount"].Int()), stack["Symbol"]);
    }
    for (size_t row = 0; row < shown; ++row) {
      window[reel * shown / rows].push_back(strip.at((stops[reel] + row) % strip.size()).Text());
    }
  }
  return window;
}

std::vector<int> Machine::DrawLosingStops(const std::string& scene, Engine::Random& random) const {
  const Json& strips = ReelsIn(scene)["Strips"];
  std::vector<int> stops(strips.Members().size());
  for (int attempt = 0; attempt < 10'000; ++attempt) {
    for (size_t reel = 0; reel < stops.size(); ++reel) {
      stops[reel] = random.Range(0, static_cast<int>(strips[std::to_string(reel)].Items().size()));
    }
    if (WinsIn(WindowAt(scene, stops), BetAt(0)).empty()) return stops;
  }
  throw std::runtime_error(file.stem().string() + " wins wherever its reels stop");
}

// A list pays for the fewest that count, for one more, and so on; a number for any of them.
std::int64_t Machine::PayFor(const Json& pays, size_t alike) const {
  if (alike < Fewest()) return 0;
  if (!pays.IsList()) return pays.Long();
  return pays.Items().at(std::min(alike - Fewest(), pays.Items().size() - 1)).Long();
}

Win Machine::WinOn(int line, const Window& window, const Bet& bet) const {
  const auto rows = Info()["Paylines"]["Patterns"][std::to_string(line)].ListOf<int>();
  Win win{Win::Line, line, Table()["wild"].Text()};
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    const std::string& symbol = window[reel][rows[reel]];
    if (IsWild(win.name)) win.name = symbol;
    if (symbol != win.name && !IsWild(symbol)) break;
    win.places.push_back({reel, rows[reel]});
  }
  win.amount = bet.perLine * PayFor(Table()["linePays"][win.name], win.places.size());
  return win;
}

// Every way from the left through neighbouring reels that shows the symbol pays.
Win Machine::WinOf(const std::string& symbol, const Window& window, const Bet& bet) const {
  Win win{Win::Ways, 0, symbol};
  std::int64_t ways = 1;
  size_t reel = 0;
  for (; reel < window.size(); ++reel) {
    const size_t before = win.places.size();
    for (size_t row = 0; row < window[reel].size(); ++row) {
      if (window[reel][row] != symbol && !IsWild(window[reel][row])) continue;
      win.places.push_back({static_cast<int>(reel), static_cast<int>(row)});
    }
    if (win.places.size() == before) break;
    ways *= static_cast<std::int64_t>(win.places.size() - before);
  }
  win.amount = bet.perLine * ways * PayFor(Table()["linePays"][symbol], reel);
  return win;
}

std::vector<Win> Machine::WinsIn(const Window& window, const Bet& bet) const {
  std::vector<Win> wins;
  const auto add = [&wins](Win win) {
    if (win.amount > 0) wins.push_back(std::move(win));
  };
  if (Info()["EvalType"].Text() == "Ways") {
    for (const auto& [symbol, pays] : Table()["linePays"].Members()) add(WinOf(symbol, window, bet));
  } else {
    const int lines = static_cast<int>(Info()["Paylines"]["Patterns"].Members().size());
    for (int line = 0; line < lines; ++line) add(WinOn(line, window, bet));
  }
  for (const auto& [symbol, pays] : Table()["scatterPays"].Members()) {
    Win win{Win::Scatter, 0, symbol};
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        if (window[reel][row] == symbol) win.places.push_back({reel, row});
      }
    }
    if (win.places.size() < Fewest()) continue;
    win.amount = PayFor(pays, win.places.size()) * bet.total;
    if (win.amount == 0) win.type = Win::Trigger;
    wins.push_back(std::move(win));
  }
  return wins;
}

}  // namespace Practice
