/*
 * Leads into the rings and out of them. The choice screen starts a transition flow that outlasts
 * it, with a sound that is released when the flow ends. The summary splits the total win into a
 * multiple and the bet on a line, writes both with the total, and lets its delay element decide
 * when it is over. The remaining steps silence a clip on a slam and wait for a clip's length.
 */
#include "QVXScreens.h"

#include "engine/text/Format.h"
#include "games/core/WriteInto.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXWheelTypePickScreenSceneController> registeredQVXWheelTypePickScreenSceneController;
static const Registered<QVXBonusPickScreenSlammableDelay> registeredQVXBonusPickScreenSlammableDelay;
static const Registered<QVXSummaryScreenController> registeredQVXSummaryScreenController;
static const Registered<DelayedAnimationLength> registeredDelayedAnimationLength;

// The choice

void QVXWheelTypePickScreenSceneController::Describe(Fields& fields) {
  BonusPickScreenSceneController::Describe(fields);
  fields(NAMED(transitionComponent, qvxIntroFlow, transitionSound));
}

void QVXWheelTypePickScreenSceneController::ShowScene() {
  if (transitionComponent) transitionComponent->SetActive(true);
  BonusPickScreenSceneController::ShowScene();
}

void QVXWheelTypePickScreenSceneController::PerformSceneOutro(Ref<IScene> nextScene,
                                                              const Event<>& transitionFinished) {
  BonusPickScreenSceneController::PerformSceneOutro(nextScene, transitionFinished);
  // Silent when nothing was picked or the player slammed.
  if (pickedButton >= 0 && !Slammed) transitionSound.LoadAndPlay();
}

void QVXWheelTypePickScreenSceneController::OnTransitionOutFlowComplete(IDelayElement& step) {
  // Unloading waits for the end of the flow, because the sound may still be heard while the next
  // scene comes.
  qvxIntroFlow->PerformDelayAction({this, [this](IDelayElement&) { transitionSound.Unload(); }});
  BonusPickScreenSceneController::OnTransitionOutFlowComplete(step);
}

void QVXBonusPickScreenSlammableDelay::Describe(Fields& fields) {
  BonusPickScreenSlammableDelay::Describe(fields);
  fields(NAMED(clipToStopOnSlam));
}

void QVXBonusPickScreenSlammableDelay::Slam() {
  if (clipToStopOnSlam) GameLayerAudio::Grouping().StopAllPlayback(clipToStopOnSlam->SoundId());
  BonusPickScreenSlammableDelay::Slam();
}

// The summary

void QVXSummaryScreenController::Describe(Fields& fields) {
  fields(NAMED(wheelWinText, lineBetText, totalWinText, qvxParametersForwarder, betInfoForwarder));
  fields("presentationDelayElement", presentationDelay);
}

void QVXSummaryScreenController::OnCreated() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &QVXSummaryScreenController::OnBetInfoReceived);
}

void QVXSummaryScreenController::PerformDelayAction(const DelayCallback& delayFinished) {
  // Without a forwarder the win counts as 0, and the screen still runs its course.
  const std::int64_t totalWin = qvxParametersForwarder ? qvxParametersForwarder->CurrentData().TotalBonusWin : 0;
  // The factor is 0 until bet information arrives, hence the guard against dividing by it. The
  // division drops the remainder: 1,300 at 500 a line shows "2X".
  WriteInto(wheelWinText, FormatNumber(betAmountFactor > 0 ? totalWin / betAmountFactor : 0, "n0") + "X");
  WriteInto(lineBetText, FormatNumber(betAmountFactor, "n0"));
  WriteInto(totalWinText, FormatNumber(totalWin, "n0"));
  // The callback is passed on, so this step finishes when the inner delay does.
  presentationDelay->PerformDelayAction(delayFinished);
}

Routine DelayedAnimationLength::DelayForTime() {
  // Without a clip the step ends at once.
  if (delayTime) co_await Seconds(delayTime->length);
}

}  // namespace Games::SharedBonuses::QVX
