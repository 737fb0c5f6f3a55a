#pragma once

#include "games/core/anticipation/IAnticipationPattern.h"

namespace Games::Shared {

class AnticipationPatternLogicBase;

// What all near wins have in common: symbols that count, and how many of them it takes.
class AnticipationPatternBase : public Component, public virtual IAnticipationPattern {
 public:
  void Describe(Fields& fields) override;

  // A reel that has not landed yet has nothing that counts.
  const IAnticipationPatternLogic& operator[](int reelIndex) override { return LogicOf(reelIndex); }
  void UpdateSymbolWindow(const SymbolNames& newSymbolWindow) override;
  void UpdateStoppedReels(const StoppedReels& newStoppedReels, int newlyStoppedReel) override;

  int minHitsForWin = 0;
  std::vector<std::string> winningSymbols;
  std::vector<int> inelligibleReels;

 protected:
  virtual std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const = 0;

 private:
  IAnticipationPatternLogic& LogicOf(int reelIndex);

  SymbolNames symbolWindow;
  std::vector<std::unique_ptr<AnticipationPatternLogicBase>> logicItems;  // one for each reel, as far as asked for
};

// Counts once, when its reel lands, and remembers the result. A subclass says what counts:
//
//   for each reel that has landed:  contributingSymbols[reel] = WinningRows(reel); hitsOccurred += …
//   for each one that still spins:  potentialSymbols[reel] = AllRows(reel); possible += …
//   CheckReach(possible);
class AnticipationPatternLogicBase : public virtual IAnticipationPatternLogic {
 public:
  enum class SpinCheckType { ReelMustBeSpinning, ReelMustBeStopped };

  explicit AnticipationPatternLogicBase(const AnticipationPatternBase& pattern) : pattern(pattern) {}

  int HitsAwayFromWin() const override { return std::max(0, pattern.minHitsForWin - HitsOccurred()); }
  int HitsOccurred() const override { return hitsOccurred; }
  int ReelHitsOccurred() const override;
  void UpdateSymbolWindow(const SymbolNames& newSymbolWindow) override { symbolWindow = newSymbolWindow; }
  void UpdateStoppedReels(const StoppedReels& newStoppedReels) override;
  bool IsContributing(int reelToCheck) const override { return !ContributingSymbols(reelToCheck).empty(); }
  bool CanContribute(int reelToCheck) const override { return !PotentialSymbols(reelToCheck).empty(); }
  std::vector<int> ContributingSymbols(int reelToCheck) const override;
  std::vector<int> PotentialSymbols(int reelToCheck) const override;

 protected:
  virtual void UpdateAnticipationData() = 0;

  int ReelCount() const { return static_cast<int>(stoppedReels->size()); }
  bool SpinCheckPassed(int reelIndexToCheck, SpinCheckType spinCheckType) const;
  bool HasStopped(int reel) const { return SpinCheckPassed(reel, SpinCheckType::ReelMustBeStopped); }
  bool IsEligible(int reel) const;
  bool IsWinning(int reel, int row) const;
  // From the top. Where every cell is a reel of its own, they are numbered column by column.
  std::vector<std::string> SymbolsOn(int reel) const;
  std::vector<int> AllRows(int reel) const;
  std::vector<int> WinningRows(int reel) const;
  // Forgets everything when the win cannot be had any more.
  void CheckReach(int possibleHits);
  virtual void ResetData();

  const AnticipationPatternBase& pattern;
  SymbolNames symbolWindow;
  StoppedReels stoppedReels;
  // The rows of each reel.
  std::vector<std::vector<int>> contributingSymbols;
  std::vector<std::vector<int>> potentialSymbols;
  int hitsOccurred = 0;
};

}  // namespace Games::Shared
