#pragma once

#include "Machine.h"

namespace Practice {

class Turn;

// A player's place at a machine: the bet, the steps that are still to be played, the jackpots, and what the game has
// left here to be found again. It keeps all that in the player's account.
class Seat {
 public:
  // "now" is the server's time: jackpots grow. "shared" are those that the player finds at other machines, too.
  Seat(const Machine& machine, Json& kept, std::int64_t now, Json* shared = nullptr);

  // A feature goes on: its spins cost nothing, and its outcomes are settled.
  bool IsInFeature() const { return !kept["steps"].Items().empty(); }
  void ChooseBet(int betStop);
  // The outcome that the next spin with this bet brings, whatever chance says. Mostly there is none.
  const Json& Due(int betStop) const;
  // Takes a bet, which the next spins play for.
  void Begin(const Json& outcome, int betStop);

  struct Result {
    std::int64_t win = 0;
    Json jackpotHits = {};  // by who triggers them and by their names, as the player hears of them
    double missed = 0;      // so many whole bets are the reels off what the table wants
    bool isDull = false;    // nothing has happened: no win of the bet, no bonus, and no reel was awaited
  };
  // Plays the next step. Some go on as the player answers.
  Result Spin(Engine::Random& random, const std::string& answer = "");
  // All that the last bet has brought so far.
  std::int64_t WonSinceBet() const { return std::as_const(kept)["inAll"].Long(); }
  // What the last spin showed, as the game hears it.
  const Json& LastSpin() const { return kept["lastSpin"]; }

  // Tells a game that opens how things stand.
  Json Describe() const;
  // What the game saves in the middle of a feature. It comes along with spins, too.
  void Save(const Json& params);
  void CompletePresentation();

  // What the tables can reckon with at any time.
  Json Numbers() const;

  // How much each jackpot holds at every bet stop.
  Json Jackpots() const;
  // For those of which the player plays: mostly that of his bet.
  int JackpotStop() const;
  // The jackpots as the player hears of them, by who triggers them: "GameTriggered", or "CasinoTriggered" when machines
  // share them.
  Json DescribeJackpots() const;
  const char* TriggerOf(const std::string& jackpot) const {
    return IsShared(jackpot) ? "CasinoTriggered" : "GameTriggered";
  }
  // Somebody has won one with that bet. Tells of it as the player hears it.
  Json EmptyJackpot(const std::string& name, int betStop);
  // The others play, too: what grows doesn't grow for ever.
  void LetOthersWin();

 private:
  Json FirstPicture() const;
  bool IsDull(const Turn& turn) const;
  void CountDullSpins(const Turn& turn, bool isDull);
  // A bonus that is settled with the spin that leads to it.
  void Settle(Engine::Random& random, Result& result);
  void ComeHome();
  std::int64_t GrownSince(const std::string& jackpot, int betStop) const;
  const char* TypeOf(const std::string& jackpot) const;
  bool IsShared(const std::string& jackpot) const { return machine["jackpots"][jackpot]["isShared"].Bool(); }
  // Where it is kept: what it would hold without having grown.
  Json& KeptFor(const std::string& jackpot) const;

  const Machine& machine;
  Json& kept;
  Json* shared;
  std::int64_t now;
  Bet bet;
};

}  // namespace Practice
