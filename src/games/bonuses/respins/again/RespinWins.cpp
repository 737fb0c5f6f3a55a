/*
 * Shows and counts what a respin wins. The payline container passes its calls to a second
 * container during a respin and repeats that one's events as its own, so that listeners need to
 * know only one. The win cycle uses such events to play a sound with the first line only. The dash
 * updater adds up the wins of spins that belong to one bet.
 */
#include "RespinWins.h"

#include "base/TakeValue.h"

namespace Games::Shared {

static const Registered<RespinPaylineContainer> registeredRespinPaylineContainer{
    "Games._Cascarel_ReSpin.Control.RespinPaylineContainer"};
static const Registered<RespinWinCycleController> registeredRespinWinCycleController{
    "Games._Cascarel_ReSpin.Control.RespinWinCycleController"};
static const Registered<RespinDashDataUpdater> registeredRespinDashDataUpdater{
    "Games._Cascarel_ReSpin.Control.RespinDashDataUpdater"};

void RespinPaylineContainer::Describe(Fields& fields) {
  LegacyPaylineContainer::Describe(fields);
  fields(NAMED(respinController, respinPaylineContainer));
}

void RespinPaylineContainer::OnStarted() {
  if (respinPaylineContainer) {
    respinPaylineContainer->PaylineShown.Add({this, [this](int line) { PaylineShown(line); }});
    respinPaylineContainer->PaylineHidden.Add({this, [this](int line) { PaylineHidden(line); }});
  }
  LegacyPaylineContainer::OnStarted();
}

bool RespinPaylineContainer::ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) {
  // The second container is used unchecked here, so InRespin() must not hold without one.
  return InRespin() ? respinPaylineContainer->ShowPayline(paylineNumber, winIndexes)
                    : LegacyPaylineContainer::ShowPayline(paylineNumber, winIndexes);
}

bool RespinPaylineContainer::ShowAllPaylines() {
  return InRespin() ? respinPaylineContainer->ShowAllPaylines() : LegacyPaylineContainer::ShowAllPaylines();
}

// The respin may be over before its lines are gone: these always go.
bool RespinPaylineContainer::HidePayline(int paylineNumber) {
  // Hidden in a statement of its own, so that both containers are always asked. One that had the
  // line is enough for true.
  const bool hidden = respinPaylineContainer && respinPaylineContainer->HidePayline(paylineNumber);
  return LegacyPaylineContainer::HidePayline(paylineNumber) || hidden;
}

bool RespinPaylineContainer::HideAllPaylines(bool hideAllWinBoxes) {
  // The second container always gives up its win boxes too; the caller's choice counts for this
  // one only.
  const bool hidden = respinPaylineContainer && respinPaylineContainer->HideAllPaylines(true);
  return LegacyPaylineContainer::HideAllPaylines(hideAllWinBoxes) || hidden;
}

Color RespinPaylineContainer::GetPaylineColor(int paylineNumber) const {
  return InRespin() ? respinPaylineContainer->GetPaylineColor(paylineNumber)
                    : LegacyPaylineContainer::GetPaylineColor(paylineNumber);
}

void RespinWinCycleController::Describe(Fields& fields) {
  WinCycleController::Describe(fields);
  fields(NAMED(respinController, respinLineWinSound));
}

void RespinWinCycleController::OnDisabled() {
  WinCycleController::OnDisabled();
  heldClips.ReleaseAll();
  paylineContainer->PaylineShown.Remove(this, &RespinWinCycleController::PaylineContainer_PaylineShown);
  paylineContainer->PaylineHidden.Remove(this, &RespinWinCycleController::PaylineContainer_PaylineHidden);
}

bool RespinWinCycleController::StartWinCycle() {
  // The cycle can start many times before OnDisabled removes the handlers, hence AddUnique.
  paylineContainer->PaylineShown.AddUnique(this, &RespinWinCycleController::PaylineContainer_PaylineShown);
  paylineContainer->PaylineHidden.AddUnique(this, &RespinWinCycleController::PaylineContainer_PaylineHidden);
  // Set before the base class starts, in case it shows the first line right away.
  playSoundOnFirstPayline = true;
  savedPaylineIndex = -1;
  return WinCycleController::StartWinCycle();
}

void RespinWinCycleController::StopWinCycle() {
  // Goes first, so that a line hidden by it still matches savedPaylineIndex and its sound is
  // stopped.
  WinCycleController::StopWinCycle();
  playSoundOnFirstPayline = false;
  savedPaylineIndex = -1;
}

void RespinWinCycleController::PaylineContainer_PaylineShown(int paylineIndex) {
  if (!respinController->IsPlaying() || !respinLineWinSound || !std::exchange(playSoundOnFirstPayline, false)) return;
  savedPaylineIndex = paylineIndex;
  GameLayerAudio::Grouping().PlayClip(respinLineWinSound->SoundId());
}

void RespinWinCycleController::PaylineContainer_PaylineHidden(int paylineIndex) {
  if (savedPaylineIndex < 0 || paylineIndex != savedPaylineIndex) return;
  savedPaylineIndex = -1;
  GameLayerAudio::Grouping().StopAllPlayback(respinLineWinSound->SoundId());
}

void RespinDashDataUpdater::ForwardData(const INetworkData& resultData) {
  // Here freePlay is still what the previous reply said of this spin; the new value is read only
  // afterwards. A paid spin wins 5 and announces the same bet: the sum is 5. The next wins 3: the
  // sum is 8. If that one announces no other, the spin after it starts from 0.
  wonSoFar = (freePlay ? wonSoFar : 0) + GetSpinWinnings(resultData);
  currentSpin.TotalWinnings = WonInAll();
  Integration::TakeValue(resultData["NextLocation"]["UseSameBet"], freePlay);
  fadeOutWinOnNewSpin = !freePlay;
  LegacyDashDataUpdater::ForwardData(resultData);
}

double RespinDashDataUpdater::WonInAll() const {
  const double told = LegacyDashDataUpdater::WonInAll();
  // A total from the base class wins over the own sum: told 12 gives 12, told 0 with 8 added up
  // gives 8.
  return told > 0 ? told : wonSoFar;
}

}  // namespace Games::Shared
