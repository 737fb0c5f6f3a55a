#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/DelayedAnimation.h"

// How the multiplier of the free games is heard and seen while it grows.
namespace Games::CynDrsl_5R {

using namespace Shared;

// Plays the next sound each time. Every fourth time something builds up a second later.
class CynDrasilIncrementalMultiplierAudio : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { currentSoundIndex = buildUpIndex = totalIndex = 0; }

  std::vector<Ref<AudioHolder>> MultAudioHolders;
  std::vector<Ref<AudioHolder>> BuildUpAudioHolders;
  bool WaitForAudio = false;  // else the step is over at once, and the sounds go on

 private:
  // Nobody who waits for a sound waits in vain.
  void StopSounds() const;
  static Ref<AudioHolder> Next(const std::vector<Ref<AudioHolder>>& sounds, size_t& index);
  void SoundOver(AudioHolder&) { Complete(); }
  void Complete();
  Routine BuildUp();

  DelayCallback DelayFinished;
  size_t currentSoundIndex = 0;
  size_t buildUpIndex = 0;
  int totalIndex = 0;
};

// Colours that change in a loop. They stand still where the step is cleaned up, but never in the middle of a change,
// and go on from there.
class CynDrasilMultiplierColorAnimation : public DelayedAnimation {
 protected:
  bool PlayBackwards() const override { return false; }
  float AnimationStartTime() const override { return timeStopped; }
  void StopAnimation() override;
  void PlayFirstFrame() override {}
  void PlayLastFrame() override {}

 private:
  float timeStopped = 0;
};

}  // namespace Games::CynDrsl_5R
