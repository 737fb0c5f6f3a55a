#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::MrkTlss_5R {

using namespace Shared;

// A touched symbol answers, and every third time it has had enough. Touches while it speaks don't count.
class MurkoTulisseSymbolTouchSoundDelay : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(touchSound, sequentialTouchSound, sequentialTouchCount, stopSoundsOnCleanup));
  }
  void Cleanup() override;

  Ref<AudioHolder> touchSound, sequentialTouchSound;
  int sequentialTouchCount = 3;
  bool stopSoundsOnCleanup = false;

 protected:
  void Perform() override;
  virtual bool SoundPlaying() const { return touchSound->isPlaying || sequentialTouchSound->isPlaying; }

 private:
  int touchCount = 0;
};

}  // namespace Games::MrkTlss_5R
