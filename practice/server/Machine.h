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
// table in data/machines/, which is read when somebody sits down. A new game needs nothing but a table of its own.
class Machine {
 public:
  Machine(std::filesystem::path file, INetworkData jackpots) : file(std::move(file)), jackpots(std::move(jackpots)) {}

  // What the game wants to know when it opens.
  INetworkData Info() const { return Table()["machineInfo"]; }
  // By name, each with what it "holds" at every bet stop and where it "starts" after a hit. Empty when it has none.
  const INetworkData& Jackpots() const { return jackpots; }

  Bet BetAt(int stop) const;
  std::vector<INetworkData> Outcomes() const { return Table()["outcomes"].ChildData(); }
  INetworkData Outcome(const std::string& name) const;
  INetworkData DrawOutcome(Engine::Random& random) const;

  // What the reels show when they stop there: the symbols of each reel from the top.
  using Window = std::vector<std::vector<std::string>>;
  Window WindowAt(const std::vector<int>& stops) const;
  std::vector<Win> WinsIn(const Window& window, const Bet& bet) const;

 private:
  const INetworkData& Table() const;
  Win WinOn(int line, const Window& window, const Bet& bet) const;

  std::filesystem::path file;
  INetworkData jackpots;
  mutable INetworkData table;
};

}  // namespace Practice
