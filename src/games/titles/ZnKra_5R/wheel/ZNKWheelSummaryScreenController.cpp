/*
 * Two steps for the time after the wheel has stopped: one celebrates the winning wedge for the
 * length of its clip, the other picks a summary and finishes when that reports completion. Rest
 * cuts either short and brings it to its end state.
 */
#include "ZNKWheelSummaryScreenController.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::ZnKra_5R {

static const Registered<ZNKWheelWedgeHighlightDelay> registeredZNKWheelWedgeHighlightDelay;
static const Registered<ZNKWheelSummaryScreenController> registeredZNKWheelSummaryScreenController;

// The wedge

void ZNKWheelWedgeHighlightDelay::Describe(Fields& fields) {
  fields(NAMED(wheelBonusData, winClips, wedgeAnimationComponents, wedgeSounds));
}

void ZNKWheelWedgeHighlightDelay::OnEnabled() {
  wheelBonusData->DataReceived.Add(this, &ZNKWheelWedgeHighlightDelay::WheelParametersReceived);
}

void ZNKWheelWedgeHighlightDelay::OnDisabled() {
  wheelBonusData->DataReceived.Remove(this, &ZNKWheelWedgeHighlightDelay::WheelParametersReceived);
}

Routine ZNKWheelWedgeHighlightDelay::DelayForTime() {
  if (wedge < wedgeSounds.size() && wedgeSounds[wedge]) wedgeSounds[wedge]->Play();
  if (wedge < winClips.size() && winClips[wedge]) {
    // A wedge with a clip must have a player too, as at() throws when the list is shorter.
    wedgeAnimationComponents.at(wedge)->Play(winClips[wedge]->name);
    co_await Seconds(winClips[wedge]->length);
  }
}

// It stays as its clip ends.
void ZNKWheelWedgeHighlightDelay::Rest() {
  // Asked before the base rests, since the answer may be different afterwards.
  const bool wasCelebrating = IsDelaying();
  TimedStep::Rest();
  if (!wasCelebrating || wedge >= winClips.size() || wedge >= wedgeAnimationComponents.size()) return;
  AnimationExtensions::SampleAnimationWithoutPlaying(wedgeAnimationComponents[wedge], winClips[wedge]);
}

// The summary

void ZNKWheelSummaryScreenController::Perform() {
  const auto fits = [](const SummaryScreen& screen) { return screen.condition && screen.condition.Passes(); };
  const auto found = std::find_if(summaryScreens.begin(), summaryScreens.end(), fits);
  activeSummaryScreen = found == summaryScreens.end() ? nullptr : found->summaryScreen;
  if (!activeSummaryScreen) return Finish();
  summaryPlaying = true;
  // Subscribed before the start, because a summary without animations to wait for can complete
  // within StartSummary.
  activeSummaryScreen->SummaryComplete.Add(this, &ZNKWheelSummaryScreenController::SummaryScreen_SummaryComplete);
  activeSummaryScreen->InitializeSummary();
  activeSummaryScreen->StartSummary();
}

void ZNKWheelSummaryScreenController::SummaryScreen_SummaryComplete() {
  activeSummaryScreen->SummaryComplete.Remove(this, &ZNKWheelSummaryScreenController::SummaryScreen_SummaryComplete);
  summaryPlaying = false;
  Finish();
}

void ZNKWheelSummaryScreenController::Rest() {
  if (!std::exchange(summaryPlaying, false) || !activeSummaryScreen) return;
  // StopSummary reports completion as well, so the handler has to go first, or a step that is
  // being cut short would call Finish.
  activeSummaryScreen->SummaryComplete.Remove(this, &ZNKWheelSummaryScreenController::SummaryScreen_SummaryComplete);
  activeSummaryScreen->StopSummary();
  activeSummaryScreen->CleanupSummary();
}

void ZNKWheelSummaryScreenController::Cleanup() {
  // The screen is kept after a normal end for this call, so CleanupSummary can run twice on the
  // same summary and has to bear it.
  if (const auto screen = std::exchange(activeSummaryScreen, nullptr)) screen->CleanupSummary();
}

}  // namespace Games::ZnKra_5R
