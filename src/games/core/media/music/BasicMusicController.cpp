#include "BasicMusicController.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<BasicMusicController> registeredBasicMusicController;

void BasicMusicController::Describe(Fields& fields) {
  MusicController::Describe(fields);
  fields(NAMED(musicLoop, musicTerminator));
}

void BasicMusicController::OnEnabled() {
  GameLoadUtility::RunAfterGameLoaded({this, &BasicMusicController::AfterGameLoaded});
}

void BasicMusicController::AfterGameLoaded() {
  if (!Running()) return;
  PlayMusic(musicLoop, true);
  MusicController::OnEnabled();
}

void BasicMusicController::PerformDelayAction(const DelayCallback& delayFinished) {
  delayFinishedEvent.Add(delayFinished);
  if (!Owner().ActiveInScene()) return InterruptReset(true);
  TerminateMusic(musicTerminator);
  waitForTerminator = StartRoutine(WaitForMusicTerminate());
}

Routine BasicMusicController::WaitForMusicTerminate() {
  if (musicTerminator) co_await Seconds(musicTerminator->Length());
  InterruptReset(true);
}

void BasicMusicController::InterruptReset(bool callDelayFinished) {
  waitForTerminator.Stop();
  FadeOut();
  FlowUtility::ProcessDelayFinishedEvent(*this, delayFinishedEvent, callDelayFinished);
}

}  // namespace Games::Shared
