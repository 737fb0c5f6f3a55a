#pragma once

#include "games/bonuses/respins/HeldCells.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/reels/SymbolNames.h"
#include "games/core/flow/powerhit/PowerHitLocationFeatureNameDataForwarder.h"

namespace Games::Shared {

// Locations have names like "FreeGames.HoldAndRespin".
inline bool IsPartOf(const std::string& location, std::string_view part) {
  return location.find(part) != std::string::npos;
}

namespace DynamicExtension {

// What the server says of orbs that stay over the reels of another scene, in no scene of their own.
class HoldAndRespinDataForwarder : public HeldCellsForwarder, public virtual IAllDataForwardedListener {
 public:
  void ForwardData(const INetworkData& node) override;
  void AllDataForwarded(const std::string& command) override;

  int TurnsLeft() const override { return remainingSpins; }
  bool IsLocked(int position) const override { return std::ranges::count(lockedReels, position) > 0; }
  const std::vector<int>& LockedReels() const { return lockedReels; }
  const std::vector<int>& UnlockedReels() const { return unlockedReels; }
  // Before the last reply: those that have turned for it, and those that have not.
  const std::vector<int>& PreviousLockedReels() const { return previousLockedReels; }
  const std::vector<int>& PreviousUnlockedReels() const { return previousUnlockedReels; }
  const SymbolNames& AllPossibleReelStrips() const { return allPossibleReelStrips; }
  const SymbolNames& ActiveReelStrips() const { return activeReelStrips; }
  int ProgressiveEligibility() const { return progressiveEligibility; }
  int RemainingSpins() const { return remainingSpins; }
  int NumSymbolData() const { return static_cast<int>(cells.size()); }

  std::vector<int> GetReelStops() const;  // of the cells that have turned
  std::vector<int> GetColdStops() const;  // of those that will
  std::vector<std::int64_t> GetSymbolValues() const;
  // -1 where nothing was said of the cell.
  int GetReelStop(int position) const { return Of(position).ReelStop; }
  int GetFinalReelStop(int position) const { return Of(position).FinalReelStop; }
  int GetReelIndex(int position) const { return Of(position).ReelIndex; }
  int GetNextSpinReelIndex(int position) const { return Of(position).NextSpinReelIndex; }
  int GetFinalReelIndex(int position) const { return Of(position).FinalReelIndex; }
  int GetProgressiveLevel(int position) const { return Of(position).ProgressiveAward; }
  int GetReelIndexAtPosition(int position) const { return CellAt(position) ? GetReelIndex(position) : 0; }

  // After each reply with such orbs, and whether the game was opened with it.
  Event<bool> DataReceivedEvent;

 private:
  IHoldAndRespinSymbolInfo Of(int position) const;
  void ReadStrips(const INetworkData& strips);
  void ReadParameters(const INetworkData& parameters);
  void ChooseStrips();

  std::vector<int> lockedReels, unlockedReels;
  std::vector<int> previousLockedReels, previousUnlockedReels;
  int progressiveEligibility = 0;
  int remainingSpins = 0;
  SymbolNames activeReelStrips, allPossibleReelStrips;
  bool dataReceived = false;
};

}  // namespace DynamicExtension

// A game that was left while orbs stayed opens there, over the scene that they belong to.
class HoldAndRespinFeatureNameDataForwarder : public PowerHitLocationFeatureNameDataForwarder {
 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

// The dice may lead there, too.
class FLPHoldAndRespinFeatureNameDataForwarder : public HoldAndRespinFeatureNameDataForwarder {
 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

struct ISymbolCreditAmountData {
  int ReelIndex = 0;
  int ReelStop = 0;
  std::int64_t SymbolAmount = 0;
  int ProgressiveLevel = -1;

  // As symbols take it: coins, or -2 for the second jackpot.
  std::int64_t DisplayValue() const { return ProgressiveLevel >= 1 ? -ProgressiveLevel : SymbolAmount; }
};

// What symbols with an amount are worth at their places on the strips. For those that only pass by, it makes up what
// they might be.
class SymbolCreditAmountDataForwarder : public Component, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& node) override;

  const std::vector<ISymbolCreditAmountData>& SymbolValues() const { return symbolValues; }
  const ISymbolCreditAmountData* ValueAt(int reelIndex, int reelStop) const;
  // Another one each time.
  std::int64_t DefaultDisplayAmount() const;

 private:
  std::vector<ISymbolCreditAmountData> symbolValues;
};

}  // namespace Games::Shared
