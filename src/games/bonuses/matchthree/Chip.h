#pragma once

#include "games/bonuses/overlays/Overlay.h"
#include "games/core/conditions/ConditionObject.h"

namespace Games::Shared {

class Match3OverlayChip;

// Lets a game show some of its chips in another way. Each operation returns whether it has taken care of it; then it
// also answers whoever waits.
class IMatch3OverlayOverride {
 public:
  virtual ~IMatch3OverlayOverride() = default;
  virtual bool ShrinkChip(const DelayCallback& shrinkFinished, Match3OverlayChip& overlay) = 0;
  virtual bool GrowChip(const DelayCallback& growFinished, Match3OverlayChip& overlay) = 0;
  virtual bool LightOverlay(Match3OverlayChip& overlay, bool isShrunk) = 0;
  virtual bool DimOverlay(Match3OverlayChip& overlay, bool isShrunk) = 0;
  virtual void OnSpawn(Match3OverlayChip& overlay, SceneObject& symbol) = 0;
};

// Plays one step at a time. Whoever waits for one that gives way to the next is answered.
class OneStepAtATime : public Object {
 public:
  void Play(const DelayObject& next, const DelayCallback& done);
  // Jumps to how it looks afterwards.
  void Snap(const DelayObject& next);
  void End();

 private:
  void StepFinished(IDelayElement& step);

  DelayObject current;
  DelayCallback waiting;
};

// The chip of the match-three jackpots, which lies on a symbol. It shrinks where it would hide a win, and is dim while
// the bet is too low for it.
class Match3OverlayChip : public Overlay {
 public:
  void Describe(Fields& fields) override;

  void OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) override;
  void OnRemoval(bool instant) override;

  bool JackpotAvailable() const { return jackpotAvailability.Passes(); }
  void ShrinkChip(const DelayCallback& shrinkFinished);
  void GrowChip(const DelayCallback& growFinished);
  void FadeInChip(const DelayCallback& fadeFinished, bool snap) {
    Fade(fadeInDelay, fadeInSmallDelay, fadeFinished, snap);
  }
  void FadeOutChip(const DelayCallback& fadeFinished, bool snap) {
    Fade(fadeOutDelay, fadeOutSmallDelay, fadeFinished, snap);
  }
  void LayerChip();     // among the symbols
  void LayerChipWin();  // in front of them
  void LightChip();
  void DimChip();
  void ResetChip();
  void InterruptCurrentDelay() { steps->End(); }

  bool IsShrunk = false;

  ConditionObject jackpotAvailability;
  DelayObject shrinkDelay, shrinkDimDelay;
  DelayObject growDelay, growDimDelay;
  DelayObject litDelay, dimDelay;
  DelayObject reelLayerDelay;
  DelayObject fadeInDelay, fadeOutDelay;
  DelayObject fadeInSmallDelay, fadeOutSmallDelay;  // of one that has shrunk

 protected:
  void OnDisabled() override;

  const Owned<OneStepAtATime> steps = Make<OneStepAtATime>();

 private:
  void AvailabilityHandler(bool isAvailable) { isAvailable ? LightChip() : DimChip(); }
  void Fade(const DelayObject& full, const DelayObject& small, const DelayCallback& done, bool snap);
  Ref<IMatch3OverlayOverride> Override() const { return Get<IMatch3OverlayOverride>(); }
};

// A chip on a symbol that multiplies its wins gives way to the number there. Which symbols those are says the game.
class Match3MultiplierOverride : public Component, public virtual IMatch3OverlayOverride {
 public:
  void Describe(Fields& fields) override;

  bool ShrinkChip(const DelayCallback& shrinkFinished, Match3OverlayChip& overlay) override;
  bool GrowChip(const DelayCallback& growFinished, Match3OverlayChip& overlay) override;
  bool LightOverlay(Match3OverlayChip& overlay, bool isShrunk) override;
  bool DimOverlay(Match3OverlayChip& overlay, bool isShrunk) override;
  void OnSpawn(Match3OverlayChip& overlay, SceneObject& symbol) override { isMultiplierSymbol = Multiplies(symbol); }

  DelayObject multiplierShrinkFlow, multiplierShrinkDimFlow;
  DelayObject multiplierGrowFlow, multiplierGrowDimFlow;

 protected:
  virtual bool Multiplies(const SceneObject& symbol) const = 0;

 private:
  bool Play(const DelayObject& flow, const DelayCallback& done);
  bool Snap(const DelayObject& flow);

  const Owned<OneStepAtATime> steps = Make<OneStepAtATime>();
  bool isMultiplierSymbol = false;
};

}  // namespace Games::Shared
