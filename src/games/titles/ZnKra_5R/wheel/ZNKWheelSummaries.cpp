/*
 * Plays out the award of the wheel in variants that replace single steps of the course in
 * ZNKWheelSummaryBase. Control moves by callbacks: a clip, a delay or a count ends and calls the
 * next step, while flags hold the outro back until the parts that run side by side are over. The
 * full screen variants make room first and then join the base course; the free games variant has a
 * screen of its own and can leave through doors. StopSummary cuts the course short, sets the final
 * state and still reports completion.
 */
#include "ZNKWheelSummaries.h"

#include "../ActiveMultipliersHelper.h"
#include "foundation/formats/CoinUtils.h"
#include "games/core/TellEach.h"
#include "games/core/flow/StaticObjectManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::ZnKra_5R {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<ZNKWheelSummaryCredits> registeredZNKWheelSummaryCredits;
static const Registered<ZNKWheelSummaryFreeGames> registeredZNKWheelSummaryFreeGames;
static const Registered<ZNKWheelSummaryProgressive> registeredZNKWheelSummaryProgressive;
static const Registered<ZNKWheelSummaryActiveMultipliers> registeredZNKWheelSummaryActiveMultipliers;

// Coins

void ZNKWheelSummaryCredits::SummaryOutro() {
  summaryAnimationSetup->StopAllClips();
  Play(winMeterAnimationHandler, AnimationClips::Outro);
  Play(summaryAnimationSetup, AnimationClips::Outro, {this, &ZNKWheelSummaryCredits::OnSummaryTextOutroComplete});
}

// Second half of the way out: the display mode goes back once the text has left. The end of the
// full screen setup's outro then leads to cleanup and completion, at once if no setup is active.
void ZNKWheelSummaryCredits::OnSummaryTextOutroComplete() {
  Play(winMeterAnimationHandler, AnimationClips::Reset);
  RestoreDisplayMode();
  Play(ActiveFullScreenSetup(), AnimationClips::Outro, {this, &ZNKWheelSummaryCredits::OnSummaryOutroComplete});
}

void ZNKWheelSummaryCredits::StopSummary() {
  RestoreDisplayMode();
  ZNKWheelSummaryBase::StopSummary();
}

// Free games

void ZNKWheelSummaryFreeGames::Describe(Fields& fields) {
  ZNKWheelSummaryBase::Describe(fields);
  fields(NAMED(retriggerAnimationHandler, freeGamesPreviousCondition, closeDoorsDelay, openDoorsDelay,
               fadeInFreeGamesCounter));
}

void ZNKWheelSummaryFreeGames::OnDisabled() {
  ZNKWheelSummaryBase::OnDisabled();
  Reset();
}

void ZNKWheelSummaryFreeGames::Reset() {
  for (const auto& animation : {ActiveFullScreenSetup(), Screen()}) {
    ShowReset(animation);
    if (animation) animation->Cleanup();
  }
}

void ZNKWheelSummaryFreeGames::InitializeSummary() {
  Play(Screen(), AnimationClips::Reset);
  SetTextValues();
}

void ZNKWheelSummaryFreeGames::StartSummary() {
  loopComplete = rollupComplete = freeGamesCounterRollupComplete = false;
  if (winMeterTextValue) winMeterTextValue->text.clear();
  Play(Screen(), AnimationClips::Intro, {this, &ZNKWheelSummaryFreeGames::OnIntroComplete});
}

// Unlike the base, this doesn't listen to the cabinet, so the rollup is reported by the end of the
// text count, through RolledUp. The loop still ends in the base's OnLoopComplete, which calls the
// CheckStartOutro below.
void ZNKWheelSummaryFreeGames::OnIntroComplete() {
  Play(Screen(), AnimationClips::Loop, {this, &ZNKWheelSummaryFreeGames::OnLoopComplete});
  SetWinMeter(true);
}

// The number of games counts up after the coins. Without a counter, or outside the free games,
// that part is marked as done at once, or CheckStartOutro would wait for it forever.
void ZNKWheelSummaryFreeGames::OnWinMeterRollupComplete(bool) {
  rollupComplete = true;
  const auto counter = Shared::StaticObjectManager::GetObject<FreeGamesCounter>();
  if (!counter || !InFreeGames()) return OnCounterRollupComplete();
  counter->RollupTotalGamesText({this, &ZNKWheelSummaryFreeGames::OnCounterRollupComplete});
}

void ZNKWheelSummaryFreeGames::OnCounterRollupComplete() {
  freeGamesCounterRollupComplete = true;
  CheckStartOutro();
}

void ZNKWheelSummaryFreeGames::CheckStartOutro() {
  if (!rollupComplete || !loopComplete || !freeGamesCounterRollupComplete) return;
  loopComplete = rollupComplete = freeGamesCounterRollupComplete = false;
  // Without a condition that passes, completion is reported at once and the screen stays as it is,
  // since CleanupSummary does nothing in this class.
  if (freeGamesPreviousCondition && freeGamesPreviousCondition.Passes()) {
    SummaryOutro();
  } else {
    InvokeSummaryComplete();
  }
}

void ZNKWheelSummaryFreeGames::SummaryOutro() {
  if (!InFreeGames()) return OnSummaryOutroComplete();
  closeDoorsDelay->PerformDelayAction({this, &ZNKWheelSummaryFreeGames::OnDoorsClosedComplete});
}

void ZNKWheelSummaryFreeGames::OnDoorsClosedComplete(IDelayElement&) {
  Reset();
  Play(winMeterAnimationHandler, AnimationClips::Reset);
  DelayObject(changeDisplayModeFg)->PerformDelayAction({this, &ZNKWheelSummaryFreeGames::OnDisplayModeChanged});
}

void ZNKWheelSummaryFreeGames::OnDisplayModeChanged(IDelayElement&) {
  openDoorsDelay->PerformDelayAction({this, &ZNKWheelSummaryFreeGames::OnDoorsOpenedComplete});
}

// Replaces the base's StopSummary without calling it, so a change to the steps they share has to
// be made in both. HearCabinet(false) isn't needed, as OnIntroComplete didn't subscribe.
void ZNKWheelSummaryFreeGames::StopSummary() {
  StopRoutines();
  if (const auto sound = SoundOf(rollupSounds)) sound->Stop(false);
  loopComplete = rollupComplete = freeGamesCounterRollupComplete = false;
  ShowReset(Screen());
  if (InFreeGames()) RestoreDisplayMode();
  SetWinMeter(false);
  ICabinetManager::Instance()->SetRollupEnabled(true);
  fadeInFreeGamesCounter->PerformDelayAction({});
  fadeInFreeGamesCounter->InterruptReset(false);
  if (const auto counter = Shared::StaticObjectManager::GetObject<FreeGamesCounter>()) counter->SnapTotalGamesText();
  // OnEnabled hides the meter and RollUp shows it. After a stop that comes before RollUp, the
  // final amount would otherwise stay hidden.
  if (winMeterParent) winMeterParent->SetActive(true);
  InvokeSummaryComplete();
}

// The whole screen

void ZNKFullScreenWheelSummary::Describe(Fields& fields) {
  ZNKWheelSummaryBase::Describe(fields);
  fields(NAMED(summaryBackgroundSetup, changeDisplayMode));
}

void ZNKFullScreenWheelSummary::StartSummary() {
  Play(spinButtonAnimationHandler, AnimationClips::Reset);
  Play(summaryBackgroundSetup, AnimationClips::Intro);
  Play(spinButtonAnimationHandler, AnimationClips::Outro);
  // The base's StartSummary, which clears the flags and plays the intro, waits until there is
  // room: the callback calls StartIntro, where subclasses hook in.
  RoomMaker()->PerformDelayAction({this, &ZNKFullScreenWheelSummary::OnDisplayModeChanged});
}

void ZNKFullScreenWheelSummary::SummaryOutro() {
  summaryAnimationSetup->StopAllClips();
  Play(summaryAnimationSetup, AnimationClips::Outro);
  Play(summaryBackgroundSetup, AnimationClips::Outro, {this, &ZNKFullScreenWheelSummary::OnSummaryOutroComplete});
}

void ZNKFullScreenWheelSummary::StopSummary() {
  // RoomMaker chooses anew by InFreeGames, so this reaches the step that StartSummary set going as
  // long as the location is still of the same kind.
  RoomMaker()->InterruptReset(false);
  ShowReset(summaryBackgroundSetup);
  ZNKWheelSummaryBase::StopSummary();
}

void ZNKFullScreenWheelSummary::CleanupSummary() {
  ShowReset(summaryAnimationSetup);
  summaryAnimationSetup->Cleanup();
  if (summaryBackgroundSetup) summaryBackgroundSetup->Cleanup();
  Play(spinButtonAnimationHandler, AnimationClips::Reset);
}

// The jackpot

void ZNKWheelSummaryProgressive::Describe(Fields& fields) {
  ZNKFullScreenWheelSummary::Describe(fields);
  fields(NAMED(jackpotMusic, bonusMusic, coinsFallingSound, winThresholdsHelper));
}

Ref<CoinPotController> ZNKWheelSummaryProgressive::Pot() {
  return Shared::StaticObjectManager::GetObject<CoinPotController>();
}

// A stop by the screen controller runs this twice, from StopSummary and from CleanupSummary, so it
// may find the pot already empty.
void ZNKWheelSummaryProgressive::EmptyPot() {
  const auto pot = Pot();
  if (!pot) return;
  pot->SlamJackpotAnimations();
  pot->ClearCoinsInPot();
}

void ZNKWheelSummaryProgressive::OnDisabled() {
  ZNKFullScreenWheelSummary::OnDisabled();
  // PlayJackpotMusic lifts the muting in its last line, which isn't reached when the routine is
  // cut off, so disabling has to lift it too.
  ICabinetManager::Instance()->MuteRollupSounds(false);
}

void ZNKWheelSummaryProgressive::SetTextValues() {
  if (!wheelBonusParameters) return;
  const std::string jackpot = Integration::CoinUtils::ConvertNumberToCoinString(wheelBonusParameters->TotalBonusWin);
  for (const auto& textArea : creditValueTextAreas) textArea->text = jackpot;
}

void ZNKWheelSummaryProgressive::StartIntro() {
  ZNKFullScreenWheelSummary::StartIntro();
  if (const auto pot = Pot()) pot->StartJackpotIntro();
}

void ZNKWheelSummaryProgressive::OnIntroComplete() {
  if (coinsFallingSound) coinsFallingSound->Play();
  StartRoutine(PlayJackpotMusic());
  if (winThresholdsHelper) winThresholdsHelper->PerformDelayAction({});
  ZNKFullScreenWheelSummary::OnIntroComplete();
  const auto pot = Pot();
  if (!pot) return;
  pot->StartJackpotLoop();
  pot->ClearCoinsInPot();
}

Routine ZNKWheelSummaryProgressive::PlayJackpotMusic() {
  // Each start volume is worked out from its target, so the targets must be the ends of the range:
  // 0 or 0.8 for the bonus music, 0 or 1 for the jackpot music. fade(0, 1, 0.5f) takes the bonus
  // music from 0.8 to 0 and the jackpot music from 0 to 1; the second call runs both back.
  const auto fade = [this](float bonus, float jackpot, float seconds) {
    if (bonusMusic) bonusMusic->StartFade(bonusVolume - bonus, bonus, seconds);
    if (jackpotMusic) jackpotMusic->StartFade(1 - jackpot, jackpot, seconds);
  };
  ICabinetManager::Instance()->MuteRollupSounds(true);
  fade(0, 1, 0.5f);
  // The wait includes the fade of half a second, so the jackpot music has about 4 seconds at full
  // volume. With the 2 seconds of fading back, the rollup sounds are muted for 6.5 seconds.
  co_await Seconds(4.5);
  fade(bonusVolume, 0, 2);
  co_await Seconds(2);
  ICabinetManager::Instance()->MuteRollupSounds(false);
}

void ZNKWheelSummaryProgressive::OnWinMeterRollupComplete(bool interrupted) {
  ZNKFullScreenWheelSummary::OnWinMeterRollupComplete(interrupted);
  if (winThresholdsHelper) winThresholdsHelper->Cleanup();
}

void ZNKWheelSummaryProgressive::SummaryOutro() {
  if (coinsFallingSound) coinsFallingSound->Stop(false);
  const auto pot = Pot();
  if (!pot) return OnPotOutroComplete();
  pot->StartJackpotOutro({this, &ZNKWheelSummaryProgressive::OnPotOutroComplete});
}

void ZNKWheelSummaryProgressive::StopSummary() {
  EmptyPot();
  ICabinetManager::Instance()->MuteRollupSounds(false);
  if (winThresholdsHelper) winThresholdsHelper->Cleanup();
  if (jackpotMusic) jackpotMusic->Stop(false);
  if (bonusMusic) {
    // The fade is stopped first, or it could go on changing the volume set below. A stop during
    // the jackpot music would otherwise leave the bonus music turned down.
    bonusMusic->StopCurrentFade(false);
    bonusMusic->SetPlaybackVolume(bonusVolume);
  }
  if (coinsFallingSound) coinsFallingSound->Stop(false);
  ZNKFullScreenWheelSummary::StopSummary();
}

void ZNKWheelSummaryProgressive::CleanupSummary() {
  EmptyPot();
  ZNKFullScreenWheelSummary::CleanupSummary();
}

// Multipliers

static void AskWindows(ActiveMultiplierUpdateBehavior behavior, const Event<>& shown = {}) {
  // Without a helper the event is raised at once, so whoever waits for the windows still goes on.
  if (const auto windows = Shared::StaticObjectManager::GetObject<ActiveMultipliersHelper>()) {
    windows->UpdateMultipliers(behavior, shown);
  } else {
    shown();
  }
}

void ZNKWheelSummaryActiveMultipliers::Describe(Fields& fields) {
  ZNKFullScreenWheelSummary::Describe(fields);
  fields(NAMED(symbolAnimations, whooshSounds));
}

void ZNKWheelSummaryActiveMultipliers::InitializeSummary() {
  ZNKFullScreenWheelSummary::InitializeSummary();
  for (const SymbolAnimation& symbol : symbolAnimations) symbol.Initialize();
  for (const SymbolAnimation& symbol : symbolAnimations) symbol.programaticAnimationObject->Cleanup();
}

void ZNKWheelSummaryActiveMultipliers::OnIntroComplete() {
  // Cleared before anything starts, as both halves can report within this call: the windows when
  // there is no helper, the symbols when the list is empty.
  activeMultiplierWindowPresentationComplete = activeMultiplierSymbolPresentationComplete = false;
  HearCabinet(true);
  summaryAnimationSetup->StopAllClips();
  Play(summaryAnimationSetup, AnimationClips::Loop, {this, &ZNKWheelSummaryActiveMultipliers::OnLoopComplete});
  AskWindows(ActiveMultiplierUpdateBehavior::Summary, {this, &ZNKWheelSummaryActiveMultipliers::OnWindowsShown});
  if (symbolAnimations.empty()) return OnSymbolsArrived();
  // The last entry stands for all of them, so no earlier symbol should take longer to arrive.
  // AddUnique matters because a summary that ends normally leaves the handler in place, and the
  // next run would add it again.
  symbolAnimations.back().programaticAnimationObject->AnimationFinished.AddUnique(
      this, &ZNKWheelSummaryActiveMultipliers::OnSymbolsArrived);
  StartRoutine(SendSymbols());
}

Routine ZNKWheelSummaryActiveMultipliers::SendSymbols() {
  for (size_t i = 0; i < symbolAnimations.size(); ++i) {
    co_await Seconds(symbolAnimations[i].startDelay);
    // The index runs on from one summary to the next: with two sounds and three symbols the first
    // run plays 0, 1, 0 and the second begins with 1.
    if (!whooshSounds.empty()) whooshSounds[whooshSoundIndex++ % whooshSounds.size()]->Play();
    // Initialized again just before it flies, so that it heads for where endPos is now, not where
    // it was in InitializeSummary.
    symbolAnimations[i].Initialize();
    symbolAnimations[i].programaticAnimationObject->Play();
  }
}

void ZNKWheelSummaryActiveMultipliers::OnWindowsShown() {
  activeMultiplierWindowPresentationComplete = true;
  CountWhenAllAreThere();
}

void ZNKWheelSummaryActiveMultipliers::OnSymbolsArrived() {
  activeMultiplierSymbolPresentationComplete = true;
  CountWhenAllAreThere();
}

void ZNKWheelSummaryActiveMultipliers::CountWhenAllAreThere() {
  if (!activeMultiplierWindowPresentationComplete || !activeMultiplierSymbolPresentationComplete) return;
  activeMultiplierWindowPresentationComplete = activeMultiplierSymbolPresentationComplete = false;
  SetWinMeter(true);
}

void ZNKWheelSummaryActiveMultipliers::StopSummary() {
  StopRoutines();
  if (!symbolAnimations.empty()) {
    // The handler goes before the symbols are stopped, so that an end raised by Stop can't pass
    // for an arrival and start the count.
    symbolAnimations.back().programaticAnimationObject->AnimationFinished.Remove(
        this, &ZNKWheelSummaryActiveMultipliers::OnSymbolsArrived);
  }
  for (const SymbolAnimation& symbol : symbolAnimations) symbol.programaticAnimationObject->Stop();
  AskWindows(ActiveMultiplierUpdateBehavior::StopSummary);
  AskWindows(ActiveMultiplierUpdateBehavior::SnapUpdate);
  ZNKFullScreenWheelSummary::StopSummary();
}

void ZNKWheelSummaryActiveMultipliers::CleanupSummary() {
  StopRoutines();
  ZNKFullScreenWheelSummary::CleanupSummary();  // the guests' places count on a panel of full size
  for (const SymbolAnimation& symbol : symbolAnimations) symbol.programaticAnimationObject->Cleanup();
}

}  // namespace Games::ZnKra_5R
