#pragma once

#include "games/bonuses/respins/BaseGameOrbSteps.h"
#include "games/bonuses/suns/StackMaker.h"
#include "games/bonuses/suns/SunFeatureStep.h"

// Gems decide here what suns decide elsewhere, on reels where orbs lie on the symbols.
namespace Games::YvnDorra_5R {

using namespace Shared;

// Orbs make room for the arrows beneath them.
class YvanDorraDelayedGemFeaturePresentation : public QTADelayedArrowFeaturePresentation {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;
  void OnSlamDetected() override;
  // Those on arrows that multiply.
  void ShrinkAllArrowPositions();

  Ref<ISlamInputDetector> touchInputDetector;  // whose tap ends the look at the gems
  bool isGVRGame = true;                       // there are orbs

 protected:
  void StartSunFeaturePresentation() override;
  Ref<ISlamInputDetector> HudDetector() const override { return touchInputDetector; }

 private:
  // Of each arrow; empty where none can lie.
  std::vector<Ref<HoldAndRespinOverlaySymbol>> OrbsOnArrows() const;
};

// Puts stacks together when the orbs have been counted. Arrows are only arrows then.
class YvanDorraPostGVRStackMaker : public QTAPostSpinStackMaker {
 protected:
  void Enable(QTAStackSymbol& symbol, const QTAStack& stack, int reel) const override;
};

// Only orbs over wins shrink, and those on arrows that multiply.
class YvanShrinkGVROrbsForWinCycle : public DelayedShrinkOverlayOrbsForWinCycle {
 public:
  void Describe(Fields& fields) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<YvanDorraDelayedGemFeaturePresentation> ShrinkArrowOrbs;

 protected:
  float MoveOrbs() override;

 private:
  float Shrink(const SymbolLocation& place) const;
  void ShrinkArrows(const std::vector<SymbolLocation>& winning) const;
};

}  // namespace Games::YvnDorra_5R
