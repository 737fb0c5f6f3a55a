#pragma once

#include "DashTooltips.h"
#include "base/INetworkData.h"

namespace Vorq::Cabinet {

using Integration::INetworkData;

// One of the bets that the open machine takes.
struct BetStop {
  std::int64_t AmountPerLine = 0;
  int UnlockLevel = 0;  // of the player
  int ServerIndex = 0;  // the server may count other stops than the dash shows
  std::int64_t TotalWager = 0;
  bool IsHighLimit = false;
};

// The bets of the open machine as the game server lists them: how many of them the player has unlocked, what each costs
// and from which on the features of the casino take part. No wager is ever made up here.
class BetStops {
 public:
  // What the server says
  void SetStops(const INetworkData& betStops);
  void SetMachine(const std::string& machineId, const INetworkData& data);
  void CloseMachine();
  // True when that is somebody else.
  bool SetPlayer(const INetworkData& player);
  // The highest unlocked stop, and for each machine the lowest stop that takes part in its progressive jackpot.
  void SetMaxBetStop(const INetworkData& data);
  void SetBingoChances(const INetworkData& data);
  void SetUnlockLevels(const INetworkData& data);

  bool AreUnlocked() const { return unlockedCount > 0; }
  int Last() const { return unlockedCount - 1; }
  // How high the stop is among all that the machine has, from 0 to 1.
  float HeightOf(int index) const {
    return stops.size() > 1 ? static_cast<float>(Clamp(index)) / static_cast<float>(stops.size() - 1) : 0;
  }
  // What free games were won with holds for them, also when it is locked by now.
  int Clamp(int index, bool isWon = false) const {
    return std::clamp(index, 0, std::max(0, isWon ? int(stops.size()) - 1 : Last()));
  }
  // Nothing is bet where there is no such stop.
  const BetStop& At(int index) const;
  // The unlocked stop that the server calls so.
  std::optional<int> IndexOf(int serverIndex) const;

  bool ProgressiveActive() const { return qualifyingIndex.has_value(); }
  bool IsProgressive(int index) const { return qualifyingIndex && index >= *qualifyingIndex; }
  // What a spin costs at that stop. To take part in the progressive jackpot may cost a little more.
  std::int64_t WagerAt(int index) const;
  std::int64_t MinimumProgressiveBet() const { return qualifyingIndex ? WagerAt(*qualifyingIndex) : 0; }
  // Where the bet stands when a machine opens.
  int DefaultIndex(bool freePlay) const;
  std::optional<NextBetUnlockTooltip::NextBet> NextBetUnlock() const;

  // What changes for the player when the bet moves.
  DashNotification::Qualification Compare(int oldIndex, int newIndex);
  // Whether the player has reached the level from which on progressive jackpots are offered in this machine.
  bool ProgressiveUnlocked() const { return playerLevel >= progressiveUnlockLevel; }

  int defaultStop = 0;

 private:
  void UpdateUnlocked();
  void UpdateQualifyingIndex();

  std::vector<BetStop> stops;
  int maxBetStopIndex = 0, unlockedCount = 0;
  std::string accountId;
  int playerLevel = 0;
  std::optional<NextBetUnlockTooltip::NextBet> announcedNextBet;

  std::string machineId;
  bool machineHasProgressive = false;
  std::map<std::string, int> progressiveQualifyingBets;  // by machine
  std::optional<int> qualifyingIndex;                    // of the open machine
  float progressivePremium = 1;
  int progressiveUnlockLevel = 0;

  int bingoQualifyingIndex = 0, bingoUnlockLevel = -1, cardCollectUnlockLevel = -1;  // -1 while nothing is known
  std::optional<bool> lastCardChance;
};

}  // namespace Vorq::Cabinet
