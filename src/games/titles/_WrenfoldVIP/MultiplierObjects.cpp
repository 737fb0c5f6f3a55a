/*
 * Shows one guest for the current multiplier and lets him cheer at wins. The display only stores a
 * new multiplier; when it performs, it sends the old guest out, and his callback brings in the
 * next one, whose own callback ends the step. The animator drives this, since a guest reports back
 * when it enters certain states. The win step looks for the guest who is showing and sets his
 * cheering, which its clean-up ends.
 */
#include "MultiplierObjects.h"

namespace Games::_WrenfoldVIP {

static const Registered<MultiplierController> registeredMultiplierController{
    "Games._WrenfoldVIP.Control.Multipliers.Flow.MultiplierController"};
static const Registered<AnimatingMultiplierDisplay> registeredAnimatingMultiplierDisplay{
    "Games._WrenfoldVIP.Control.Multipliers.Flow.AnimatingMultiplierDisplay"};
static const Registered<WinningMultiplierDisplay> registeredWinningMultiplierDisplay{
    "Games._WrenfoldVIP.Control.Multipliers.Flow.WinningMultiplierDisplay"};
static const Registered<DelayedForceMultiplier> registeredDelayedForceMultiplier{
    "Games._WrenfoldVIP.Control.Multipliers.Flow.DelayedForceMultiplier"};

// A guest

void MultiplierController::Describe(Fields& fields) {
  fields(NAMED(multiplier, animator, effects, introAudio, introAudioDing, introDingDelay));
}

void MultiplierController::Show(bool show, bool playAudio, float scale) {
  Owner().localScale = glm::vec3(scale);
  allowIntroAudio = playAudio;
  if (effects) effects->SetActive(show);
  Owner().SetActive(show);
  SetWinning(false);
  animator->Set(FINISHED_TRIGGER, 0);
}

void MultiplierController::SetWinning(bool winning) {
  animator->Set(WINNING_BOOL, winning);
  animator->Set(START_WIN_TRIGGER, winning);
}

// The guest starts at scale 0 and gets his full size when the intro state is left or the loop
// state is entered. The callback waits for the loop state.
void MultiplierController::PlayIntro(const Event<>& callback) {
  introDelayFinished = callback;
  Show(true, true, 0);
  animator->Set(SLAM_INTRO_TRIGGER, 0);
}

void MultiplierController::PlayOutro(const Event<>& callback) {
  SetWinning(false);
  // A leftover slam trigger is cleared before the finish trigger is set. The callback then waits
  // until the animator enters the finished state.
  animator->Set(SLAM_INTRO_TRIGGER, 0);
  outroDelayFinished = callback;
  animator->Set(FINISHED_TRIGGER, 1);
}

void MultiplierController::InterruptReset(bool show) {
  // The callbacks go first, so that no state change caused by the lines below can report to
  // anybody. Stopping the routines also cancels a ding that is still waiting for its delay.
  introDelayFinished = outroDelayFinished = {};
  StopRoutines();
  Show(show, false, 1);
  if (show) animator->Set(SLAM_INTRO_TRIGGER, 1);
  introAudio.StopAll();
  introAudioDing.StopAll();
}

void MultiplierController::LoadAudio() {
  introAudio.Load();
  introAudioDing.Load();
}

void MultiplierController::UnloadAudio() {
  introAudio.Unload();
  introAudioDing.Unload();
}

void MultiplierController::OnStateEnter(Animator&, const Animator::StateInfo& state) {
  if (state.name == FINISHED_STATE) {
    // He is hidden before the callback runs, because the callback may show a guest again and that
    // must not be undone.
    Show(false, false, 1);
    std::exchange(outroDelayFinished, {})();
  } else if (state.name == LOOP_STATE) {
    Owner().localScale = glm::vec3(1);
    // The callback is taken out before it is called, so entering the loop again later, for example
    // after a cheer, doesn't report a second time.
    std::exchange(introDelayFinished, {})();
  } else if (state.name == INTRO_STATE && allowIntroAudio) {
    StartRoutine(PlayIntroAudio());
  }
}

void MultiplierController::OnStateExit(Animator&, const Animator::StateInfo& state) {
  if (state.name == INTRO_STATE) Owner().localScale = glm::vec3(1);
}

Routine MultiplierController::PlayIntroAudio() {
  introAudio.Play();
  co_await Seconds(introDingDelay);
  introAudioDing.Play();
}

// Who stands there

void AnimatingMultiplierDisplay::Describe(Fields& fields) {
  fields(NAMED(multipliers, lightObject, sameMultiplierDelay));
}

void AnimatingMultiplierDisplay::OnStarted() {
  for (const auto& each : multipliers) each->LoadAudio();
}

int AnimatingMultiplierDisplay::FindMultiplierDisplayIndex(int value) const {
  // If two guests have the same multiplier, the first one is taken. The result is -1 if there is
  // none.
  const auto found = std::ranges::find_if(multipliers, [&](const auto& each) { return each->multiplier == value; });
  return found == multipliers.end() ? -1 : static_cast<int>(found - multipliers.begin());
}

void AnimatingMultiplierDisplay::SetDisplayingIndex(int index) {
  displayingIndex = index;
  if (lightObject) lightObject->SetActive(index >= 0);
}

void AnimatingMultiplierDisplay::Perform() {
  // The displayed multiplier starts at -1, so even a first multiplier of 0 counts as a change.
  if (displayingMultiplier != multiplier) return PlayShowingOutro();
  sameMultiplierDelay->PerformDelayAction({});
  // The base class is called by name because this class's own InterruptReset would also reset the
  // delay started above.
  Step::InterruptReset(true);  // what has just begun goes on
}

void AnimatingMultiplierDisplay::PlayShowingOutro() {
  isChanging = true;
  if (displayingIndex < 0) return PlayIntro();
  multipliers[static_cast<size_t>(displayingIndex)]->PlayOutro({this, &AnimatingMultiplierDisplay::PlayIntro});
}

void AnimatingMultiplierDisplay::PlayIntro() {
  // The multiplier is read only now, so one that was set during the outro is the one that appears.
  // If no guest stands for it, the light goes out and the step ends without an intro.
  displayingMultiplier = multiplier;
  SetDisplayingIndex(FindMultiplierDisplayIndex(multiplier));
  if (displayingIndex < 0) return IntroComplete();
  sameMultiplierDelay->PerformDelayAction({});
  multipliers[static_cast<size_t>(displayingIndex)]->PlayIntro({this, &AnimatingMultiplierDisplay::IntroComplete});
}

void AnimatingMultiplierDisplay::IntroComplete() {
  isChanging = false;
  Step::InterruptReset(true);
}

// Whoever has been cut short stands where he belongs, and so does he who was about to be called.
void AnimatingMultiplierDisplay::Rest() {
  // The flag is cleared in any case. Take a change from 2 to 3: cut short in the outro, 2 is still
  // displayed, so guest 2 is removed and guest 3 put in place. Cut short in the intro, 3 is
  // already displayed and guest 3 is just set to his resting state.
  if (!std::exchange(isChanging, false) && displayingMultiplier == multiplier) return;
  if (displayingMultiplier != multiplier && displayingIndex >= 0) {
    multipliers[static_cast<size_t>(displayingIndex)]->InterruptReset(false);
  }
  displayingMultiplier = multiplier;
  SetDisplayingIndex(FindMultiplierDisplayIndex(multiplier));
  if (displayingIndex >= 0) multipliers[static_cast<size_t>(displayingIndex)]->InterruptReset(true);
}

void WinningMultiplierDisplay::WinsForwarded(const Shared::WinList& wins) {
  hasWin = std::ranges::any_of(wins, [](const auto& win) { return win->AwardValue > 0; });
}

void WinningMultiplierDisplay::Show(bool winning) const {
  const auto shown = std::ranges::find_if(multipliers, [](const auto& each) { return each->IsShowing(); });
  if (shown != multipliers.end()) (*shown)->SetWinning(winning);
}

void WinningMultiplierDisplay::Perform() {
  // Without a win this also takes back an earlier cheer. The step doesn't wait for the animation,
  // which lasts until the clean-up.
  Show(hasWin && playWinAnimation);
  Finish();
}

void DelayedForceMultiplier::Perform() {
  // An AnimatingMultiplierDisplay only stores this value and shows it when it next performs or
  // rests.
  multiplierDisplayElement->SetMultiplier(forcedMultiplier);
  Finish();
}

}  // namespace Games::_WrenfoldVIP
