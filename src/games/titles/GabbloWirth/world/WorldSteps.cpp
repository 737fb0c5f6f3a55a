/*
 * Runs the steps of the world bonus: setup, catching up after a power hit, ringing, meters,
 * awards, totals and cleanup. A step does its work in Perform and reports its end with Finish, at
 * once or after a routine or event. Steps built on ActiveColumnsStep work on the reel numbers last
 * given to SetActiveColumns, in the order in which they were won. Bonus data arrives earlier
 * through DataReceived and is kept as a copy, whose tables are read by spin first and then by
 * place in that order, not by reel.
 */
#include "WorldSteps.h"

#include "../ClipParts.h"
#include "foundation/formats/CoinUtils.h"

namespace Games::GabbloWirth {

static const Registered<DelayedWorldBonusSetup> registeredDelayedWorldBonusSetup;
static const Registered<DelayedWorldBonusCleanup> registeredDelayedWorldBonusCleanup;
static const Registered<DelayedPowerhitWorldSpins> registeredDelayedPowerhitWorldSpins;
static const Registered<DelayedPlayBonusLoop> registeredDelayedPlayBonusLoop;
static const Registered<DelayedStopSymbolAnimation> registeredDelayedStopSymbolAnimation;
static const Registered<DelayedAnimateInMeters> registeredDelayedAnimateInMeters;
static const Registered<DelayedDisplayTotalCreditOverSymbols> registeredDelayedDisplayTotalCreditOverSymbols;
static const Registered<DelayedSetTotalWorldBonusWin> registeredDelayedSetTotalWorldBonusWin;
static const Registered<DelayedWorldAwards> registeredDelayedWorldAwards;

// At once

void DelayedWorldBonusSetup::Perform() {
  worldReelsController->Initialize();
  Finish();
}

void DelayedWorldBonusCleanup::Perform() {
  worldReelsController->Cleanup();
  currentSpinData->ClearData();
  Finish();
}

void DelayedPowerhitWorldSpins::Perform() {
  worldReelsController->Powerhit();
  Finish();
}

// The step ends as soon as the loops have started, so the flow moves on while they play.
// ActiveAmong looks controllers up with at(), so a reel number beyond the list throws instead of
// being skipped.
void DelayedPlayBonusLoop::Perform() {
  for (const auto& controller : ActiveAmong(symbolAnimationControllers)) controller->PlayBonusLoopAnimation();
  Finish();
}

void DelayedStopSymbolAnimation::Perform() {
  for (const auto& controller : ActiveAmong(symbolAnimationControllers)) controller->StopAnimation();
  Finish();
}

// The total is stored when the data comes, since Perform has no other source for it. Without a
// forwarder it stays 0, and that is what gets written.
void DelayedSetTotalWorldBonusWin::OnCreated() {
  if (!worldBonusParameters) return;
  worldBonusParameters->DataReceived.Add(
      {this, [this](const IWorldBonusParameters& data) { currentWorldTotalWin = data.TotalWorldBonusWin; }});
}

void DelayedSetTotalWorldBonusWin::Perform() {
  Write(textComponents, Integration::CoinUtils::ConvertNumberToCoinString(currentWorldTotalWin));
  Finish();
}

// The meters

void DelayedAnimateInMeters::Describe(Fields& fields) {
  fields(NAMED(meterControllers, snapMetersIn));
  fields("onMeterAnimatedMono", onMeterAnimated);
}

void DelayedAnimateInMeters::Perform() {
  // Snapping skips the routine and its waits; the finished pose is set in Rest.
  if (snapMetersIn) return Finish();
  StartRoutine(AnimateIn());
}

Routine DelayedAnimateInMeters::AnimateIn() {
  static constexpr float METER_WAIT_TIME = 0.5f;
  // The routine sleeps inside this loop, and SetActiveColumns may replace the list meanwhile.
  // Looping over a copy keeps the iterators valid.
  for (const int column : std::vector(ActiveColumns())) {
    const Ref<WorldMeterController> meter = meterControllers.at(static_cast<size_t>(column));
    meter->SetMeterActive(true);
    meter->SetMeterValueActive(false);
    meter->PlayIntroAnimation();
    onMeterAnimated->PerformDelayAction({});
    // The wait also follows the last meter: three meters start at 0, 0.5 and 1 second, and the
    // step finishes at 1.5.
    co_await Seconds(METER_WAIT_TIME);
  }
  Finish();
}

// However it ends, all of them are there.
void DelayedAnimateInMeters::Rest() {
  // The routine must stop first, or it would wake up later and play an intro on a meter that
  // already stands in its last frame.
  StopRoutines();
  for (const auto& meter : ActiveAmong(meterControllers)) {
    meter->SetMeterActive(true);
    meter->SetMeterValueActive(false);
    meter->PlayIntroAnimationLastFrame();
  }
}

// The totals

void DelayedDisplayTotalCreditOverSymbols::Describe(Fields& fields) {
  fields(NAMED(worldBonusForwarder, currentSpinData, columnControllers, delayBeforeNextReel));
  fields("onCreditsDisplayedMono", onCreditsDisplayed);
}

void DelayedDisplayTotalCreditOverSymbols::OnCreated() {
  if (!worldBonusForwarder) return;
  worldBonusForwarder->DataReceived.Add(
      {this, [this](const IWorldBonusParameters& data) { currentWorldBonusData = data; }});
}

void DelayedDisplayTotalCreditOverSymbols::Perform() { StartRoutine(DisplayInTurn()); }

Routine DelayedDisplayTotalCreditOverSymbols::DisplayInTurn() {
  // The size is read anew after each wait and the list is indexed, so a list replaced in the
  // meantime leaves no stale iterator behind.
  for (size_t phone = 0; phone < ActiveColumns().size(); ++phone) {
    Display(phone);
    onCreditsDisplayed->PerformDelayAction({});
    co_await Seconds(delayBeforeNextReel);
  }
  Finish();
}

void DelayedDisplayTotalCreditOverSymbols::Display(size_t phone) const {
  const auto& totals = currentWorldBonusData.RunningTotals;
  const auto spin = static_cast<size_t>(currentSpinData->CurrentSpinIndex);
  // A spin or telephone without a total is passed over. A negative spin index becomes huge in the
  // cast to size_t and ends here too.
  if (spin >= totals.size() || phone >= totals[spin].size()) return;
  columnControllers.at(static_cast<size_t>(ActiveColumns()[phone]))->DisplayTotalCreditOverSymbol(totals[spin][phone]);
}

// Writes all totals at once, including those already shown; showing one again gives the same
// figure as long as the data and spin are unchanged.
void DelayedDisplayTotalCreditOverSymbols::Rest() {
  StopRoutines();
  for (size_t phone = 0; phone < ActiveColumns().size(); ++phone) Display(phone);
}

// What each call has brought

void DelayedWorldAwards::Describe(Fields& fields) {
  fields(NAMED(currentSpinData, worldBonusForwarder, reelsController, columnControllers));
}

void DelayedWorldAwards::OnCreated() {
  if (worldBonusForwarder) {
    worldBonusForwarder->DataReceived.Add(
        {this, [this](const IWorldBonusParameters& data) { currentWorldBonusData = data; }});
  }
  if (!reelsController) return;
  reelsController->ReelSpinStarted.Add(this, &DelayedWorldAwards::ReelsController_ReelSpinStarted);
  reelsController->ReelStopped.Add(this, &DelayedWorldAwards::ReelsController_ReelStopped);
}

void DelayedWorldAwards::ReelsController_ReelSpinStarted(const std::vector<int>& columns) {
  // The list is filled when the reels start, before any of them can report, and shrinks as the
  // columns finish their presentations.
  incompleteReelAwards = columns;
  for (const int column : columns) {
    // AddUnique keeps a column that is still subscribed from reporting twice.
    Column(column).AwardPresentationComplete.AddUnique(this, &DelayedWorldAwards::Column_AwardPresentationComplete);
  }
}

void DelayedWorldAwards::ReelsController_ReelStopped(int column) {
  const auto spin = static_cast<size_t>(currentSpinData->CurrentSpinIndex);
  // The tables go by the order of winning, so the reel number must be turned into a place. With
  // active columns {3, 1}, a stop on reel 1 gives phone 1 and reads types[spin][1].
  const auto phone = static_cast<size_t>(std::ranges::find(ActiveColumns(), column) - ActiveColumns().begin());
  const auto& types = currentWorldBonusData.ResultTypes;
  // A telephone without a result counts as done at once; otherwise the step would wait for a
  // presentation that never starts.
  if (spin >= types.size() || phone >= types[spin].size()) return Column_AwardPresentationComplete(column);
  Column(column).PresentAward(types[spin][phone], currentWorldBonusData.SymbolValues[spin][phone],
                              currentWorldBonusData.RunningTotals[spin][phone]);
}

void DelayedWorldAwards::Column_AwardPresentationComplete(int column) {
  std::erase(incompleteReelAwards, column);
  Column(column).AwardPresentationComplete.Remove(this, &DelayedWorldAwards::Column_AwardPresentationComplete);
  // Before Perform has run, a finished column just leaves the list. Afterwards the last one to
  // leave it ends the step.
  if (acceptingSlams && incompleteReelAwards.empty()) Finish();
}

void DelayedWorldAwards::Perform() {
  acceptingSlams = true;
  // The columns may have presented everything before the flow reaches this step, and then no
  // further event would come to end it.
  if (incompleteReelAwards.empty()) Finish();
}

void DelayedWorldAwards::Rest() {
  // The exchange lets the slam happen once per Perform; a second call, or one before Perform,
  // changes nothing.
  if (!std::exchange(acceptingSlams, false)) return;
  for (const int column : std::exchange(incompleteReelAwards, {})) {
    // Unsubscribing comes before the slam, so that a completion raised by the slam does not come
    // back into this step.
    Column(column).AwardPresentationComplete.Remove(this, &DelayedWorldAwards::Column_AwardPresentationComplete);
    Column(column).SlamAwardPresentation();
  }
}

}  // namespace Games::GabbloWirth
