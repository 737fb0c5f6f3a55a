#include "Machine.h"

#include <algorithm>
#include <stdexcept>

#include "Message.h"

namespace Practice {

static constexpr int fewestAlike = 3;

const INetworkData& Machine::Table() const {
  if (!table) table = ReadTable(file);
  return table;
}

Bet Machine::BetAt(int stop) const {
  const INetworkData entry = Info()["BetStops"][stop];
  return {stop, entry["perLine"].GetLongData(), entry["totalWager"].GetLongData()};
}

INetworkData Machine::Outcome(const std::string& name) const {
  for (const INetworkData& outcome : Outcomes()) {
    if (outcome["name"].GetStringData() == name) return outcome;
  }
  throw std::runtime_error("the machine has no outcome called " + name);
}

INetworkData Machine::DrawOutcome(Engine::Random& random) const {
  std::vector<INetworkData> bag;
  for (const INetworkData& outcome : Outcomes()) {
    bag.insert(bag.end(), static_cast<size_t>(outcome["weight"].GetIntData()), outcome);
  }
  return bag.at(static_cast<size_t>(random.Range(0, static_cast<int>(bag.size()))));
}

Machine::Window Machine::WindowAt(const std::vector<int>& stops) const {
  Window window(stops.size());
  const int rows = Info()["Reels"]["Rows"].GetIntData();
  for (size_t reel = 0; reel < stops.size(); ++reel) {
    const auto strip = Info()["Reels"]["Strips"][std::to_string(reel)].GetStringArrayData();
    for (int row = 0; row < rows; ++row) window[reel].push_back(strip[(stops[reel] + row) % strip.size()]);
  }
  return window;
}

Win Machine::WinOn(int line, const Window& window, const Bet& bet) const {
  const std::string wild = Table()["wild"].GetStringData();
  const auto rows = Info()["Paylines"]["Patterns"][std::to_string(line)].GetIntArrayData();
  Win win{Win::Line, line, wild, 0, "", {}};
  for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
    const std::string& symbol = window[reel][rows[reel]];
    if (win.name == wild) win.name = symbol;
    if (symbol != win.name && symbol != wild) break;
    win.places.push_back({reel, rows[reel]});
  }
  const int alike = static_cast<int>(win.places.size());
  const INetworkData pays = Table()["linePays"][win.name];
  if (pays && alike >= fewestAlike) win.amount = bet.perLine * pays[alike - fewestAlike].GetLongData();
  return win;
}

std::vector<Win> Machine::WinsIn(const Window& window, const Bet& bet) const {
  std::vector<Win> wins;
  for (int line = 0; line < Info()["Paylines"]["Patterns"].ChildCount(); ++line) {
    if (Win win = WinOn(line, window, bet); win.amount > 0) wins.push_back(std::move(win));
  }
  for (const INetworkData& scatter : Table()["scatterPays"].ChildData()) {
    const std::int64_t amount = scatter.GetLongData() * bet.total;
    Win win{amount > 0 ? Win::Scatter : Win::Trigger, 0, scatter.Name(), amount, "", {}};
    for (int reel = 0; reel < static_cast<int>(window.size()); ++reel) {
      for (int row = 0; row < static_cast<int>(window[reel].size()); ++row) {
        if (window[reel][row] == win.name) win.places.push_back({reel, row});
      }
    }
    if (win.places.size() >= fewestAlike) wins.push_back(std::move(win));
  }
  return wins;
}

}  // namespace Practice
