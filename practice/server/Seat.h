#pragma once

#include "Machine.h"

namespace Practice {

// A player's place at a machine: the bet, the steps that are still to be played, the jackpots, and what the game has
// left here to be found again. It keeps all that in the player's account.
class Seat {
 public:
  // "now" is the server's time: jackpots grow.
  Seat(const Machine& machine, Json& kept, std::int64_t now);

  // A feature goes on: its spins cost nothing, and its outcomes are settled.
  bool IsInFeature() const { return !kept["steps"].Items().empty(); }
  void ChooseBet(int betStop);
  // Takes a bet, which the next spins play for.
  void Begin(const Json& outcome, int betStop);

  struct Result {
    std::int64_t win = 0;
    std::string jackpot;  // empty unless one was hit
    std::int64_t jackpotAmount = 0;
    Json jackpotHit = {};  // as the player hears of it
  };
  // Plays the next step. Some go on as the player answers.
  Result Spin(Engine::Random& random, const std::string& answer = "");
  // What the last spin showed, as the game hears it.
  const Json& LastSpin() const { return kept["lastSpin"]; }

  // Tells a game that opens how things stand.
  Json Describe() const;
  // What the game saves in the middle of a feature. It comes along with spins, too.
  void Save(const Json& params);
  void CompletePresentation();

  // How much each jackpot holds at every bet stop.
  Json Jackpots() const;
  // The jackpots as the player hears of them.
  Json DescribeJackpots() const;
  // Somebody has won one with that bet. Tells of it as the player hears it.
  Json EmptyJackpot(const std::string& name, int betStop);
  // While the player was away the others have played on: what grows doesn't grow for ever.
  void LetOthersWin();

 private:
  Json TakeStep(const std::string& answer);
  void Deal(const Json& step, Engine::Random& random);
  static Json Overlays(const Json& puts);
  static Json& AddWin(Json& winnings, const Win& win, std::int64_t times);
  void ShowReels(const Json& step, Result& result);
  // The same for reels that stand in several sections, each of which is told of by its name.
  void ShowSections(const Json& step, const Machine::Window& window, Result& result);
  Json DescribeSection(int firstReel, int reels, const Json& step, const Machine::Window& window) const;
  void ShowSectionWins(const Json& step, const Machine::Window& window, Result& result);
  void HitJackpot(const std::string& name, Result& result);
  void ShowFeatures(const Json& step, std::int64_t win);
  void ShowJackpots(Result& result);
  const Json& Stays(const std::string& part) const;
  int SpinsThatStay(const std::string& symbol) const;
  std::int64_t TimesForStaying(const std::string& part, const std::string& symbol) const;
  void CountStays(const Json& step);
  int StepsLeftIn(const std::string& part) const;
  Json Numbers(const std::string& part) const;
  std::int64_t GrownSince(const std::string& jackpot, int betStop) const;
  const char* TypeOf(const std::string& jackpot) const;
  Json Place(const std::string& part) const;

  const Machine& machine;
  Json& kept;
  std::int64_t now;
  Bet bet;
};

}  // namespace Practice
