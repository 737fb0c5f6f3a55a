/*
 * Adds up what a spin and the feature it opened have won, and hands the sum to the cabinet when
 * the feature ends. Replies pass through ForwardData, which keeps the two parts separate, while
 * forwarders bring the list of wins and the total of the opening spin. Run as a step,
 * ReturnFromFeature joins the parts and sets wayBack waiting; its PlayerIsBack event then starts
 * the win cycle and the count. The jackpot variant takes the jackpot out of the spin's part.
 */
#include "BonusCompleteDashDataUpdater.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<BonusCompleteDashDataUpdater> registeredBonusCompleteDashDataUpdater;
static const Registered<JackpotBonusCompleteDashDataUpdater> registeredJackpotBonusCompleteDashDataUpdater{
    "Games.Shared.GmjBonusCompleteDashDataUpdater"};

void BonusCompleteDashDataUpdater::Describe(Fields& fields) {
  DashDataUpdater::Describe(fields);
  fields(NAMED(winCycleController, winsForwarder, bonusInitiationTotalWinForwarder,
               startWinCycleAndRollupOnPopupComplete, bonusWinNames));
  fields("onResumeBaseGameDelayComponent", onResumeBaseGameDelay);
}

void BonusCompleteDashDataUpdater::OnCreated() {
  // Must exist before the step runs, as the return and its handler use wayBack without a check.
  wayBack = &Owner().Add<FeatureReturn>();
  wayBack->PlayerIsBack.Add(this, &BonusCompleteDashDataUpdater::PlayerIsBackHandler);
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &BonusCompleteDashDataUpdater::ForwardWinsHandler);
  if (!bonusInitiationTotalWinForwarder) return;
  bonusInitiationTotalWinForwarder->DataReceived.Add(this, &BonusCompleteDashDataUpdater::InitiatingTotalWinHandler);
}

// Whoever has closed the app at the end of a feature comes back to that end, and no further reply says what it has won.
void BonusCompleteDashDataUpdater::ForwardData(const INetworkData& resultData) {
  DashDataUpdater::ForwardData(resultData);
  if (!GameLoadUtility::GameLoaded() && resultData["SpinResult"]) {
    currentSpin.SpinWinnings = GetSpinWinnings(resultData);
    if (!settledWinPaths.empty()) HoldBackSettledWins(resultData);
  }
  // Without such paths spinWin and featureWin stay 0: BaseGameWin then uses currentSpin, and the
  // feature's total comes from the custom data alone.
  if (settledWinPaths.empty()) return;
  // Not every server settles a feature with its spin, or adds up what it wins afterwards.
  if (Integration::ValueOr<std::string>(resultData["Location"]["Game"], "Base") == "Base") {
    // A reply from the base game starts both parts afresh; a missing location counts as one. If
    // the spin wins 50 with nothing settled and the feature's replies bring 20 and 30, spinWin
    // stays 50 and featureWin goes from 0 to 20 to 50.
    spinWin = currentSpin.SpinWinnings;
    featureWin = static_cast<double>(settledWin);
  } else if (GameLoadUtility::GameLoaded()) {
    featureWin += currentSpin.SpinWinnings;
  } else {
    // The game was opened again inside the feature, so there is no running sum to add to, and both
    // parts are set outright.
    spinWin = wonBefore;
    featureWin = currentSpin.SpinWinnings;
  }
}

void BonusCompleteDashDataUpdater::PreDataForwarded(const std::string& command) {
  // The total of the opening spin has to outlast PresentationComplete, because the return still
  // needs it.
  if (command != ServerCommands::PresentationComplete) initiatingTotalWin = 0;
}

double BonusCompleteDashDataUpdater::BaseGameWin() const {
  if (bonusInitiationTotalWinForwarder) return static_cast<double>(initiatingTotalWin);
  return settledWinPaths.empty() ? currentSpin.SpinWinnings : spinWin;
}

double BonusCompleteDashDataUpdater::GetBonusTotalWin(const std::string& bonusWinName) const {
  // Missing data is logged but doesn't stop the return.
  if (!CustomData(bonusWinName)) {
    Platform::Log::Error("BonusCompleteDashDataUpdater.GetBonusTotalWin: Could not find bonus win data for " +
                         bonusWinName + "!");
  }
  return CustomTotal(bonusWinName);
}

void BonusCompleteDashDataUpdater::PerformDelayAction(const DelayCallback& delayFinished) {
  ReturnFromFeature();
  // Doesn't wait for the player to be back; wayBack sees to that after this step is over.
  delayFinished(*this);
}

std::string BonusCompleteDashDataUpdater::FeatureAmong(const WinList& wins) const {
  const auto opensFeature = [this](const Counted<IWinData>& win) {
    return std::count(bonusWinNames.begin(), bonusWinNames.end(), win->WinName) > 0;
  };
  // The order of the wins decides, not that of bonusWinNames: with names A and B and wins B, A the
  // result is B.
  const auto bonus = std::find_if(wins.begin(), wins.end(), opensFeature);
  return bonus == wins.end() ? "" : (*bonus)->WinName;
}

void BonusCompleteDashDataUpdater::ReturnFromFeature() {
  GeneralSetup();
  if (!CanUpdate()) return;
  std::string feature = WonFeature();
  // The player may have won it before he closed the game.
  const bool hasOneOnly = bonusWinNames.size() == 1 && CustomData(bonusWinNames[0]) && !CustomData("");
  if (feature.empty() && hasOneOnly) feature = bonusWinNames[0];
  // Custom data and replies may both report the same feature win, so the larger one counts rather
  // than their sum. With 500 in both and 40 from the spin the result is 540; with 0 and 300 it is
  // 340.
  const double win = std::max(GetBonusTotalWin(feature), featureWin) + BaseGameWin();
  SetReturnedWin(win, win);
  // With neither setting the cabinet knows the win, but nothing waits to show it.
  if (startWinCycleAndRollupOnPopupComplete || onResumeBaseGameDelay) CheckPerformReturnedWinCycle();
}

void BonusCompleteDashDataUpdater::SetReturnedWin(double spinWinnings, double totalWinnings) {
  currentSpin.SpinWinnings = spinWinnings;
  currentSpin.TotalWinnings = totalWinnings;
  currentSpin.FreePlay = false;
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetSpinResult(currentSpin);
  cabinet->SetIncrementScore(false);
  cabinet->SetFadeOutWinOnNewSpin(fadeOutWinOnNewSpin);
  Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(0);
}

void BonusCompleteDashDataUpdater::PlayerIsBackHandler() {
  if (onResumeBaseGameDelay) return onResumeBaseGameDelay->PerformDelayAction({});
  if (winCycleController) winCycleController->StartWinCycle();
  // The count starts even without a win cycle, and the empty callback means that nothing here
  // waits for its end.
  wayBack->PerformDelayAction({});
}

// With a jackpot

void JackpotBonusCompleteDashDataUpdater::Describe(Fields& fields) {
  BonusCompleteDashDataUpdater::Describe(fields);
  fields(NAMED(jackpotWinsForwarder, jackpotWinType, jackpotWinName));
  fields.Formerly("bonusInitiationWinsForwarder", jackpotWinsForwarder);
}

void JackpotBonusCompleteDashDataUpdater::OnStarted() {
  if (!jackpotWinsForwarder) return;
  jackpotWinsForwarder->ForwardWins.Add(this, &JackpotBonusCompleteDashDataUpdater::JackpotWinsHandler);
}

void JackpotBonusCompleteDashDataUpdater::PreDataForwarded(const std::string& command) {
  BonusCompleteDashDataUpdater::PreDataForwarded(command);
  if (command != ServerCommands::PresentationComplete) jackpotWin = 0;
}

double JackpotBonusCompleteDashDataUpdater::BaseGameWin() const {
  // The spin's win includes the jackpot. If it is 150 with a jackpot of 100, 50 remain to be added
  // to the feature's win.
  return BonusCompleteDashDataUpdater::BaseGameWin() - static_cast<double>(jackpotWin);
}

void JackpotBonusCompleteDashDataUpdater::JackpotWinsHandler(const WinList& wins) {
  // A list without a jackpot must leave 0, not the amount of an earlier spin.
  jackpotWin = 0;
  for (const auto& win : wins) {
    // A win of the right type and name but without a progressive level stays part of the spin's
    // win.
    const bool isJackpot =
        win->WinType == jackpotWinType && win->WinName == jackpotWinName && !win->ProgressiveLevelName.empty();
    if (isJackpot) jackpotWin = win->AwardValue;
  }
}

}  // namespace Games::Shared
