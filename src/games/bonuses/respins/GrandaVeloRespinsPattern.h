#pragma once

#include "HoldAndRespinData.h"
#include "games/core/anticipation/patterns/AnticipationPatternBase.h"

namespace Games::Shared {

// Enough orbs for their bonus. What counts is the worth that the server has put on them, as they lie over symbols that
// have names of their own. While their jackpot cannot be won, nothing is worth the wait.
class GrandaVeloRespinsPattern : public AnticipationPatternBase {
 public:
  void Describe(Fields& fields) override;

  int maxPotentialHitsPerReel = 1;  // that may still come on a reel
  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<HoldAndRespinSymbolValuesForwarder> holdAndRespinSymbolValuesForwarder;
  Ref<ConditionalBase> jackpotAvailabilityCondition;
  Ref<HoldAndRespinBaseGameObjectContainer> baseGameObjectContainer;

 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class GrandaVeloRespinsPatternLogic : public AnticipationPatternLogicBase {
 public:
  explicit GrandaVeloRespinsPatternLogic(const GrandaVeloRespinsPattern& pattern)
      : AnticipationPatternLogicBase(pattern), respinsPattern(pattern) {}

 protected:
  void UpdateAnticipationData() override;
  virtual int ColumnOf(int reel) const { return reel; }
  virtual std::vector<int> RowsOn(int reel) const;
  virtual bool HasOrb(int reel, int row) const;

  const GrandaVeloRespinsPattern& respinsPattern;
};

// The same for a window in which every cell is a reel of its own. Its columns may be of different heights.
class IndividualReelsGVRPattern : public GrandaVeloRespinsPattern {
 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class IndividualReelsGVRPatternLogic : public GrandaVeloRespinsPatternLogic {
 public:
  using GrandaVeloRespinsPatternLogic::GrandaVeloRespinsPatternLogic;

  // -1 behind the last cell.
  int GetColumnPosition(int cell) const { return PlaceOf(cell).reel; }
  int GetRowPosition(int cell) const { return PlaceOf(cell).row; }

 protected:
  int ColumnOf(int cell) const override { return GetColumnPosition(cell); }
  std::vector<int> RowsOn(int cell) const override { return {0}; }
  bool HasOrb(int cell, int row) const override;

 private:
  SymbolLocation PlaceOf(int cell) const;
};

}  // namespace Games::Shared
