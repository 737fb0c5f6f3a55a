/*
 * Turns presses into taps and long presses, and dresses the spin button to match. Pressing down
 * starts LongPressCounter, whose running time decides what click, release and sliding off mean;
 * the press is committed once initiateThreshold is reached and raises LongPressEvent at
 * pressThreshold. SpinButton listens to that event to raise HeldEvent, and adds the skins, the
 * sign for auto-play and the idle animation. The flag longPressed outlives the press:
 * SetButtonSkin also sets it, and with longPressToLock it keeps further presses from being
 * counted.
 */
#include "SpinButton.h"

namespace Vorq::Cabinet {

static const Registered<LongPressImageButton> registeredLongPressImageButton;
static const Registered<SpinButtonIdleNudge> registeredSpinButtonIdleNudge;
static const Registered<SpinButton> registeredSpinButton;

void LongPressImageButton::Describe(Fields& fields) {
  DashButton::Describe(fields);
  fields("AudioLongPress", audioLongPress.clip);
  fields("AudioLongPressThreshold", audioLongPressThreshold);
  fields("LongPressToLock", longPressToLock);
  fields("SuppressClickEvent", suppressClickEvent);
  fields("InitiateThreshold", initiateThreshold);
  fields("PressThreshold", pressThreshold);
}

void LongPressImageButton::Enable() {
  DashButton::Enable();
  audioLongPress.Load();
}

void LongPressImageButton::Disable() {
  DashButton::Disable();
  audioLongPress.Unload();
}

void LongPressImageButton::OnDisabled() {
  DashButton::OnDisabled();
  counter.Stop();
}

void LongPressImageButton::OnInputEnter() {
  DashButton::OnInputEnter();
  hasLeft = false;
}

void LongPressImageButton::OnInputDown() {
  DashButton::OnInputDown();
  hasLeft = false;
  if (longPressToLock && longPressed) {
    // A locked button starts no count, so the time of the last long press would remain and this
    // press would not pass as a tap. A count still under way keeps its time.
    if (!counter) currentPressDuration = 0;
    return;
  }
  counter.Stop();
  counter = StartRoutine(LongPressCounter());
}

// With thresholds of 0.3 and 2 s, letting go at 0.1 s is a tap. Letting go at 0.5 s changes
// nothing: the count runs on and the event comes at 2 s.
Routine LongPressImageButton::LongPressCounter() {
  currentPressDuration = 0;
  longPressed = hasClicked = false;
  if (pressThreshold <= 0) co_return;
  bool soundPlayed = false;
  while (currentPressDuration < pressThreshold) {
    co_await NextFrame();
    currentPressDuration += Clock::FrameTime();
    if (!soundPlayed && hoveredState && !HasCustomSkin() && currentPressDuration >= audioLongPressThreshold) {
      audioLongPress.Play();
      soundPlayed = true;
    }
    // Set before the long press is complete, so that a release from here on doesn't cut off the
    // sound.
    if (enabledState && currentPressDuration >= initiateThreshold) longPressed = true;
  }
  if (enabledState) LongPressEvent(*this);
  // OnInputUp held the release back while the press was committed. If the player has let go
  // meanwhile, it is passed on now, after the event.
  if (hasClicked) DashButton::OnInputUp();
}

void LongPressImageButton::OnInputClick() {
  if (IsCommitted()) {
    hasClicked = true;
    return;
  }
  counter.Stop();
  // A button without long presses needs its own test: its time stays 0, which is not below an
  // initiateThreshold of 0. After a completed long press the time is past the threshold, so
  // letting go is no click.
  const bool isTap = currentPressDuration < initiateThreshold || pressThreshold <= 0;
  if (isTap && !suppressClickEvent) DashButton::OnInputClick();
}

void LongPressImageButton::OnInputUp() {
  if (IsCommitted()) return;
  DashButton::OnInputUp();
  if (!longPressed) audioLongPress.Stop();
}

// The press is forgotten, so that the next one begins anew. Only a finger that is still down can slide off.
void LongPressImageButton::OnInputExit() {
  DashButton::OnInputExit();
  hasLeft = true;
  // Without a count there is no press to forget, and the lock of auto-play must survive. After
  // hasClicked the finger is already up, so the committed press goes on to its end.
  if (!counter || hasClicked) return;
  counter.Stop();
  longPressed = false;
}

void SpinButtonIdleNudge::Describe(Fields& fields) {
  fields("AudioIdle1", audioIdle1.clip);
  fields("AudioIdle2", audioIdle2.clip);
  fields("AudioIdle3", audioIdle3.clip);
  fields("PlayIdle1", &SpinButtonIdleNudge::PlayIdle1);
  fields("PlayIdle2", &SpinButtonIdleNudge::PlayIdle2);
  fields("PlayIdle3", &SpinButtonIdleNudge::PlayIdle3);
}

void SpinButtonIdleNudge::OnEnabled() {
  for (auto* sound : {&audioIdle1, &audioIdle2, &audioIdle3}) sound->Load();
}

void SpinButtonIdleNudge::OnDisabled() {
  for (auto* sound : {&audioIdle1, &audioIdle2, &audioIdle3}) sound->Unload();
}

// The event is raised even when EnableIdle has silenced the sounds.
void SpinButtonIdleNudge::PlayIdle1() {
  Play(audioIdle1);
  AnimationStartedEvent();
}

void SpinButton::Describe(Fields& fields) {
  LongPressImageButton::Describe(fields);
  fields("StopSkin", stopSkin);
  fields("AutoSpinSkin", autoSpinSkin);
  fields("AutoSpinAnimator", autoSpinAnimator);
  fields("IdleAnimator", idleAnimator);
  fields("IdleNudge", idleNudge);
}

void SpinButton::OnCreated() {
  LongPressImageButton::OnCreated();
  LongPressEvent.Add(this, &SpinButton::LongPressHandler);
}

// It doesn't hear of a finger any more that is still on it.
void SpinButton::OnDisabled() {
  LongPressImageButton::OnDisabled();
  HideAutoSpin();
}

void SpinButton::Enable() {
  LongPressImageButton::Enable();
  if (idleNudge) idleNudge->EnableIdle(true);
}

void SpinButton::Disable() {
  LongPressImageButton::Disable();
  if (idleNudge) idleNudge->EnableIdle(false);
}

void SpinButton::SetButtonSkin(SpinButtonSkin skin) {
  // A custom skin stays as it is, and longPressed and the idle animation are left alone too.
  if (HasCustomSkin()) return HideAutoSpin();
  ShowSkin(skin == SpinButtonSkin::Spin ? defaultSkin : skin == SpinButtonSkin::Stop ? stopSkin : autoSpinSkin);
  // The auto-play skin sets the lock and the spin skin releases it. The stop skin keeps what was
  // there, so stopping the reels doesn't end the lock.
  if (skin != SpinButtonSkin::Stop) longPressed = skin == SpinButtonSkin::AutoSpin;
  // ApplySkin stops the idle animation, so it is started only after the skin has been set. A
  // disabled button holds still.
  PlayIdleNudge(skin == SpinButtonSkin::Spin && enabledState ? 1 : 0);
}

// At speed 0 it holds its first pose.
void SpinButton::PlayIdleNudge(float speed) {
  if (!idleAnimator) return;
  idleAnimator->speed = speed;
  idleAnimator->Play("IdleNudge");
  idleAnimator->Evaluate();
}

// A finger that slides off the button starts nothing any more.
void SpinButton::OnInputExit() {
  LongPressImageButton::OnInputExit();
  HideAutoSpin();
}

void SpinButton::OnInputDown() {
  const bool isLocked = longPressToLock && longPressed;
  // A press that can't lead to auto-play gets no sign: on a locked or disabled button, or under a
  // custom skin.
  if (!isLocked && enabledState && !HasCustomSkin()) ShowAutoSpin(true);
  LongPressImageButton::OnInputDown();
}

void SpinButton::OnInputUp() {
  LongPressImageButton::OnInputUp();
  // The sign goes as soon as the finger does, even if the press is committed and the rest of the
  // release is put off.
  HideAutoSpin();
}

void SpinButton::ApplySkin(const std::optional<ButtonSkin>& skin) {
  // Puts the animation back to its first pose, so that the new skin doesn't appear in the middle
  // of a movement.
  StopIdleAnimation();
  LongPressImageButton::ApplySkin(skin);
}

void SpinButton::ShowAutoSpin(bool show) {
  if (autoSpinAnimator) autoSpinAnimator->SetActive(show);
}

}  // namespace Vorq::Cabinet
