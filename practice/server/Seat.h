#pragma once

#include <map>
#include <optional>

#include "Machine.h"
#include "Message.h"

namespace Practice {

// A player's place at a machine: the bet, the feature that is being played, the jackpots, and what the game has left
// here to be found again.
class Seat {
 public:
  explicit Seat(const Machine& machine);

  const Machine& At() const { return machine; }
  // A feature goes on: its spins cost nothing, and its outcomes are settled.
  bool IsInFeature() const { return spins > 0 && spins <= FeatureSpins(); }
  // Takes a bet, which the next spins play for.
  void Begin(const INetworkData& chosenOutcome, const Bet& newBet);

  struct Result {
    std::int64_t win = 0;
    std::string jackpot;  // empty unless one was hit
    std::int64_t jackpotAmount = 0;
  };
  Result Spin();
  // What the last spin showed, as the game hears it.
  const Message& LastSpin() const { return *lastSpin; }

  // Tells a game that opens how things stand.
  void Describe(Message& data) const;
  // What the game saves in the middle of a feature. It comes along with spins, too.
  void Save(const INetworkData& params);
  void CompletePresentation();

  // How much each jackpot holds at every bet stop.
  const std::map<std::string, std::vector<std::int64_t>>& Jackpots() const { return jackpots; }

 private:
  int FeatureSpins() const { return outcome["then"] ? outcome["then"].ChildCount() : 0; }
  std::int64_t CoinsFor(double bets) const;
  void ShowReels(const INetworkData& shown, Result& result);
  void Trigger(Win& win) const;
  static Message Describe(const Win& win);
  void ShowFeature(const INetworkData& shown);

  const Machine& machine;
  Bet bet;
  INetworkData outcome;
  int spins = 0;  // of the outcome, its first one included
  std::int64_t featureWin = 0;
  std::optional<Message> lastSpin;
  bool isPresentationComplete = true;
  INetworkData powerHitData, persistentData;
  std::map<std::string, std::vector<std::int64_t>> jackpots;
};

}  // namespace Practice
