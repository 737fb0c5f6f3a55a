/*
 * Steps that let time pass before a sequence goes on, and a component that calls back after a
 * delay. A PauseStep begins one of two routines, both of which take their duration from Length(),
 * so a subclass has to have that number ready before Perform runs. The other timed steps bring
 * their own DelayForTime, and two steps do without a timer.
 */
#include "WaitSteps.h"

#include "foundation/audio/AudioManager.h"
#include "games/core/GameLoadUtility.h"
#include "platform/device/Device.h"

namespace Games::Shared {

static const Registered<DelayedTime> registeredDelayedTime;
static const Registered<DelayedRandomTime> registeredDelayedRandomTime;
static const Registered<DelayedWaitForItems> registeredDelayedWaitForItems;
static const Registered<DelayedAnimationTimeOffset> registeredDelayedAnimationTimeOffset;
static const Registered<DelayedAutoPlayPause> registeredDelayedAutoPlayPause;
static const Registered<DelayedWaitForEndOfFrame> registeredDelayedWaitForEndOfFrame;
static const Registered<DelayedEnsureGameControl> registeredDelayedEnsureGameControl;
static const Registered<DelayedVibrate> registeredDelayedVibrate;
static const Registered<DelayProxy> registeredDelayProxy;

Routine PauseStep::DelayForTime() { co_await Seconds(Length()); }

Routine PauseStep::GameControlledTimer() {
  for (float elapsed = 0; elapsed < Length();) {
    co_await NextFrame();
    // Frames without control add nothing: a pause of 2 s that loses control for 3 s ends after
    // about 5.
    if (GameLoadUtility::GameHasControl()) elapsed += Clock::FrameTime();
  }
}

void DelayedTime::Describe(Fields& fields) {
  PauseStep::Describe(fields);
  fields(NAMED(delayTime));
}

bool DelayedTime::ChangeDelayTime(float newDelayTime, bool restartActiveDelay) {
  delayTime = newDelayTime;
  if (!IsDelaying()) return true;
  if (!restartActiveDelay) return false;
  StopRoutines();
  Begin(DelayForTime());
  return true;
}

bool DelayedTime::RestartWaitTime() {
  // Asked first, since ChangeDelayTime returns true for an idle step as well as for a restarted
  // one.
  const bool wasDelaying = IsDelaying();
  ChangeDelayTime(delayTime, true);
  return wasDelaying;
}

void DelayedRandomTime::Describe(Fields& fields) {
  DelayedTime::Describe(fields);
  fields(NAMED(timeMin, timeMax));
}

void DelayedRandomTime::Perform() {
  // Drawn before the base call, which reads the length; a pause that is under way keeps its draw.
  if (!IsDelaying()) ChangeDelayTime(Random::Shared().Range(timeMin, timeMax), false);
  DelayedTime::Perform();
}

float DelayedWaitForItems::DurationItems::GetTime() const {
  return time + (animationTime ? animationTime->length : 0) + (audioTime ? audioTime->Length() : 0);
}

void DelayedWaitForItems::Describe(Fields& fields) {
  PauseStep::Describe(fields);
  fields(NAMED(addItems, subtractItems));
}

void DelayedWaitForItems::OnCreated() {
  for (const auto& item : addItems) DelayTime += item.GetTime();
  for (const auto& item : subtractItems) DelayTime -= item.GetTime();
}

Routine DelayedAnimationTimeOffset::DelayForTime() {
  // Kept from the first run on. A clip of 2 s with offset -0.5 gives 1.5; with offset -3 it gives
  // 0, not -1.
  if (!waitTime) waitTime = std::max((animation ? animation->length : 0) + offset, 0.0f);
  co_await Seconds(*waitTime);
}

Routine DelayedAutoPlayPause::DelayForTime() { co_await Seconds(0.4); }

Routine DelayedWaitForEndOfFrame::DelayForTime() { co_await EndOfFrame(); }

// When the step has been interrupted meanwhile, nobody is left to be told.
void DelayedEnsureGameControl::Perform() {
  GameLoadUtility::RunAfterGameReceivesControl({this, [this] { Finish(); }});
}

void DelayedVibrate::Perform() {
  if (Foundation::AudioManager::GetMasterVolume() > 0) Platform::Device::Vibrate();
  Finish();
}

// Takes the callback by value: the routine outlives the call that started it, and a reference
// could dangle by then.
Routine DelayProxy::CallLater(float delay, Event<> callback) {
  co_await Seconds(delay);
  callback();
}

}  // namespace Games::Shared
