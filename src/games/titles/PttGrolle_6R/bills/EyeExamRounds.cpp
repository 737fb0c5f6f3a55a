/*
 * Plays one letter of the eye chart from its entry to the showing of its worth, and the hints that
 * run while the player waits. PlayIntro, PlayReveal and PlayOutro each take a callback and hand
 * control back through it. In between, one step starts the next by callback or routine, and a tap
 * on the scene's slam input jumps to the end of an intro or a reveal. Texts, clips and the pick
 * controller come from the scene constants, so the scene must exist first. The player's choice is
 * asked from the controller each time and not kept here.
 */
#include "EyeExamRounds.h"

#include "HospitalChargesMeters.h"
#include "games/core/WriteInto.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::PttGrolle_6R {

using AnimationExtensions::EnsureClip;

static const Registered<EyeExamConstants> registeredEyeExamConstants;
static const Registered<EyeExamRoundPresentation> registeredEyeExamRoundPresentation;
static const Registered<EyeExamIdleController> registeredEyeExamIdleController{"EyeExamIdleController"};

// Whoever comes back finds it so, even if nobody sees it yet.
static void PlayAnew(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  // Without a usable player and clip nothing is touched, so whatever ran before goes on.
  if (!EnsureClip(player, clip)) return;
  // Stopped, posed at 0 and rewound before playing, so that a clip that is already running begins
  // again and does not carry on from where it was.
  player->Stop();
  player->Pose(clip->name, 0);
  player->Rewind(clip->name);
  player->Play(clip->name);
}

// What it asks

void EyeExamConstants::Describe(Fields& fields) {
  fields(NAMED(creditRevealTiming, pickController, successLeftPickAnimation, successRightPickAnimation,
               failPickAnimation, introAnimation, idleAnimation, cleanupAnimation, successCreditRevealAnimation,
               failCreditRevealAnimation, examOptions, buttonsAnimationPlayer, buttonsIdleAnimation,
               buttonsResetAnimation, buttonsOffAnimation));
  fields(NAMED(preLeftButtonTextAreas, leftButtonTextAreas, preRightButtonTextAreas, rightButtonTextAreas));
}

// The round is the index into examOptions, and at() throws for one that has no entry; a negative
// round becomes a huge index and throws as well. With the default options round 1 writes "IS IT
// AN", "X", "IS IT A" and "Y".
void EyeExamConstants::SetButtonText(int round) const {
  const EyeExamOption& option = examOptions.at(static_cast<size_t>(round));
  WriteInto(preLeftButtonTextAreas, option.preLeftDisplay);
  WriteInto(leftButtonTextAreas, option.leftOption);
  WriteInto(preRightButtonTextAreas, option.preRightDisplay);
  WriteInto(rightButtonTextAreas, option.rightOption);
}

void EyeExamConstants::PlayOnButtons(const Ref<Clip>& clip) const { PlayAnew(buttonsAnimationPlayer, clip); }

// A letter

void EyeExamRoundPresentation::Describe(Fields& fields) {
  fields(NAMED(roundIndex, invertChoice, leftSeletionFlow, rightSelectionFlow, leftPickFlow, rightPickFlow,
               correctPickReactions, wrongLeftPickReactions, wrongRightPickReactions, lettersAnimationPlayer,
               valueTextAreas, successRevealAmountAudio, failRevealAmountAudio));
}

// Dereferences the scene and its constants without a check, so it may be called only while a scene
// with eyeExamConstants is there.
const EyeExamConstants& EyeExamRoundPresentation::Constants() const {
  return *HospitalChargesSceneConstants::Instance()->eyeExamConstants;
}

Counted<EyeExamValue> EyeExamRoundPresentation::PickValue() const {
  return Constants().pickController->GetPickValue(roundIndex);
}

// A wrong answer has one clip for both sides. A right one goes by the side of the chart, not by
// the button: with invertChoice set, button 0 leads to successRightPickAnimation.
const Ref<Clip>& EyeExamRoundPresentation::PickClip(bool successful) const {
  const EyeExamConstants& clips = Constants();
  if (!successful) return clips.failPickAnimation;
  return LeftChartOptionPicked() ? clips.successLeftPickAnimation : clips.successRightPickAnimation;
}

const Ref<Clip>& EyeExamRoundPresentation::CreditClip() const {
  const EyeExamConstants& clips = Constants();
  return PickValue()->Successful ? clips.successCreditRevealAnimation : clips.failCreditRevealAnimation;
}

void EyeExamRoundPresentation::PlayOnLetters(const Ref<Clip>& clip) const { PlayAnew(lettersAnimationPlayer, clip); }

// Poses the letters without starting playback, for slams, for restoring a round and for cleaning
// up.
void EyeExamRoundPresentation::PoseLetters(const Ref<Clip>& clip) const {
  if (EnsureClip(lettersAnimationPlayer, clip)) lettersAnimationPlayer->Pose(clip->name);
}

// It comes up

void EyeExamRoundPresentation::PlayIntro(const Event<>& callback, bool slam) {
  // Stored before anything else, because the slammed path takes it before this method returns.
  introCallback = callback;
  Constants().SetButtonText(roundIndex);
  // A component that is not running has no routine to wait with, so it goes straight to the end,
  // just as with a slam.
  if (slam || !Running()) return SlamIntro();
  HospitalChargesSceneConstants::Instance()->slamInput.Listen({this, &EyeExamRoundPresentation::SlamIntro});
  StartRoutine(Intro());
}

Routine EyeExamRoundPresentation::Intro() {
  PlayOnLetters(Constants().introAnimation);
  // Without a clip there is nothing to wait for and the intro ends at once.
  if (const auto clip = Constants().introAnimation) co_await Seconds(clip->length);
  SlamIntro();
}

void EyeExamRoundPresentation::SlamIntro() {
  // Reached from a tap as well as from the end of Intro. Stopping the routine keeps a tapped intro
  // from coming here a second time when its wait is over.
  StopRoutines();
  CleanupIntro();
  // Called last, after the slam input has been released: the callback may start something that
  // listens to it anew. Take empties the member, so that the callback runs once.
  introCallback.Take()();
}

void EyeExamRoundPresentation::CleanupIntro() {
  PlayOnLetters(Constants().idleAnimation);
  Constants().ResetButtons();
  HospitalChargesSceneConstants::Instance()->slamInput.Ignore();
}

void EyeExamRoundPresentation::PlayIdle() const { Constants().PlayButtonIdle(); }

// It is read

void EyeExamRoundPresentation::PlayReveal(const Event<>& callback) {
  // Stays set after a slam until the next reveal begins, so the callback can still ask how this
  // one ended.
  revealSlammed = false;
  revealCallback = callback;
  HospitalChargesSceneConstants::Instance()->slamInput.Listen({this, &EyeExamRoundPresentation::SlamReveal});
  // The first step goes by the button, the next by the chart. With PickIndex 0 and invertChoice
  // set that is leftSeletionFlow, then rightPickFlow.
  PerformRevealStep(LeftButtonPicked() ? leftSeletionFlow : rightSelectionFlow,
                    &EyeExamRoundPresentation::ButtonSelected);
}

void EyeExamRoundPresentation::PerformRevealStep(const DelayObject& step,
                                                 void (EyeExamRoundPresentation::*next)(IDelayElement&)) {
  // Noted before the step starts: it may finish at once, and its callback then replaces or clears
  // the member. The local copy keeps the step alive meanwhile.
  activeRevealDelay = step;
  const DelayObject running = step;
  running->PerformDelayAction({this, next});
}

void EyeExamRoundPresentation::ButtonSelected(IDelayElement&) {
  PerformRevealStep(LeftChartOptionPicked() ? leftPickFlow : rightPickFlow, &EyeExamRoundPresentation::OptionPicked);
}

void EyeExamRoundPresentation::OptionPicked(IDelayElement&) {
  // From here a routine waits for the clip, not a delay; CleanupReveal ends either of them.
  activeRevealDelay = {};
  StartRoutine(ShowAnswer());
}

Routine EyeExamRoundPresentation::ShowAnswer() {
  // Read before the wait, so that the clip and the reaction after it belong to the same answer.
  const bool successful = PickValue()->Successful;
  const Ref<Clip> clip = PickClip(successful);
  PlayOnLetters(clip);
  if (clip) co_await Seconds(clip->length);
  PoseLetters(clip);
  // Reading correctly has one reaction; a mistake has one for each side of the chart.
  PerformRevealStep(successful                ? correctPickReactions
                    : LeftChartOptionPicked() ? wrongLeftPickReactions
                                              : wrongRightPickReactions,
                    &EyeExamRoundPresentation::Reacted);
}

void EyeExamRoundPresentation::Reacted(IDelayElement&) {
  CleanupReveal();
  revealCallback.Take()();
}

void EyeExamRoundPresentation::SlamReveal() {
  // Set before the callback runs, which may ask RevealSlammed.
  revealSlammed = true;
  const DelayObject running = activeRevealDelay;
  // False keeps the interrupted step from reporting that it has finished, which would start the
  // next step after the reveal is over.
  running->InterruptReset(false);
  PoseLetters(PickClip(PickValue()->Successful));
  // The slam may have cut off a reaction, so both characters are sent back to idle.
  HospitalChargesSceneConstants::Instance()->SetCharactersIdle();
  CleanupReveal();
  revealCallback.Take()();
}

void EyeExamRoundPresentation::CleanupReveal() {
  StopRoutines();
  activeRevealDelay = {};
  HospitalChargesSceneConstants::Instance()->slamInput.Ignore();
}

// Does not wait for the buttons to go: the callback runs before this returns.
void EyeExamRoundPresentation::PlayOutro(const Event<>& callback) {
  Constants().HideButtons();
  callback();
}

// What it was worth

void EyeExamRoundPresentation::WriteAmount() const { WriteInto(valueTextAreas, ShortCoins(PickValue()->Value)); }

void EyeExamRoundPresentation::ShowCreditAmount(const DelayCallback& callback) {
  WriteAmount();
  PlayOnLetters(CreditClip());
  // Has to be in place before the audio step starts, since AmountShown takes it when that step is
  // done. The sound thus sets the pace of the summary.
  summaryRevealCallback = callback;
  activeSummaryDelay = PickValue()->Successful ? successRevealAmountAudio : failRevealAmountAudio;
  const DelayObject running = activeSummaryDelay;
  running->PerformDelayAction({this, &EyeExamRoundPresentation::AmountShown});
}

void EyeExamRoundPresentation::AmountShown(IDelayElement& step) {
  // Cleared before the callback, which may go on to the next amount.
  activeSummaryDelay = {};
  summaryRevealCallback.Take()(step);
}

void EyeExamRoundPresentation::SlamCreditAmount() {
  // Dropped and not called: whoever slams the amount gets no report and has to go on alone.
  summaryRevealCallback = {};
  WriteAmount();
  PoseLetters(CreditClip());
  const DelayObject running = std::exchange(activeSummaryDelay, {});
  running->InterruptReset(false);
}

// The player comes back

void EyeExamRoundPresentation::PresentPowerhitPick(const EyeExamValue& pick) { PoseLetters(PickClip(pick.Successful)); }

void EyeExamRoundPresentation::SetupAfterPowerhit(bool pickSelected) {
  Constants().SetButtonText(roundIndex);
  // The round is still open, so the letter idles and the buttons are made ready for a pick.
  if (!pickSelected) {
    PlayOnLetters(Constants().idleAnimation);
    return Constants().ResetButtons();
  }
  PoseLetters(PickClip(PickValue()->Successful));
  const DelayObject selection = LeftChartOptionPicked() ? leftSeletionFlow : rightSelectionFlow;
  // Started with an empty callback and interrupted in the same breath, so nothing is waited for
  // and no further step follows.
  selection->PerformDelayAction({});
  selection->InterruptReset(false);
}

void EyeExamRoundPresentation::Cleanup() { PoseLetters(Constants().cleanupAnimation); }

// Somebody points at it

void EyeExamIdleController::Describe(Fields& fields) {
  fields(
      NAMED(timeBetween, pointIntro, pointOutro, idleCleanup, touchScreenInput, touchScreenInputCleanup, roundFlows));
}

void EyeExamIdleController::StartIdle(int round) {
  // Taken over even while the hints are running, so the next one speaks about the new round
  // without a second cycle being started.
  currentRound = round;
  if (std::exchange(isIdleActive, true)) return;
  PlayElement();
  touchScreenInput->PerformDelayAction({});
}

void EyeExamIdleController::Perform(const DelayObject& step, void (EyeExamIdleController::*next)(IDelayElement&)) {
  // Kept in the member for Cleanup and in a local for the call, since the callback may change the
  // member while the step still runs.
  const DelayObject running = activeDelay = step;
  running->PerformDelayAction({this, next});
}

void EyeExamIdleController::Speak(IDelayElement&) {
  activeDelay = {};
  // A round outside the list has nothing to say, and the cycle ends here.
  if (currentRound < 0 || currentRound >= static_cast<int>(roundFlows.size())) return;
  const RoundIdleFlows flows = roundFlows[static_cast<size_t>(currentRound)];
  // Takes turns: false at first, so the hints go letter, generic, letter. Cleanup does not reset
  // it, so the turn carries over into the next round.
  const bool isGeneric = std::exchange(playGenericNext, !playGenericNext);
  Perform(isGeneric ? flows.genericIdleFlow : flows.letterIdleFlow, &EyeExamIdleController::PointAway);
}

void EyeExamIdleController::Rest(IDelayElement&) {
  activeDelay = {};
  // Nobody waits for this one; the pause until the next hint starts right away.
  idleCleanup->PerformDelayAction({});
  StartRoutine(PlayNextLater());
}

Routine EyeExamIdleController::PlayNextLater() {
  co_await Seconds(timeBetween);
  PlayElement();
}

void EyeExamIdleController::Cleanup() {
  // Lets the next StartIdle begin a new cycle.
  isIdleActive = false;
  touchScreenInputCleanup->PerformDelayAction({});
  StopRoutines();
  // Interrupted without reporting its end, or the next step of the cycle would start after the
  // cleanup. The pending pause has been stopped just before.
  const DelayObject running = std::exchange(activeDelay, {});
  running->InterruptReset(false);
  idleCleanup->PerformDelayAction({});
}

}  // namespace Games::PttGrolle_6R
