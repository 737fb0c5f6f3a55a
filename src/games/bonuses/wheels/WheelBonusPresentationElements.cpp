/*
 * Drives the labels, stage animations and wedge markers around a wheel, and tracks what a hurried
 * player may cut short. New parameters are stored first, then turned into winning indices and
 * label texts, and the later calls for growing, snapping and marking wedges work from those
 * indices. Two flags arm the wedge slam and the summary slam, and each slam disarms itself before
 * its event goes out. The transition classes at the end use the same object to show the winning
 * wedge in the base game and to hide it again.
 */
#include "WheelBonusPresentationElements.h"

#include "engine/scenes/Switch.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<WheelBonusPresentationElements> registeredWheelBonusPresentationElements;
static const Registered<WheelBonusPresentationElementsWithProgressives>
    registeredWheelBonusPresentationElementsWithProgressives;
static const Registered<WheelBonusTransitionController> registeredWheelBonusTransitionController;
static const Registered<Delayed_WB_BG_Transition> registeredDelayed_WB_BG_Transition;

void WheelBonusPresentationElements::Describe(Fields& fields) {
  fields(NAMED(touchDragText, touchAndDragDelay, gameStageAnimations, winScreenBackground, bonusWedgesForBaseGame,
               wheelAward_Value, lineBet_Value, totalBet_Value, totalWin_Value, bonusParametersForwarder,
               summaryMouseClickDetector));
}

// Both references are optional. Without a forwarder no parameters arrive by this way, so wheelData
// stays empty and UpdateTextAreas leaves the labels alone.
void WheelBonusPresentationElements::OnStarted() {
  if (summaryMouseClickDetector)
    summaryMouseClickDetector->MouseDownEvent.Add(this, &WheelBonusPresentationElements::InvokeSummarySlam);
  if (!bonusParametersForwarder) return;
  bonusParametersForwarder->DataReceived.Add(
      this, &WheelBonusPresentationElements::BonusParametersForwarder_ParametersRecieved);
}

void WheelBonusPresentationElements::BonusParametersForwarder_ParametersRecieved(const IWheelBonusParameters& newData) {
  // Has to come first: SaveWheelStopIndices and UpdateTextAreas both read wheelData, and the
  // former does so without checking it.
  wheelData = newData;
  SaveWheelStopIndices();
  UpdateTextAreas();
}

void WheelBonusPresentationElements::UpdateTextAreas() {
  if (!wheelData) return;
  const auto write = [](const Ref<Label>& label, std::int64_t value) {
    if (label) label->text = FormatNumber(value, "n0");
  };
  write(wheelAward_Value, wheelData->WedgeBaseValue);
  write(lineBet_Value, wheelData->BetMultiplier);
  write(totalBet_Value, wheelData->TotalBet);
  write(totalWin_Value, wheelData->TotalBonusWin);
}

// The wedge that has won

static bool Contains(const std::vector<int>& indices, size_t index) {
  // The indices are signed, so the position is cast to match them. An index outside the wheel,
  // such as -1, simply matches no wedge.
  return std::find(indices.begin(), indices.end(), static_cast<int>(index)) != indices.end();
}

void WheelBonusPresentationElements::DisplayWedgeGrow(const std::vector<Ref<WheelSegment>>& segments,
                                                      const std::vector<int>& segmentIndicesToGrow) {
  for (size_t i = 0; i < segments.size(); ++i) {
    // Each wedge gets one of the two animations. With indices {3}, wedge 3 grows and the others
    // dim; with an empty list all of them dim.
    Contains(segmentIndicesToGrow, i) ? segments[i]->PlayWedgeGrow() : segments[i]->PlayDimAnimation();
  }
  // Arms InvokeWedgeSlammed until the wedge is slammed or the summary takes over.
  wedgeDisplayActive = true;
  slamState = WheelBonusSlam::SlamWedge;
}

void WheelBonusPresentationElements::EnableWedgeCanvas(const std::vector<Ref<WheelSegment>>& segments,
                                                       const std::vector<int>& segmentIndicesToGrow) {
  for (size_t i = 0; i < segments.size(); ++i) {
    if (Contains(segmentIndicesToGrow, i)) segments[i]->EnableWedgeCanvas();
  }
}

void WheelBonusPresentationElements::SnapWedgeGrow(const std::vector<Ref<WheelSegment>>& segments,
                                                   const std::vector<int>& segmentIndicesToSnap) {
  // Unlike DisplayWedgeGrow, this leaves the slam state and its flag as they are and does not dim
  // the other wedges.
  AnimationExtensions::SampleAnimationWithoutPlaying(gameStageAnimations, "WheelZoom");
  for (size_t i = 0; i < segments.size(); ++i) {
    if (Contains(segmentIndicesToSnap, i)) segments[i]->SnapWedgeGrow();
  }
}

void WheelBonusPresentationElements::PlayStage(const char* clip) const {
  if (gameStageAnimations) gameStageAnimations->Play(clip);
}

void WheelBonusPresentationElements::PlayWinScreenSummary() {
  wedgeDisplayActive = false;  // whoever is in a hurry now means the summary
  PlayStage("WinScreenFadeIn");
}

// Cutting it short

void WheelBonusPresentationElements::EnableSummarySlam() {
  // From here on a click on the summary counts. The wedge flag is cleared as well, so that a late
  // wedge slam cannot fire during the summary.
  summaryActive = true;
  wedgeDisplayActive = false;
  slamState = WheelBonusSlam::SlamSummary;
}

void WheelBonusPresentationElements::InvokeWedgeSlammed() {
  // The flag is cleared before the event, so a second call, even one from a handler, does nothing.
  // slamState stays at SlamWedge until something else sets it.
  if (std::exchange(wedgeDisplayActive, false)) WedgeSlammedEvent();
}

void WheelBonusPresentationElements::InvokeSummarySlam() {
  // Clicks before EnableSummarySlam, or after the first one that counted, end here. The state is
  // changed before the event so that handlers already see Unavailable.
  if (!std::exchange(summaryActive, false)) return;
  slamState = WheelBonusSlam::Unavailable;
  SummarySlammedEvent();
}

// The hint

void WheelBonusPresentationElements::StartTouchAndDragTimer() {
  if (TouchAndDragCanAnimate) StartRoutine(TouchAndDragDelayTimer());
}

Routine WheelBonusPresentationElements::TouchAndDragDelayTimer() {
  co_await Seconds(touchAndDragDelay);
  // Asked again because the flag is public and may have been cleared during the delay.
  if (TouchAndDragCanAnimate) ToggleTouchAndDragAnimation(true);
}

void WheelBonusPresentationElements::InterruptTouchAndDragTimer() {
  // Without this, a delay still running would start the flashing after the player has already
  // touched the wheel.
  StopRoutines();
  ToggleTouchAndDragAnimation(false);
}

void WheelBonusPresentationElements::ToggleTouchAndDragAnimation(bool play) {
  if (play) return PlayStage("MessageFlash");
  if (gameStageAnimations) gameStageAnimations->Stop("MessageFlash");
  // The text is switched on whatever state the flashing left it in. Hiding it takes a separate
  // call to ToggleTouchDragText.
  ToggleTouchDragText(true);
}

void WheelBonusPresentationElements::ToggleTouchDragText(bool enable) { Switch(touchDragText, enable); }

// The summary

void WheelBonusPresentationElements::ResetPresentationElements() {
  summaryActive = false;
  if (gameStageAnimations) gameStageAnimations->Stop("WinScreenFadeIn");
  ToggleTouchDragText(true);
  ToggleWheelWedgeValue(false);
  ToggleBetStopValue(false);
  ToggleTotalWheelWinValue(false);
  Switch(winScreenBackground, false);
  // SlamWheel is only the initial value. After a reset it comes back through SetSlamState alone,
  // so whoever starts the next spin has to set it.
  slamState = WheelBonusSlam::Unavailable;
}

// With what stands around the number.
static void ToggleField(const Ref<Label>& value, bool enable) {
  // Switches the parent of the label's object, so anything else below that parent appears and
  // disappears with it.
  if (value) value->Owner().Parent()->SetActive(enable);
}

void WheelBonusPresentationElements::ToggleWheelWedgeValue(bool enable) { ToggleField(wheelAward_Value, enable); }

void WheelBonusPresentationElements::ToggleBetStopValue(bool enable) {
  ToggleField(lineBet_Value, enable);
  ToggleField(totalBet_Value, enable);
}

void WheelBonusPresentationElements::ToggleTotalWheelWinValue(bool enable) { ToggleField(totalWin_Value, enable); }

// Back in the base game

void WheelBonusPresentationElements::HandleBaseGameFromBonus(const std::vector<int>& segmentIndices) {
  UpdateTextAreas();
  // All markers go off first, or one from an earlier bonus would stay beside the new one. With
  // indices {3} only marker 3 is lit afterwards; an index past the end of the list lights none.
  DeactivateAllWedgeObjects();
  for (size_t i = 0; i < bonusWedgesForBaseGame.size(); ++i) {
    if (Contains(segmentIndices, i)) Switch(bonusWedgesForBaseGame[i], true);
  }
}

void WheelBonusPresentationElements::DeactivateAllWedgeObjects() {
  for (const auto& marker : bonusWedgesForBaseGame) Switch(marker, false);
}

void WheelBonusPresentationElementsWithProgressives::Describe(Fields& fields) {
  WheelBonusPresentationElements::Describe(fields);
  fields(NAMED(progressiveWin_Text, progressiveBackgroundObjects, standardSummaryObjects, progressiveBell));
}

void WheelBonusPresentationElementsWithProgressives::UpdateTextAreas() {
  // A jackpot summary has a label of its own for the same total that the base class writes to
  // totalWin_Value.
  if (wheelData && progressiveWin_Text) progressiveWin_Text->text = FormatNumber(wheelData->TotalBonusWin, "n0");
  WheelBonusPresentationElements::UpdateTextAreas();
}

void WheelBonusPresentationElementsWithProgressives::ToggleProgressiveBackground() {
  // With no jackpot objects the standard ones are left untouched too, so they stay visible even
  // when wedge 0 wins.
  if (progressiveBackgroundObjects.empty()) return;
  for (const auto& object : progressiveBackgroundObjects) Switch(object, IsJackpot());
  for (const auto& object : standardSummaryObjects) Switch(object, !IsJackpot());
}

void WheelBonusPresentationElementsWithProgressives::PlayWinScreenSummary() {
  // The objects are chosen before the base class starts the fade, so the wrong summary does not
  // show at its beginning.
  ToggleProgressiveBackground();
  if (IsJackpot()) progressiveBell.Play();
  WheelBonusPresentationElements::PlayWinScreenSummary();
}

void WheelBonusPresentationElementsWithProgressives::HandleBaseGameFromBonus() {
  ToggleProgressiveBackground();
  // The base class calls the virtual UpdateTextAreas, so the jackpot label is refreshed on this
  // way as well.
  WheelBonusPresentationElements::HandleBaseGameFromBonus();
}

void WheelBonusTransitionController::Describe(Fields& fields) {
  TransitionController::Describe(fields);
  fields(NAMED(wheelBonusScene, bonusReturnScene, wheelPresentationElements));
}

void WheelBonusTransitionController::PerformSceneSwitch() {
  // True only on the way from the wheel's scene to the return scene. The answer is kept in
  // showsWedge, so FinishTranisitionProcess need not compare the scenes again.
  showsWedge = wheelPresentationElements && fromScene && toScene && fromScene->SceneName() == wheelBonusScene &&
               toScene->SceneName() == bonusReturnScene;
  TransitionController::PerformSceneSwitch();
  if (showsWedge) wheelPresentationElements->HandleBaseGameFromBonus();
}

void WheelBonusTransitionController::FinishTranisitionProcess() {
  // The exchange resets the flag, so the markers are hidden once for each time they were shown.
  if (std::exchange(showsWedge, false) && wheelPresentationElements)
    wheelPresentationElements->DeactivateAllWedgeObjects();
  TransitionController::FinishTranisitionProcess();
}

void Delayed_WB_BG_Transition::Perform() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->HandleBaseGameFromBonus();
  // The step ends at once, while the markers stay lit until Cleanup.
  Finish();
}

void Delayed_WB_BG_Transition::Cleanup() {
  if (wheelBonusPresentationElements) wheelBonusPresentationElements->DeactivateAllWedgeObjects();
}

}  // namespace Games::Shared
