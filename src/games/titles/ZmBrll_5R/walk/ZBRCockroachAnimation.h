#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/wins/WinCycleSteps.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// One move of the cockroach: it hops, looks around, dances. Its sound may begin later, and go on for longer.
class ZBRCockroachAnimation final : public Component {
 public:
  void Describe(Fields& fields) override;

  float AnimationTime() const { return animationClip ? animationClip->length : 0; }
  // For how long it is still heard after it has moved.
  float WaitTime() const;

  void Play();
  void Stop();
  // Stands as before the move. Whoever has moved it puts it where that has led.
  void SnapClip();

  Ref<ClipPlayer> animationParent;
  Ref<Clip> animationClip;
  Ref<AudioHolder> audioHolder;
  Ref<Clip> resetAnimation;
  float audioDelay = 0;  // in seconds

 protected:
  void OnCreated() override;

 private:
  Routine PlayAudio();
};

// Shows what one cell wins. The symbols needn't have danced to the end before the cockroach goes on.
class ZBRXandorCycleWinsStep final : public CycleWinsStep {
 protected:
  bool WinPresentationComplete() const override;
};

}  // namespace Games::ZmBrll_5R
