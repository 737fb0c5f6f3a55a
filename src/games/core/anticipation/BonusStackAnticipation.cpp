/*
 * Tracks which reels still spin and whether those that count have landed full of the bonus symbol.
 * Each landing updates the flags in allReels, from which it follows whether the reel is greeted
 * and whether the last one runs on. While it does, runningOn holds its index, and LetAllLand is
 * the common way out for the end of the time, a slam, the last landing and disabling. Greeted
 * symbols stay in a list until their animation ends, and the step waits for that list to empty.
 */
#include "BonusStackAnticipation.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<BonusStackAnticipation> registeredBonusStackAnticipation{
    "Games.PemberQuin.PemberQuinBonusAnticipationController",
    "Games.VelMora.BaseGame.Control.VMRBonusAnticipationController"};

void BonusStackAnticipation::Describe(Fields& fields) {
  fields(NAMED(reelContainer, symbolWindowForwarder, bonusSmartAnimationPlayer, bonusSymbol,
               increasedAnticipationSpinTime, aniticpationReelSpinSpeed, stopTime, anticipationAudio, smartAudioHolders,
               allReels));
}

void BonusStackAnticipation::OnStarted() {
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &BonusStackAnticipation::WindowChanged);
  }
  // Without a container no spin is followed, so nothing is greeted or held.
  if (!reelContainer) return;
  reelContainer->FirstReelStarted.Add(this, &BonusStackAnticipation::SpinStarted);
  reelContainer->ReelStarted.Add(this, &BonusStackAnticipation::ReelStarted);
  reelContainer->ReelBounced.Add(this, &BonusStackAnticipation::ReelLanded);
  reelContainer->Slammed.Add(this, &BonusStackAnticipation::ReelSlammed);
}

// Nobody would let the reels go.
void BonusStackAnticipation::OnDisabled() {
  LetAllLand();
  InterruptReset(false);
}

void BonusStackAnticipation::WindowChanged(const SymbolNames& window, bool) { shown = window; }

bool BonusStackAnticipation::HasStack(const ReelReference& reel) const {
  // A reel for which the window has no column has no stack, and neither has an empty column, of
  // which all_of alone would say yes.
  if (reel.reelIndex < 0 || reel.reelIndex >= static_cast<int>(shown.size())) return false;
  const auto& column = shown[reel.reelIndex];
  return !column.empty() && std::ranges::all_of(column, [&](const std::string& name) { return name == bonusSymbol; });
}

long BonusStackAnticipation::StillComing() const {
  return std::ranges::count_if(allReels, [](const auto& each) { return each.validBonusReel && each.isSpinning; });
}

// As far as they have landed.
bool BonusStackAnticipation::AllHaveStacks() const {
  return std::ranges::all_of(
      allReels, [this](const auto& each) { return !each.validBonusReel || each.isSpinning || HasStack(each); });
}

// The spin

void BonusStackAnticipation::SpinStarted() {
  allReelsSlammed = false;
  for (ReelReference& each : allReels) each.hasRunOn = false;
}

// One that is slammed while it winds up says it twice.
void BonusStackAnticipation::ReelStarted(int index) {
  for (ReelReference& each : allReels) {
    if (each.reelIndex == index) each.isSpinning = true;
  }
}

void BonusStackAnticipation::ReelLanded(int index) {
  const auto reel = std::ranges::find(allReels, index, &ReelReference::reelIndex);
  if (reel == allReels.end()) return;
  // Cleared first, because AllHaveStacks and StillComing below must see this reel as landed.
  reel->isSpinning = false;
  // One counting reel without a stack makes this false for the rest of the landings, so neither
  // greeting nor run follows.
  if (AllHaveStacks()) {
    if (reel->validBonusReel) Greet(*reel);
    // Also asked when a reel lands that doesn't count, since it may have been the last one in the
    // way.
    if (!allReelsSlammed && StillComing() == 1) LetLastRunOn();
  }
  if (std::ranges::none_of(allReels, &ReelReference::isSpinning)) LetAllLand();
}

void BonusStackAnticipation::Greet(const ReelReference& reel) {
  // With three sounds and three counting reels, the first to land leaves two coming and plays 3 -
  // 1 - 2 = 0, and the last plays 2. With only two sounds the first gets -1 and stays silent.
  const long sound = std::ssize(smartAudioHolders) - 1 - StillComing();
  if (sound >= 0 && smartAudioHolders[sound]) smartAudioHolders[sound]->Play();
  if (!reel.reel || !bonusSmartAnimationPlayer) return;
  for (const auto& symbol : reel.reel->DisplayingSymbols()) {
    if (!symbol) continue;
    // Listed before its animation starts, so that SymbolGreeted finds it even if it is called at
    // once.
    greeted.push_back(symbol);
    bonusSmartAnimationPlayer->PerformAnimation(*symbol, {this, &BonusStackAnticipation::SymbolGreeted});
  }
}

void BonusStackAnticipation::SymbolGreeted(ISymbolAnimationPlayer&, Symbol& symbol) {
  std::erase(greeted, Ref<Symbol>(&symbol));
  // If the step hasn't been reached yet, Perform finds the list empty later and finishes by
  // itself.
  if (greeted.empty() && IsAwaited()) Finish();
}

// Reels before it that don't count would land behind it.
void BonusStackAnticipation::LetLastRunOn() {
  // The caller has made sure that exactly one such reel is left, so the search always finds it.
  const auto last =
      std::ranges::find_if(allReels, [](const auto& each) { return each.validBonusReel && each.isSpinning; });
  const bool isNext = std::ranges::none_of(
      allReels, [&](const auto& each) { return each.isSpinning && each.reelIndex < last->reelIndex; });
  if (!isNext) return;
  // Marked on the first try, so a later landing in the same spin doesn't start a second run.
  if (!std::exchange(last->hasRunOn, true) && last->reel &&
      AnimationExtensions::EnsureClip(last->aniticpationAnimationComponent, last->aniticpationAnimation)) {
    last->aniticpationAnimationComponent->Play(last->aniticpationAnimation->name);
    Component::StartRoutine(RunOn(static_cast<int>(last - allReels.begin())));
  }
  if (anticipationAudio) anticipationAudio->Play();
}

// Holds all reels, lets this one go after increasedAnticipationSpinTime and the others stopTime
// later: by default after 1.5 and 1.75 seconds.
Routine BonusStackAnticipation::RunOn(int index) {
  const Ref<ReelBase> reel = allReels[index].reel;
  runningOn = allReels[index].reelIndex;
  reelContainer->SpinForever(true, std::vector<int>());
  reel->ModifySpinSpeed(aniticpationReelSpinSpeed, -1);
  co_await Seconds(increasedAnticipationSpinTime);
  // Checked again, as the reel may have gone during the wait.
  if (reel) reel->SpinForever(false);
  if (stopTime > 0) co_await Seconds(stopTime);
  LetAllLand();
}

void BonusStackAnticipation::LetAllLand() {
  // Does nothing unless a run is on, so it can be called from several places, and only the first
  // call releases the reels.
  if (std::exchange(runningOn, -1) < 0) return;
  // Ends the waits in RunOn, which would otherwise go on after a run that was cut short.
  StopRoutines();
  if (reelContainer) reelContainer->SpinForever(false, std::vector<int>());
}

void BonusStackAnticipation::ReelSlammed(int index) {
  allReelsSlammed = index < 0;
  // A negative index means all reels. A slam of a single other reel leaves the run alone.
  if (runningOn < 0 || (index >= 0 && index != runningOn)) return;
  for (const ReelReference& each : allReels) {
    if (!each.aniticpationAnimationComponent) continue;
    each.aniticpationAnimationComponent->Stop();
    AnimationExtensions::SampleAnimationWithoutPlaying(each.aniticpationAnimationComponent, each.aniticpationAnimation);
  }
  if (anticipationAudio) anticipationAudio->Stop(true);
  LetAllLand();
}

// The step

void BonusStackAnticipation::Perform() {
  // Otherwise SymbolGreeted finishes the step with the last symbol.
  if (greeted.empty()) Finish();
}

void BonusStackAnticipation::Rest() {
  // The list is emptied before anything is stopped, so a callback from StopAnimation can't change
  // what is being walked through.
  for (const auto& symbol : std::exchange(greeted, {})) {
    if (symbol && bonusSmartAnimationPlayer) bonusSmartAnimationPlayer->StopAnimation(*symbol);
  }
  for (const auto& sound : smartAudioHolders) {
    if (sound) sound->StopAll(true);
  }
}

}  // namespace Games::Shared
