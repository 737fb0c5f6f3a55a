#pragma once

#include <map>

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
  enum Type { Scatter = 1, Line = 2, Trigger = 3, Overlay = 4, Ways = 5 };
  Type type;
  int line = 0;
  std::string name = {};  // the symbol's, or that of what it triggers
  std::int64_t amount = 0;
  std::vector<std::vector<int>> places = {};  // [reel, row]
  std::int64_t times = 1;                     // by the wilds in it
  int fall = 0;                               // where symbols fall: after how many times
};

// A slot machine: what stands on its reels, what that pays, and the outcomes that it deals. All of it comes from a
// table, which is read when somebody sits down; data/machines/README.md says how to write one.
class Machine {
 public:
  // The same machine stands among the high limits, where it takes higher bets, for higher jackpots.
  explicit Machine(std::filesystem::path file, bool isHighLimit = false)
      : file(std::move(file)), isHighLimit(isHighLimit) {}

  std::string Name() const { return file.stem().string(); }
  const Json& operator[](std::string_view word) const { return Table()[word]; }
  // What the game wants to know when it opens.
  const Json& Info() const { return Table()["machineInfo"]; }

  Bet BetAt(int stop) const;
  // The highest that a player of this level may choose.
  int HighestBetStop(int level) const;
  const Json& Outcome(const std::string& name) const;
  // How often it is drawn with that bet, beside the others.
  double WeightAt(const Json& outcome, int betStop) const;
  // With luck it is one that pays the bet, or that leads to a bonus, if the machine has any.
  enum class Luck { Any, Win, Bonus };
  const Json& DrawOutcome(Engine::Random& random, int betStop, Luck luck = Luck::Any) const;
  // With smaller bets none of its own jackpots is won, or none of those that it shares.
  int LowestJackpotBet() const { return Table()["jackpotsFromBet"].Int(); }
  int LowestSharedJackpotBet() const { return Table()["sharedJackpotsFromBet"].Int(); }

  // The scene in which a part of the game is played: the base game, free games, a bonus.
  std::string SceneOf(const std::string& part) const;
  // What the reels show there when they stop so: the symbols of each reel from the top.
  using Window = std::vector<std::vector<std::string>>;
  // With what the step puts into the strips and over them.
  Window WindowAt(const std::string& scene, const std::vector<int>& stops, const Json& step = {}) const;
  // Only with what it puts into them.
  Window StripsAt(const std::string& scene, const std::vector<int>& stops, const Json& step) const;
  std::vector<Win> WinsIn(const Window& window, const Bet& bet, const Json& step = {},
                          const std::vector<int>& stops = {}) const;
  const Json& ReelsIn(const std::string& scene) const;
  // What so many alike pay by a list of the table.
  std::int64_t PayFor(const Json& pays, size_t alike) const;
  // One more scatter would have won.
  // In free games only those count that can't come true: no step there asks for the last symbol.
  bool IsNearWin(const Window& window, bool isFree = false) const;

  // Several sets of reels that turn together, side by side. Each pays for itself. Their reels are counted through.
  std::vector<std::string> Sections() const { return Table()["sections"].ListOf<std::string>(); }
  // How many times a win pays with this wild in it; 0 for what is none.
  std::int64_t TimesOf(const std::string& symbol) const;
  // Decides what a step leaves to chance: where the reels stop, and what is put where. Some of what the step before has
  // put there stays. When the reels can't pay what the table wants they come as near as they can; tells how many whole
  // bets are missing, or too many.
  double Settle(const std::string& scene, Json& step, const Json& before, Engine::Random& random) const;
  // So many of each symbol, in different places: [[reel, row, symbol]].
  Json ChoosePlaces(const std::string& scene, const Json& puts, const Json& step, const Json& before,
                    Engine::Random& random, bool oneOnEachReel = false) const;
  // Whether the "scatters" that are counted, or the "window" that is shown, are what lies beneath the puts.
  bool CountsBeneath(const Json& step, const char* what) const;
  // How many rows such a column shows.
  int RowsOf(int column, const std::string& scene, const Json& step = {}) const;

 private:
  const Json& Table() const;
  bool IsBeyondBet(const Json& outcome, int betStop) const;
  double LossesAt(int betStop) const;
  void CompleteReels() const;
  void JoinSections() const;
  void RaiseBets() const;
  std::vector<Win> WinsInSections(const Window& window, const Bet& bet) const;
  std::vector<Win> WinsInSection(const Window& window, const Bet& bet) const;
  static Json ReadTable(const std::filesystem::path& file);
  Win WinOn(int line, const Window& window, const Bet& bet) const;
  Win WinOf(const std::string& symbol, const Window& window, const Bet& bet) const;
  struct Landing {
    std::vector<int> stops;
    double missed = 0;
  };
  Landing TurnReels(const std::string& scene, const Json& step, Engine::Random& random) const;
  double MissedBy(const Json& wish, const std::vector<int>& stops, const std::string& scene, const Json& step) const;
  size_t Fewest() const { return static_cast<size_t>(Table()["fewestAlike"].Int()); }
  bool IsWild(const std::string& symbol) const { return TimesOf(symbol) > 0; }

  std::filesystem::path file;
  bool isHighLimit;
  mutable Json table;
  // Of the table, as it is asked for again and again.
  mutable std::vector<std::vector<int>> lines;
  mutable std::map<std::string, std::vector<std::int64_t>> linePays;
  mutable std::map<std::string, std::int64_t> wilds;
  mutable Json joinedReels;                // of all sections
  mutable std::map<int, double> lossesAt;  // how often they come at each bet stop, beside what the table says
};

}  // namespace Practice
