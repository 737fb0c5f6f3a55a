#pragma once

#include "MusicController.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Plays one piece over and over from the moment when the game stands. As a step it ends the music.
class BasicMusicController : public MusicController, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  // Both stand in the list of clips as well.
  Ref<AudioClip> musicLoop;
  Ref<AudioClip> musicTerminator;  // what it ends with

 protected:
  void OnEnabled() override;
  virtual void AfterGameLoaded();

 private:
  Routine WaitForMusicTerminate();

  DelayCallback delayFinishedEvent;
  RoutineHandle waitForTerminator;
};

}  // namespace Games::Shared
