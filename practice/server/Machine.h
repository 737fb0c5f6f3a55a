#pragma once

#include "Json.h"
#include "engine/math/Random.h"

namespace Practice {

struct Bet {
  int stop = 0;
  std::int64_t perLine = 0;
  std::int64_t total = 0;
};

// Symbols that pay together, or that trigger something.
struct Win {
  enum Type { Scatter = 1, Line = 2, Trigger = 3, Ways = 5 };
  Type type;
  int line = 0;
  std::string name;  // the symbol's, or that of what it triggers
  std::int64_t amount = 0;
  std::vector<std::vector<int>> places = {};  // [reel, row]
};

// A slot machine: what stands on its reels, what that pays, and the outcomes that it deals. All of it comes from a
// table, which is read when somebody sits down; data/machines/README.md says how to write one.
class Machine {
 public:
  explicit Machine(std::filesystem::path file) : file(std::move(file)) {}

  const Json& operator[](std::string_view word) const { return Table()[word]; }
  // What the game wants to know when it opens.
  const Json& Info() const { return Table()["machineInfo"]; }
  // And what its rules tell the player: what symbols pay, or where they lead.
  Json Paytable() const;

  Bet BetAt(int stop) const;
  // The highest that a player of this level may choose.
  int HighestBetStop(int level) const;
  const Json& Outcome(const std::string& name) const;
  const Json& DrawOutcome(Engine::Random& random, int betStop) const;
  // With smaller bets no jackpot is won.
  int LowestJackpotBet() const { return Table()["jackpotsFromBet"].Int(); }

  // The scene in which a part of the game is played: the base game, free games, a bonus.
  std::string SceneOf(const std::string& part) const;
  // What the reels show there when they stop so: the symbols of each reel from the top.
  using Window = std::vector<std::vector<std::string>>;
  // With what the spin has put into the strips: for each reel a list of { "Symbol", "Index", "Amount" }.
  Window WindowAt(const std::string& scene, const std::vector<int>& stops, const Json& stacks = {}) const;
  std::vector<Win> WinsIn(const Window& window, const Bet& bet) const;
  // Any place where the reels can stop there without a win.
  std::vector<int> DrawLosingStops(const std::string& scene, Engine::Random& random) const;

 private:
  const Json& Table() const;
  const Json& ReelsIn(const std::string& scene) const;
  static Json ReadTable(const std::filesystem::path& file);
  Win WinOn(int line, const Window& window, const Bet& bet) const;
  Win WinOf(const std::string& symbol, const Window& window, const Bet& bet) const;
  std::int64_t PayFor(const Json& pays, size_t alike) const;
  size_t Fewest() const { return static_cast<size_t>(Table()["fewestAlike"].Int()); }
  bool IsWild(const std::string& symbol) const { return symbol == Table()["wild"].Text(); }

  std::filesystem::path file;
  mutable Json table;
};

}  // namespace Practice
