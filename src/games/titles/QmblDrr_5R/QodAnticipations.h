#pragma once

#include "WildOverlayData.h"
#include "games/core/anticipation/IAnticipationPattern.h"
#include "games/core/anticipation/IAnticipationPresentation.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/data/reels/ReelStripsDataForwarder.h"
#include "games/core/effects/SymbolAttachmentEffectController.h"
#include "games/core/steps/TimedStep.h"
#include "games/core/wins/symbols/ISymbolAnimationPlayer.h"

namespace Games::QmblDrr_5R {

// The first scatter lies still. With the second one both begin to move, and each further one joins them.
class QodScatterAnticipation final : public Component, public virtual IAnticipationPresentation {
 public:
  void Describe(Fields& fields) override { fields(NAMED(scatterSymbol, pattern, reels, anticipationSequence)); }

  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;

  std::string scatterSymbol;
  Ref<IAnticipationPattern> pattern;
  Ref<ReelContainer> reels;
  Ref<ISymbolAnimationPlayer> anticipationSequence;

 private:
  std::vector<Ref<Symbol>> ScattersOn(int reel) const;
  void Animate(int reel);
};

// Something glitters behind a symbol that passes. Where a multiplier is about to land it is the symbol that brings it;
// on the other reels it is any, so that nobody knows.
class QodSpinByMultiplierController final : public SymbolAttachmentEffectController {
 public:
  QodSpinByMultiplierController() { endTime = EndTime::OnReelBounced; }

  void Describe(Fields& fields) override;

  Ref<QODOverlayDataForwarder> overlayForwarder;
  Ref<ReelStopsDataForwarder> reelStopsForwarder;
  Ref<ReelStripsDataForwarder> reelStripsForwarder;
  std::vector<int> anticipationOdds;  // so many symbols of the reel pass before, at most

 protected:
  void OnCreated() override;
  bool EffectShouldOccur(const SymbolSpawnEventArgs& args) const override;
  Ref<SceneObject> AddEffectObject(const SymbolSpawnEventArgs& args) override;

 private:
  void BeginSpin();
  int OverlayPosition(size_t reel) const;

  std::vector<int> symbolsBeforeTrail;
  std::vector<bool> anticipatedReels;  // have had theirs in this spin
};

// One such trail. As a step it fades away.
class QodSpinByParticleTrail final : public TimedStep {
 public:
  void Describe(Fields& fields) override { fields(NAMED(deathTime, particles)); }

  float deathTime = 2;  // in seconds
  Ref<ParticleSystem> particles;

 protected:
  void OnCreated() override;
  Routine DelayForTime() override;
};

}  // namespace Games::QmblDrr_5R
