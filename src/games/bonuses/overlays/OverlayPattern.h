#pragma once

#include "OverlayDataForwarder.h"
#include "games/core/anticipation/patterns/AnticipationPatternBase.h"

namespace Games::Shared {

// Enough overlays, anywhere or on reels beside each other. The winning symbols are the names of the overlays that
// count; without any, all do.
class OverlayPattern : public AnticipationPatternBase {
 public:
  void Describe(Fields& fields) override;

  // Those of the spin whose reels turn.
  const Counted<IOverlayDataParameters>& OverlayData() const { return overlayData; }

  int maxPotentialHitsPerReel = 1;  // that a reel counts for, whether it has landed or not
  int minAdjacentReelsForWin = -1;  // 2 or more: the overlays must lie on so many reels in a row
  Ref<IDataReceived<Counted<IOverlayDataParameters>>> overlayDataForwarder;

 protected:
  void OnCreated() override;
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;

 private:
  void OverlayDataForwarder_DataReceived(const Counted<IOverlayDataParameters>& newData) { overlayData = newData; }

  Counted<IOverlayDataParameters> overlayData;
};

class OverlayPatternLogic : public AnticipationPatternLogicBase {
 public:
  explicit OverlayPatternLogic(const OverlayPattern& pattern)
      : AnticipationPatternLogicBase(pattern), overlayPattern(pattern) {}

 protected:
  void UpdateAnticipationData() override;
  // The rows of the overlays that count, also on a reel that still turns.
  virtual std::vector<int> MatchingSymbolsOnReel(int reel) const;
  virtual std::vector<int> PotentialSymbolsOnReel(int reel) const { return AllRows(reel); }
  virtual bool CanHaveOverlays(int reel) const { return IsEligible(reel); }

  const OverlayPattern& overlayPattern;

 private:
  bool NeedsNeighbours() const { return overlayPattern.minAdjacentReelsForWin > 1; }
  bool IsWithinReach(int reel) const;
};

// The same for a window in which every cell is a reel of its own. They are numbered column by column, and whole columns
// are left out.
class IndividualReelsOverlayPattern : public OverlayPattern {
 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class IndividualReelsOverlayPatternLogic : public OverlayPatternLogic {
 public:
  using OverlayPatternLogic::OverlayPatternLogic;

 protected:
  std::vector<int> MatchingSymbolsOnReel(int reel) const override;
  std::vector<int> PotentialSymbolsOnReel(int) const override { return {0}; }
  bool CanHaveOverlays(int reel) const override { return IsEligible(GetColumnPosition(reel)); }

 private:
  int GetColumnPosition(int reel) const;
};

}  // namespace Games::Shared
