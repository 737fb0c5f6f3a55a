#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::NkrLuneMFG_5R {

using namespace Shared;

// A drum turns up how many free games the scatters bring: 8, 10 or 15.
class NLMFGBonusInitiaionCycleController : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  ConditionObject conditional43;  // the screen is narrow
  Ref<ClipPlayer> drumAnimation, screenShake;
  std::vector<Ref<ParticleSystem>> drumParticles;
  Ref<Label> freeGamesValue;
  Ref<DelayedOneShotAudio> drumSound8, drumSound10, drumSound15;

 private:
  const char* DrumClip() const;
};

// "8" becomes "8x".
class NLMFGDelayedAppendMultiplierX : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(multiplierText)); }

  Ref<Label> multiplierText;

 protected:
  void Perform() override;
};

}  // namespace Games::NkrLuneMFG_5R
