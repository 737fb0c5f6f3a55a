#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <vector>

#include "base/INetworkData.h"
#include "engine/math/Random.h"

namespace Practice {

using Integration::INetworkData;

struct Bet {
  int stop = 0;
  std::int64_t perLine = 0;
  std::int64_t total = 0;
};

// Symbols that pay together, or that trigger something.
struct Win {
  enum Type { Scatter = 1, Line = 2, Trigger = 3 };
  Type type;
  int line = 0;
  std::string name;  // the symbol's, or that of what it triggers
  std::int64_t amount = 0;
  std::string jackpot;                   // that pays the amount
  std::vector<std::vector<int>> places;  // [reel, row]
};

// A slot machine: what stands on its reels, what that pays, and the outcomes that it deals. All of it comes from a
// table in data/machines/, where a new game needs nothing but a table of its own.
class Machine {
 public:
  explicit Machine(const std::filesystem::path& table);

  // What the game wants to know when it opens.
  INetworkData Info() const { return table["machineInfo"]; }
  // The jackpots by name, each with what it "holds" at every bet stop and where it "starts" after a hit.
  INetworkData Jackpots() const { return table["jackpots"]; }

  Bet BetAt(int stop) const;
  INetworkData Outcome(const std::string& name) const;
  INetworkData Outcome(int position) const { return table["outcomes"][position]; }
  INetworkData DrawOutcome(Engine::Random& random) const;

  // What the reels show when they stop there: the symbols of each reel from the top.
  using Window = std::vector<std::vector<std::string>>;
  Window WindowAt(const std::vector<int>& stops) const;
  std::vector<Win> WinsIn(const Window& window, const Bet& bet) const;

 private:
  Win WinOn(int line, const Window& window, const Bet& bet) const;

  INetworkData table;
};

}  // namespace Practice
