#pragma once

#include "games/core/media/music/CrossSceneMusic.h"
#include "games/core/media/sounds/DelayedOneShotAudio.h"

// The ghosts take their music along from the reels to the crater.
namespace Games::WelMarrow {

using namespace Shared;

// Begins it, as loud as it gets, and lets the flow go on.
class DelayedWMRAudio : public DelayedOneShotAudio {
 protected:
  void PlayAudio() override;
};

// Lets it become louder or softer. When it has become silent it ends.
class DelayedWMRAudioFade : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fadeLength, startVolume, endVolume, waitForAudio)); }
  void PerformDelayAction(const DelayCallback& delayFinished) override;

  float fadeLength = 0;   // in seconds
  float startVolume = 0;  // below 0 it begins where the music is
  float endVolume = 0;
  bool waitForAudio = false;  // else the flow goes on meanwhile

 protected:
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

 private:
  Routine Fade();

  bool isFading = false;
};

}  // namespace Games::WelMarrow
