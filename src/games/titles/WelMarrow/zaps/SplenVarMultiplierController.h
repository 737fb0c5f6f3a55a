/*
 * Declares the step that counts a zapped spin's multiplier and a condition that listens to the
 * count. The step keeps the latest parameters from the forwarder and raises MultiplierChanged as
 * it goes; the condition compares each number with its own threshold.
 */
#pragma once

#include <deque>

#include "SplenVarData.h"
#include "games/core/media/HeldClips.h"
#include "games/core/reels/ReelController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

using namespace Shared;

// Counts from 2 to what the zapped spin pays: 2, 3, 4.
class SplenVarMultiplierController : public Step {
 public:
  void Describe(Fields& fields) override;

  Event<int> MultiplierChanged;

  Ref<SplenVarDataForwarder> svDataForwarder;
  DelayObject multiplierAnimationDelay;  // for each number
  DelayObject splenVarIntroCleanupDelay;
  std::vector<Ref<Label>> multiplierValues;
  Ref<ReelController> reelController;
  std::vector<Ref<AudioClip>> multiplierIncrementSounds;  // one after another
  std::vector<Ref<AudioClip>> giggleSounds;               // one of them

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

  // Only stores them: a running count picks up the new target at its next number, and a finished
  // one stays finished.
  virtual void SplenVarParametersReceived(const ISplenVarParameters& parameters) { currentSvParameters = parameters; }
  virtual void OnAnimationFinished(IDelayElement&);
  virtual void PlayIncrementSound();
  virtual void PlayGiggleSound();
  virtual void AfterGameLoaded();

 private:
  static constexpr int STARTING_MULTIPLIER = 2;

  void OnIntroCleanupFinished(IDelayElement&);
  void ShowMultiplier();
  void AllReelsStopped();
  void Play(const Ref<AudioClip>& clip);

  ISplenVarParameters currentSvParameters;
  int currentMultiplier = 0;
  // Filled from multiplierIncrementSounds at each start and emptied from the front, so the list
  // itself stays whole for the next spin.
  std::deque<Ref<AudioClip>> incrementSoundsQueue;
  HeldClips heldClips;
};

// Passes when it has counted that far.
class MaxMultiplierCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(splenVarMultiplierController, maxMultiplierValue)); }

  Ref<SplenVarMultiplierController> splenVarMultiplierController;
  int maxMultiplierValue = 0;

 protected:
  void OnCreated() override;

 private:
  // With a threshold of 4 it fails at 2 and 3 and passes at 4, then keeps passing until the next
  // start sends 2.
  void MultiplierChanged(int multiplier) { SetPasses(multiplier >= maxMultiplierValue); }
};

}  // namespace Games::WelMarrow
