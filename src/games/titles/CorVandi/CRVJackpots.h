#pragma once

#include "CRVMovingWildOverlays.h"
#include "games/bonuses/kingstacks/KingStackReel.h"
#include "games/bonuses/matchthree/ChipData.h"
#include "games/bonuses/overlays/OverlayPool.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/core/anticipation/presentations/AnticipateNextReelDelay.h"
#include "games/core/data/conditions/ReplyConditions.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/wins/symbols/SymbolAnimationSteps.h"

// What lies on symbols: the golden carrot that wins a jackpot, always at the foot of the middle reel, and the chips of
// the match-three jackpots. Now and then a carrot only passes.
namespace Games::CorVandi {

class CRVJackpotOverlayForwarder : public OverlayDataForwarderBase {
 public:
  void Describe(Fields& fields) override;

  ConditionObject showFakeJackpotCondition;

 protected:
  Counted<IOverlayDataParameters> ExtractData(const INetworkData& winnings) override;
  void CalculateOverlayPositions() override {}  // their places are known
};

class CRVJackpotReel : public KingStackReel {
 public:
  void Describe(Fields& fields) override;

  void PrepareSpin() override;
  void SetReelStop(int stopIndex) override;

  Ref<OverlayPool> overlayPool;
  ConditionObject showFakeJackpotCondition;

 protected:
  void StartReelSplice() override;
  using KingStackReel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) override;

 private:
  bool ShowsFake() const { return showFakeJackpotCondition && showFakeJackpotCondition.Passes(); }

  int fakeOverlayStripIndex = -1;  // -1 when none is due
};

// The middle reel is worth the wait when a carrot comes, whatever else has landed.
class CRVJackpotAntipicateNextReelDelay : public AnticipateNextReelDelay {
 public:
  void Describe(Fields& fields) override;

  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;

  ConditionObject anticipateJackpotCondition;
};

// Makes the symbol beneath the carrot move, in another way if it is wild.
class CRVAnimateJackpotOverlaySymbol : public DelayedAnimateSymbols {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<SymbolWindowForwarder> symbolWindowForwarder;
  Ref<SymbolAnimationHolder> wildSymbolAnimationHolder;

 protected:
  void AnimateReel(const IReel& reel) override;

 private:
  void AnimateSymbol(Symbol& symbol, const Ref<SymbolAnimationHolder>& holder);
  using DelayedAnimateSymbols::AnimateSymbol;
  Ref<SymbolAnimationHolder> GetSymbolAnimationHolder(int row) const;
};

// Chips keep off the carrot. They are placed when the donkeys know where they go: on a reel that is wild all over, a
// chip may share its cell.
class CRVMatch3OverlayDataForwarder : public Match3OverlayDataForwarder, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;

  Ref<ProgressiveWonCondition> progressiveWonCondition;
  Ref<CRVMovingWildOverlays> movingWildController;

 protected:
  bool AllDataRecevied() const override { return Match3OverlayDataForwarder::AllDataRecevied() && allDataForwarded; }
  void ResetDataRecevied() override;
  void CalculateOverlayPositions() override;
  bool SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest, int symbolRowToTest,
                       const Cells& locationsInUse) const override;

 private:
  std::optional<WildNames> wildArrayData;
  bool allDataForwarded = false;
};

}  // namespace Games::CorVandi
