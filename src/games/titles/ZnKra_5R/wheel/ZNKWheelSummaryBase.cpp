/*
 * Takes a wheel award from the received parameters through intro, loop, count and outro to
 * SummaryComplete. The loop and the count run side by side, and each sets a flag; CheckStartOutro
 * goes on when both are set. The amount is counted twice at the same time, in the label here and
 * on the cabinet, from figures worked out once in SetWinMeter. Callers use InitializeSummary
 * before StartSummary, and StopSummary to jump to the final amounts. Without parameters the win
 * counts as zero.
 */
#include "ZNKWheelSummaryBase.h"

#include "foundation/formats/CoinUtils.h"
#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/flow/StaticObjectManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::ZnKra_5R {

using namespace Integration::CabinetInterface;
using Integration::CoinUtils;
using Integration::NumberAbbreviationUtility;

void ZNKWheelSummaryBase::Describe(Fields& fields) {
  fields(NAMED(wheelBonusData, featureNameForwarder, summaryAnimationSetup, spinButtonAnimationHandler,
               winMeterAnimationHandler, winMeterParent, winMeterTextValue, creditValueTextAreas, fullScreenSetups,
               changeDisplayModeFg, rollupSounds, rollupTerminators));
}

void ZNKWheelSummaryBase::OnEnabled() {
  if (winMeterParent) winMeterParent->SetActive(false);
  wheelBonusData->DataReceived.Add(this, &ZNKWheelSummaryBase::WheelParametersReceived);
}

void ZNKWheelSummaryBase::OnDisabled() {
  wheelBonusData->DataReceived.Remove(this, &ZNKWheelSummaryBase::WheelParametersReceived);
}

// The course of a summary

void ZNKWheelSummaryBase::InitializeSummary() {
  ShowReset(summaryAnimationSetup);
  SetTextValues();
}

void ZNKWheelSummaryBase::StartSummary() {
  loopComplete = rollupComplete = false;
  if (winMeterTextValue) winMeterTextValue->text.clear();
  Play(summaryAnimationSetup, AnimationClips::Intro, {this, &ZNKWheelSummaryBase::OnIntroComplete});
}

void ZNKWheelSummaryBase::OnIntroComplete() {
  // Listening starts before SetWinMeter sets the cabinet going, or a count that ends at once would
  // be missed.
  HearCabinet(true);
  Play(summaryAnimationSetup, AnimationClips::Loop, {this, &ZNKWheelSummaryBase::OnLoopComplete});
  SetWinMeter(true);
}

void ZNKWheelSummaryBase::OnLoopComplete() {
  loopComplete = true;
  CheckStartOutro();
}

// Both the cabinet's event and the label's own count, through RolledUp, lead here. The first to
// arrive counts as the end of the rollup, and the cabinet is no longer listened to after that.
void ZNKWheelSummaryBase::OnWinMeterRollupComplete(bool) {
  HearCabinet(false);
  rollupComplete = true;
  CheckStartOutro();
}

void ZNKWheelSummaryBase::CheckStartOutro() {
  if (!loopComplete || !rollupComplete) return;
  loopComplete = rollupComplete = false;
  SummaryOutro();
}

void ZNKWheelSummaryBase::SummaryOutro() {
  summaryAnimationSetup->StopAllClips();
  Play(summaryAnimationSetup, AnimationClips::Outro);
  Play(ActiveFullScreenSetup(), AnimationClips::Outro, {this, &ZNKWheelSummaryBase::OnSummaryOutroComplete});
}

void ZNKWheelSummaryBase::OnSummaryOutroComplete() {
  CleanupSummary();
  InvokeSummaryComplete();
}

void ZNKWheelSummaryBase::CleanupSummary() {
  Play(ActiveFullScreenSetup(), AnimationClips::Reset);
  ShowReset(summaryAnimationSetup);
  summaryAnimationSetup->Cleanup();
}

void ZNKWheelSummaryBase::StopSummary() {
  StopRoutines();
  if (const auto sound = SoundOf(rollupSounds)) sound->Stop(false);
  // Must come before SlamRollup: if ending the rollup raises the cabinet's event, a subscription
  // still in place would mark the count as complete in the middle of the stop.
  HearCabinet(false);
  loopComplete = rollupComplete = false;
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SlamRollup();
  ShowReset(summaryAnimationSetup);
  SetWinMeter(false);
  cabinet->SetRollupEnabled(true);
  InvokeSummaryComplete();
}

// The coins

void ZNKWheelSummaryBase::SetTextValues() {
  if (!wheelBonusParameters) return;
  const std::string award = ShortCoins(wheelBonusParameters->TotalBonusWin);
  for (const auto& textArea : creditValueTextAreas) textArea->text = award;
}

int ZNKWheelSummaryBase::GetWinthreshold(std::int64_t betAmount) const {
  // Goes up a step while the win is above 25, 50 and 75 times the bet. With a bet of 100, a win of
  // 6000 is above 2500 and 5000 but not 7500, which gives 3; exactly 2500 stays at 1. With a bet
  // of 0, a win above 0 gives 4.
  int threshold = 1;
  while (threshold < 4 && wheelBonusParameters && wheelBonusParameters->TotalBonusWin > threshold * 25 * betAmount) {
    ++threshold;
  }
  return threshold;
}

std::int64_t ZNKWheelSummaryBase::FreeGamesWin() const {
  const auto freeGames = Shared::StaticObjectManager::GetObject<FreeGamesParametersForwarder>();
  return freeGames && InFreeGames() ? freeGames->CurrentData().TotalBonusWin : 0;
}

std::int64_t ZNKWheelSummaryBase::InitiatingWin() const {
  return wheelBonusParameters ? std::max<std::int64_t>(wheelBonusParameters->InitiatingFreeGameWin, 0) : 0;
}

// Of the base game. The dash has counted it when the wheel comes, and goes on from there.
double ZNKWheelSummaryBase::WinBefore() const {
  return wheelBonusParameters ? static_cast<double>(wheelBonusParameters->TotalBaseGameWin) : 0;
}

// The win of the spin that has led here is counted elsewhere.
ZNKWheelSummaryBase::WinAmounts ZNKWheelSummaryBase::Amounts() const {
  // With an award of 500, 2000 won in the free games so far and an initiating win of 300, the end
  // is 1700 and the start 1200. The free games total must therefore already contain the award.
  // Outside the free games it counts from 0 to 500.
  const std::int64_t award = wheelBonusParameters ? wheelBonusParameters->TotalBonusWin : 0;
  const std::int64_t soFar = FreeGamesWin();
  const std::int64_t end = soFar != 0 ? soFar - InitiatingWin() : award;
  return {end - award, end};
}

void ZNKWheelSummaryBase::SetWinMeter(bool rollup) {
  const WinAmounts amounts = Amounts();
  const int threshold = GetWinthreshold(TotalBet());
  if (winMeterTextValue) {
    winMeterTextValue->text = CoinUtils::ConvertNumberToCoinString(rollup ? amounts.start : amounts.end);
    if (rollup) StartRoutine(RollUp(amounts, static_cast<float>(threshold)));
  }
  const auto cabinet = ICabinetManager::Instance();
  cabinet->SetIncrementScore(true);
  cabinet->SetRollupEnabled(true);
  cabinet->SetSpinResult({WinBefore() + static_cast<double>(amounts.end),
                          static_cast<double>(amounts.end - amounts.start), true, threshold});
  // StopSummary comes here a second time, perhaps before the first rollup has ended, and AddUnique
  // keeps that from subscribing twice.
  cabinet->WinRollupCompleteEvent.AddUnique(this, &ZNKWheelSummaryBase::CabinetRollupComplete);
  cabinet->PlayWinRollupAnimation();
  if (!rollup) cabinet->SlamRollup();
  // After a snap this leaves the rollup switched off, and the StopSummary methods switch it on
  // again afterwards.
  cabinet->SetRollupEnabled(rollup);
}

// The free games go on with what they have won by now.
void ZNKWheelSummaryBase::CabinetRollupComplete(bool) {
  // Runs once per rollup, as it takes itself off. It puts back the initiating win that Amounts
  // left out: in the example there, with 200 from the base game, the total goes from 1900 to 2200.
  // Outside the free games it falls back to the base game's win.
  const auto cabinet = ICabinetManager::Instance();
  cabinet->WinRollupCompleteEvent.Remove(this, &ZNKWheelSummaryBase::CabinetRollupComplete);
  const std::int64_t initiatingWin = InitiatingWin();
  cabinet->SetSpinResult({WinBefore() + static_cast<double>(FreeGamesWin()), static_cast<double>(initiatingWin), true,
                          GetWinthreshold(initiatingWin)});
}

void ZNKWheelSummaryBase::HearCabinet(bool hear) {
  auto& complete = ICabinetManager::Instance()->WinRollupCompleteEvent;
  complete.Remove(this, &ZNKWheelSummaryBase::OnWinMeterRollupComplete);
  if (hear) complete.Add(this, &ZNKWheelSummaryBase::OnWinMeterRollupComplete);
}

// Needs winMeterTextValue, which SetWinMeter checks before it starts this. The sound and the count
// wait for the meter's intro, so the whole takes longer than the duration.
Routine ZNKWheelSummaryBase::RollUp(WinAmounts amounts, float duration) {
  if (winMeterParent) winMeterParent->SetActive(true);
  if (winMeterAnimationHandler) {
    const float seconds = winMeterAnimationHandler->PlayClip(AnimationClips::Intro);
    co_await Seconds(seconds);
  }
  if (const auto sound = SoundOf(rollupSounds)) sound->Play();
  StartRoutine(CoinUtils::IterateCoinChange(*winMeterTextValue, amounts.start, amounts.end, duration,
                                            {this, &ZNKWheelSummaryBase::RolledUp}));
}

void ZNKWheelSummaryBase::RolledUp() {
  if (const auto sound = SoundOf(rollupSounds)) sound->Stop(false);
  if (const auto sound = SoundOf(rollupTerminators)) sound->Play();
  OnWinMeterRollupComplete(true);
}

Ref<AudioHolder> ZNKWheelSummaryBase::SoundOf(const std::vector<Ref<AudioHolder>>& sounds) const {
  // The threshold is the index itself and starts at 1, so entry 0 is not used and four levels need
  // five entries. A jackpot's 5 runs past such a list and gives no sound.
  const auto threshold = static_cast<size_t>(GetWinthreshold(TotalBet()));
  return threshold < sounds.size() ? sounds[threshold] : nullptr;
}

// The screen

bool ZNKWheelSummaryBase::InFreeGames() const {
  return featureNameForwarder && featureNameForwarder->CurrentLocation().find("FreeGames") != std::string::npos;
}

void ZNKWheelSummaryBase::RestoreDisplayMode() const {
  if (!InFreeGames()) {
    ICabinetManager::Instance()->GamePanelManager()->ChangeDisplayMode(GamePanelDisplayMode::Default,
                                                                       DisplayModeChangeBehavior::Animate);
  } else if (changeDisplayModeFg) {
    changeDisplayModeFg->PerformDelayAction({});
  }
}

void ZNKWheelSummaryBase::Play(const Ref<AnimationHandler>& animation, AnimationClips clip, const Event<>& complete) {
  if (animation) {
    animation->PlayClip(clip, complete);
  } else {
    complete();
  }
}

void ZNKWheelSummaryBase::ShowReset(const Ref<AnimationHandler>& animation) {
  if (!animation) return;
  animation->StopAllClips();
  animation->ResetClip(AnimationClips::Reset);
}

Ref<AnimationHandler> ZNKWheelSummaryBase::ActiveFullScreenSetup() const {
  // The order of the list decides when several setups are active, and empty entries are skipped.
  const auto found = std::find_if(fullScreenSetups.begin(), fullScreenSetups.end(),
                                  [](const auto& setup) { return setup && setup->IsAnimationObjectActive(); });
  return found == fullScreenSetups.end() ? nullptr : *found;
}

}  // namespace Games::ZnKra_5R
