#pragma once

#include "Machine.h"

namespace Practice {

class Seat;

// A turn of a machine: the step of its table that is played, and what becomes of it until the game hears of it. The
// mechanisms take part in it.
class Turn {
 public:
  // "answer" is what the player has said to the last one.
  Turn(const Machine& machine, Seat& seat, const Bet& bet, Json& keptBySeat, Engine::Random& random,
       std::string answer);
  Turn(const Turn&) = delete;
  void Play();

  const Machine& machine;
  const Bet bet;
  Engine::Random& random;
  const std::string answer;

  const Json& step = playing;  // as the table has it, and what has been decided since
  std::string part;            // of the game, in which it is played: "Base", "FreeGames"
  std::int64_t win = 0;
  double missed = 0;  // so many whole bets are the reels off what the table wants
  Json jackpotHits;   // by their names, as the player hears of them

  // Decides something that belongs to the step: turn.Set("stops", {3, 1, 4})
  void Set(std::string_view word, Json value) { playing[word] = std::move(value); }

  // The steps that come next, at no cost.
  Json::List& Steps() const { return seatKeeps["steps"].Items(); }
  int StepsLeftIn(const std::string& part) const;
  // This step brings some, in the feature that it triggers or in its own. They come before all others.
  void Bring(Json::List steps);
  // The "spinResult" that the game hears.
  Json& Reply() const { return seatKeeps["lastSpin"]; }
  // What is kept until the next bet is taken, of the whole game or of a part of it.
  Json& Kept() const { return seatKeeps["sinceBet"]; }
  Json& KeptIn(const std::string& part) const { return seatKeeps["parts"][part]; }
  // What the player finds again at any bet.
  Json& KeptForGood() const { return seatKeeps["forGood"]; }
  // What the player finds again whenever he chooses this bet, and what the game hears of it when it opens.
  Json& KeptForBet() const { return seatKeeps["forBets"][std::to_string(bet.stop)]; }
  Json& SavedState() const { return seatKeeps["savedStates"][std::to_string(bet.stop)]; }
  // What the game finds again when it opens in the middle of a feature, as if it had saved that itself.
  Json& SavedByGame() const { return seatKeeps["PowerHitData"]; }

  // Puts numbers in the place of the texts of a table that ask for them: "=4*bet".
  Json Reckon(const Json& piece) const;
  // Gives the player what the jackpot holds.
  std::int64_t Hit(const std::string& jackpot);
  // The jackpots are those of another bet until the next one is taken.
  void PlayForJackpotsOf(int betStop) { Kept()["jackpotStop"] = betStop; }
  static Json& AddWin(Json& winnings, const Win& win, std::int64_t times);
  // What is put or laid on the reels, [[reel, row, symbol]], as games hear of it: reel by reel and row by row.
  static Json ByPlace(const Json& puts);

  static constexpr char base[] = "Base";

 private:
  void Take();
  bool IsSettled() const;
  void BeginReply();
  void ShowReels();
  void PayFor(const Win& win);
  std::string PartAround() const;
  void CountWin(const std::string& around);
  void ShowFeatures(const std::string& around);
  void ShowWonSoFar();
  void ShowJackpots();
  Json Numbers(const std::string& part) const;
  Json Place(const std::string& part) const;

  Json playing;
  Seat& seat;
  Json& seatKeeps;
};

}  // namespace Practice
