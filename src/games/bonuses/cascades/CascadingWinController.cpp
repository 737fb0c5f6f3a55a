/*
 * Plays a spin after which symbols fall, and counts its wins to the meter in portions. The
 * winsForwarder brings the data, AllDataForwarded splits the sum between the spin and its falls,
 * and PerformCascade sets things going. From then on StartWinCycle, OnWinCycleComplete,
 * StartCascades, OnCascadeComplete and PostCascadeCheck hand over to one another, with
 * currentCascadeIndex telling how far it has come, until EndCascade settles the rest and calls
 * back. What needs the game's control waits in WhenInControl. DelayedCascadeWins makes all this
 * one step of a sequence.
 */
#include "CascadingWinController.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"
#include "games/core/data/generic/NumberOf.h"
#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::ICasinoManager;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<CascadingWinController> registeredCascadingWinController;
static const Registered<DelayedCascadeWins> registeredDelayedCascadeWins;

void CascadingWinController::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, overlayController, freeGamesTotalWinForwarder, reelController, dashButtonController,
               hasCascadesCondition, cascadesCompleteCondition, cascadeTime, waitToStartCascadeTime,
               postCascadePauseTime, cascadeStaggerTime, enableCoinRollupCondition, enablePopupCondition,
               allowCoinRollupChange, allowPopupAvailablityChange));
  fields("updateWinsListenerObjects", updateWinsListeners);
}

// What the server says

void CascadingWinController::OnCreated() {
  if (winsForwarder) {
    winsForwarder->ForwardCascadeWins.Add(this, &CascadingWinController::OnCascadingReelsDataReceived);
  }
  if (freeGamesTotalWinForwarder) {
    freeGamesTotalWinForwarder->onDataReceived.Add(this, &CascadingWinController::OnFreeGamesTotalReceived);
  }
}

void CascadingWinController::OnDestroyed() {
  if (dashButtonController) dashButtonController->ReleaseControl();
}

void CascadingWinController::OnCascadingReelsDataReceived(const Counted<CascadesData>& data) {
  cascadesData = data;
  hasNews = true;
  if (hasCascadesCondition) hasCascadesCondition->SetPasses(HasCascades());
  // Without falls there is nothing to wait for, so the course counts as complete from the start.
  if (cascadesCompleteCondition) cascadesCompleteCondition->SetPasses(!HasCascades());
}

void CascadingWinController::OnFreeGamesTotalReceived(const ForwarderData& data) {
  if (const auto total = NumberOf(data["TotalWinnings"])) previousFreeGamesTotalWinValue = *total;
}

std::int64_t CascadingWinController::WinBefore() const {
  return previousFreeGamesTotalWinValue > 0 ? static_cast<std::int64_t>(previousFreeGamesTotalWinValue) : 0;
}

void CascadingWinController::AllDataForwarded(const std::string& command) {
  // The exchange stands first, so the flag is cleared with GetMachineInfo too and can't make a
  // later reply count as news.
  const bool isNews = std::exchange(hasNews, false) || command == ServerCommands::GetMachineInfo;
  if (!isNews) return;  // what says nothing of a spin may come while symbols fall
  baseWin = 0;
  if (cascadesData) {
    // The sum received includes this spin: 250 with a spin of 100 leaves 150 as won before. At -1
    // no sum has come, and nothing is taken off.
    if (previousFreeGamesTotalWinValue > 0) {
      previousFreeGamesTotalWinValue -= static_cast<double>(cascadesData->totalWin);
    }
    finalReelStopOffsets.assign(static_cast<size_t>(reelController->ReelContainer()->ReelCount()), 0);
    // What the falls don't account for is the spin's own win: a total of 100 with falls of 30 and
    // 20 leaves 50.
    baseWin = cascadesData->totalWin;
    for (const CascadeWinData& cascade : cascadesData->cascadeWins) {
      baseWin -= cascade.totalWin;
      // A reel's offset is minus the number of symbols it loses over all falls: 2 in the first and
      // 1 in the second give -3. The shorter list sets the limit, as the reply may name more or
      // fewer reels than the container has.
      for (size_t i = 0; i < std::min(finalReelStopOffsets.size(), cascade.removedSymbols.size()); ++i) {
        finalReelStopOffsets[i] -= static_cast<int>(cascade.removedSymbols[i].size());
      }
    }
  }
  // After loading no falls are running, so whoever waits for their end may go on, even if the
  // reply has brought some.
  if (command == ServerCommands::GetMachineInfo && cascadesCompleteCondition) {
    cascadesCompleteCondition->SetPasses(true);
  }
  SetCascadeIndex(-1);
}

// Where it stands

void CascadingWinController::SetCascadeIndex(int index) {
  currentCascadeIndex = index;
  OnCascadeIndexChanged(index);
}

const CascadeWinData* CascadingWinController::CurrentCascadeData() const {
  const bool exists = currentCascadeIndex >= 0 && currentCascadeIndex < Count();
  return exists ? &cascadesData->cascadeWins[static_cast<size_t>(currentCascadeIndex)] : nullptr;
}

std::vector<std::vector<int>> CascadingWinController::GetNextRemovedSymbols(int cascadeIndex) const {
  const int following = cascadeIndex + 1;
  if (following < 0 || following >= Count()) return {};
  return cascadesData->cascadeWins[static_cast<size_t>(following)].removedSymbols;
}

bool CascadingWinController::IsLastRollup() const {
  // Looks one fall ahead: with falls that win 30 and then 0, the 30 is already the last sum to
  // count.
  const int following = currentCascadeIndex + 1;
  return following >= Count() || cascadesData->cascadeWins[static_cast<size_t>(following)].totalWin <= 0;
}

// The course

// A popup may take the control at any time. Whoever ends the falls meanwhile ends what waits, too.
void CascadingWinController::WhenInControl(Next action) {
  // There is room for one action; a later one replaces the one that waits.
  next = action;
  GameLoadUtility::RunAfterGameReceivesControl({this, &CascadingWinController::GoOn});
}

void CascadingWinController::GoOn() {
  // Emptied before the call, because the action may itself set the next one.
  if (const Next action = std::exchange(next, nullptr)) (this->*action)();
}

// The count starts from what the free games had won before, and index -1 stands for the spin
// itself. A spin whose own win is below 1 has nothing to show, so it goes on to the first fall as
// if its win cycle had ended.
void CascadingWinController::PerformCascade(const DelayObject& cascadeWinCycle, const Event<>& callback) {
  complete.Add(callback);
  winCycleDelay = cascadeWinCycle;
  isRunning = holdsPopups = true;
  currentRollupValue = WinBefore();
  SetCascadeIndex(-1);
  EnableCoinRollup(false);
  EnablePopups(false);
  HoldButton(false);
  if (baseWin >= 1) return WhenInControl(&CascadingWinController::StartWinCycle);
  Platform::Log::Warning("CASCADES STARTED WITH NO ROLLUP VALUE FOUND");
  OnWinCycleComplete(NoDelay::Instance());
}

void CascadingWinController::StartWinCycle() {
  SetRollupValues(false);
  winCycleDelay->PerformDelayAction({this, &CascadingWinController::OnWinCycleComplete});
}

void CascadingWinController::OnWinCycleComplete(IDelayElement&) {
  // EndCascade interrupts the win cycle, which may call back here; isRunning is false by then, and
  // the course isn't taken up again.
  if (!isRunning) return;
  if (currentCascadeIndex + 1 >= Count()) return WhenInControl(&CascadingWinController::EndCascade);  // nothing falls
  // The index moves on before control is there, so listeners learn of the fall before its symbols
  // move, and StartCascades finds its data.
  SetCascadeIndex(currentCascadeIndex + 1);
  WhenInControl(&CascadingWinController::StartCascades);
}

void CascadingWinController::StartCascades() {
  HoldButton(true);
  const CascadeWinData& cascade = *CurrentCascadeData();
  reelController->CascadeReels(cascade.symbolWindow, cascade.removedSymbols, cascadeTime, waitToStartCascadeTime,
                               cascadeStaggerTime, {this, &CascadingWinController::OnCascadeLanded}, false);
}

void CascadingWinController::OnCascadeSlammed() {
  reelController->SlamCascades();
  OnCascadeComplete();
}

void CascadingWinController::OnCascadeComplete() {
  if (!isRunning) return;
  // New overlays are put down first, so that they lie there before the wins of this fall are
  // shown.
  if (overlayController) overlayController->PlaceCascadingOverlays(CurrentCascadeData()->overlayData, false);
  HoldButton(false);
  if (postCascadePauseTime > 0 && Running()) {
    StartRoutine(PauseAfterCascade());
  } else {
    PostCascadeCheck();
  }
}

Routine CascadingWinController::PauseAfterCascade() {
  co_await Seconds(postCascadePauseTime);
  PostCascadeCheck();
}

void CascadingWinController::PostCascadeCheck() {
  // After the last fall no win cycle follows: EndCascade tells the meter what that fall has won.
  const bool isLast = currentCascadeIndex + 1 >= Count();
  WhenInControl(isLast ? &CascadingWinController::EndCascade : &CascadingWinController::StartWinCycle);
}

// Comes at the end of the course or as an interruption. The routine and the waiting action are
// dropped first, so neither goes on afterwards. isRunning turns false before the win cycle is
// interrupted, and a second call stops at it too. The index goes to the last fall before the sums
// are set, because SetRollupValues hands that fall's wins to the listeners. The callback comes
// last, when window and sums are settled.
void CascadingWinController::EndCascade() {
  StopRoutines();
  next = nullptr;
  if (cascadesCompleteCondition) cascadesCompleteCondition->SetPasses(true);
  if (!std::exchange(isRunning, false)) return;
  winCycleDelay->InterruptReset(false);
  if (dashButtonController) {
    dashButtonController->ButtonPressedEvent.Remove(this, &CascadingWinController::OnCascadeSlammed);
    dashButtonController->ReleaseControl();
  }
  if (HasCascades()) SetCascadeIndex(Count() - 1);
  SetRollupValues(true);
  SnapFinalSymbolWindow();
  CascadesCompleteEvent();
  complete.Take()();
}

void CascadingWinController::SnapFinalSymbolWindow() {
  if (!HasCascades()) return;
  reelController->SnapSymbolWindow(cascadesData->cascadeWins.back().symbolWindow, finalReelStopOffsets);
}

// The dash

// Who holds the button already is not asked again how it stands.
void CascadingWinController::HoldButton(bool enabled) {
  if (!dashButtonController) return;
  // Removed even before adding, so that two calls in a row leave one registration.
  dashButtonController->ButtonPressedEvent.Remove(this, &CascadingWinController::OnCascadeSlammed);
  if (enabled) dashButtonController->ButtonPressedEvent.Add(this, &CascadingWinController::OnCascadeSlammed);
  dashButtonController->TakeControl(enabled);
  dashButtonController->Enable(enabled);
}

// In the end the meter has the whole sum, however much of it the player has seen.
void CascadingWinController::SetRollupValues(bool isFinalCascade) {
  const CascadeWinData* const cascade = CurrentCascadeData();
  if (cascade) {
    TellEach(updateWinsListeners, "UpdateWinsList",
             [&](IManualUpdateWinsListener& listener) { listener.UpdateWinsList(cascade->winData); });
  }
  const std::int64_t whole = WinBefore() + (cascadesData ? cascadesData->totalWin : 0);
  // With 150 before, a spin of 50 and falls of 30 and 20, the sum goes to 200, then 230, and the
  // final call adds what is missing from 250, here 20. Cut short after the first win, it adds 50
  // instead.
  const std::int64_t win = isFinalCascade ? whole - currentRollupValue : cascade ? cascade->totalWin : baseWin;
  currentRollupValue += win;
  const auto cabinet = ICabinetManager::Instance();
  // Listens before the result is handed over, so that a count that ends at once isn't missed.
  if (isFinalCascade && win > 0) {
    cabinet->WinRollupCompleteEvent.AddUnique(this, &CascadingWinController::OnFinalRollupComplete);
  }
  EnableCoinRollup(isFinalCascade || IsLastRollup());
  cabinet->SetSpinResult({.TotalWinnings = static_cast<double>(currentRollupValue),
                          .SpinWinnings = static_cast<double>(win),
                          .FreePlay = cabinet->GetCurrentDashConfiguration().FreePlay});
}

void CascadingWinController::OnFinalRollupComplete(bool) {
  ICabinetManager::Instance()->WinRollupCompleteEvent.Remove(this, &CascadingWinController::OnFinalRollupComplete);
  GameLoadUtility::RunAfterGameReceivesControl({this, &CascadingWinController::GiveBack});
}

void CascadingWinController::Cleanup() {
  const CascadeWinData* const cascade = CurrentCascadeData();
  // A last fall that has won is left to OnFinalRollupComplete, so that popups don't come while the
  // meter still counts.
  if (!isRunning && !(cascade && cascade->totalWin > 0)) GiveBack();
}

void CascadingWinController::GiveBack() {
  // Cleanup and the end of the count may both lead here; the first one gives back.
  if (!std::exchange(holdsPopups, false)) return;
  EnableCoinRollup(true);
  EnablePopups(true);
}

void CascadingWinController::EnableCoinRollup(bool enable) const {
  if (!allowCoinRollupChange) return;
  const bool mayCount = !enableCoinRollupCondition || enableCoinRollupCondition->Passes();
  ICasinoManager::Instance()->EnableCoinMeterRollup(enable && mayCount);
}

void CascadingWinController::EnablePopups(bool enable) const {
  if (!allowPopupAvailablityChange) return;
  const bool mayCome = !enablePopupCondition || enablePopupCondition->Passes();
  ICasinoManager::Instance()->AllowPopups(enable && mayCome, false);
}

// Whoever comes back sees how the last spin has ended.
void CascadingWinController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  SnapFinalSymbolWindow();
  if (overlayController) overlayController->AddOverlaysToReels(true);
  if (!HasCascades()) return;
  if (overlayController) {
    // Goes over a copy, so that data replaced while overlays are placed can't pull the list away
    // from under the loop.
    for (const CascadeWinData& cascade : std::vector(cascadesData->cascadeWins)) {
      overlayController->PlaceCascadingOverlays(cascade.overlayData, true);
    }
  }
  SetCascadeIndex(Count() - 1);
  TellEach(updateWinsListeners, "UpdateWinsList", [&](IManualUpdateWinsListener& listener) {
    listener.UpdateWinsList(cascadesData->cascadeWins.back().winData);
  });
}

// The step

void DelayedCascadeWins::Describe(Fields& fields) {
  fields(NAMED(cascadingWinController, cascadeWinCycle, setIncrementScoreFalse, snapToEndResult));
}

void DelayedCascadeWins::Perform() {
  if (!cascadingWinController) return Step::InterruptReset(true);
  if (snapToEndResult) {
    cascadingWinController->SnapFinalSymbolWindow();
    return Step::InterruptReset(true);
  }
  // Set before the course starts, as that may call back within PerformCascade.
  if (std::exchange(isCascading, true)) return;
  ICabinetManager::Instance()->SetIncrementScore(true);
  cascadingWinController->PerformCascade(cascadeWinCycle, {this, &DelayedCascadeWins::OnCascadeWinsComplete});
}

void DelayedCascadeWins::OnCascadeWinsComplete() {
  isCascading = false;
  // Goes to the base directly, past the override below, so an ordinary end leaves the score
  // incrementing.
  Step::InterruptReset(true);
}

// Who cuts it short sees how it ends, and then it has ended. What the player has not seen yet is counted on.
void DelayedCascadeWins::InterruptReset(bool callDelayFinished) {
  // EndCascade leads to OnCascadeWinsComplete, which finishes the step with true;
  // callDelayFinished plays no part then.
  if (isCascading) return cascadingWinController->EndCascade();
  if (setIncrementScoreFalse) ICabinetManager::Instance()->SetIncrementScore(false);
  Step::InterruptReset(callDelayFinished);
}

}  // namespace Games::Shared
