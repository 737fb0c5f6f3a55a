/*
 * Answers reels as they land while a bonus is still possible. The controller ties its handlers to
 * reel and symbol window events for as long as it is enabled. One presentation keeps the next reel
 * spinning under a light and a sound, lets it go, and then shows whether that reel contributes.
 * The other gives a contributing reel its hit sound and animates the bonus symbol on it. Both ask
 * applicablePatterns about the reel, and both have a Cleanup for what they have started.
 */
#include "VaskyAnticipation.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"
#include "platform/Log.h"

namespace Games::TembroVasky {

static const Registered<VaskyAnticipationController> registeredVaskyAnticipationController;
static const Registered<VaskyBonusAnticipationPresentation> registeredVaskyBonusAnticipationPresentation;
static const Registered<VaskyBonusSmartPresentation> registeredVaskyBonusSmartPresentation;

void VaskyAnticipationController::OnCreated() {
  FindPatterns();
  // The list gets one entry for each reel, so reelContainer has to be set by now.
  stoppedReels = MakeCounted<std::vector<bool>>(reelContainer->ReelCount());
}

void VaskyAnticipationController::OnEnabled() {
  symbolWindowForwarder->SymbolWindowChanged.Add(
      this, &VaskyAnticipationController::SymbolWindowForwarder_SymbolWindowChanged);
  reelContainer->AllReelsStarted.Add(this, &VaskyAnticipationController::ReelContainer_FirstReelStarted);
  reelContainer->ReelBounced.Add(this, &VaskyAnticipationController::ReelContainer_ReelBounced);
  reelContainer->ReelStopped.Add(this, &VaskyAnticipationController::ReelContainer_ReelStopped);
}

void VaskyAnticipationController::OnDisabled() {
  // The forwarder and the container are checked apart, so that a missing forwarder doesn't keep
  // the three reel handlers from being removed.
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Remove(
        this, &VaskyAnticipationController::SymbolWindowForwarder_SymbolWindowChanged);
  }
  if (!reelContainer) return;
  reelContainer->AllReelsStarted.Remove(this, &VaskyAnticipationController::ReelContainer_FirstReelStarted);
  reelContainer->ReelBounced.Remove(this, &VaskyAnticipationController::ReelContainer_ReelBounced);
  reelContainer->ReelStopped.Remove(this, &VaskyAnticipationController::ReelContainer_ReelStopped);
}

// The next reel

void VaskyBonusAnticipationPresentation::Describe(Fields& fields) {
  ExtendedReelSpinPresentation::Describe(fields);
  fields(NAMED(animationReels, anticipationSpinAnimation, anticipationSuccessAnimation, anticipationResetAnimation,
               anticipationSpinSound, anticipationSuccessSound));
}

bool VaskyBonusAnticipationPresentation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  // The result comes first, because preparing a next reel empties reelToAntic through Cleanup, and
  // the landed reel would be forgotten.
  if (reelToAntic && reelToAntic->reelIndex == stoppedReel) ShowResult();
  return ExtendedReelSpinPresentation::Perform(stoppedReel, allReelsSlammed, lastReel);
}

void VaskyBonusAnticipationPresentation::ChooseReel(int reel) {
  const auto found = std::ranges::find(animationReels, reel, &AnticipationReel::reelIndex);
  // A reel without an entry leaves reelToAntic as it was, so the caller runs Cleanup first.
  if (found != animationReels.end()) reelToAntic = *found;
}

void VaskyBonusAnticipationPresentation::PerformNextReelAnticipation(int reelToAnticipate,
                                                                     const Ref<IAnticipationPattern>& pattern) {
  Cleanup();
  ChooseReel(reelToAnticipate);
  if (reelToAntic) ExtendedReelSpinPresentation::PerformNextReelAnticipation(reelToAnticipate, pattern);
}

Routine VaskyBonusAnticipationPresentation::ExtendSpinTime() {
  resultIsShown = false;
  HoldForAnticipation(true);
  AnimationExtensions::PlayFromStart(reelToAntic->anticipationAnimationHolder, anticipationSpinAnimation);
  if (anticipationSpinSound) anticipationSpinSound->Play();
  co_await Seconds(extendedSpinDuration);
  HoldForAnticipation(false);
  // A reel that lands within this time has its result shown by Perform, and the call below then
  // does nothing. With an extendedSpinDuration of 2 the reel is let go after 2 seconds, and the
  // result is due after 2.33 at the latest.
  co_await Seconds(TIME_FOR_BOUNCE);
  ShowResult();
}

void VaskyBonusAnticipationPresentation::ShowResult() {
  // Perform and ExtendSpinTime can both get here for one reel. The flag lets the first through and
  // turns the second away.
  if (!reelToAntic || std::exchange(resultIsShown, true)) return;
  if (anticipationSpinSound) anticipationSpinSound->Stop(true);
  AnimationExtensions::PlayFromStart(reelToAntic->anticipationAnimationHolder, anticipationResetAnimation);
  reelToAnticSuccess = HasBroughtIt(reelToAntic->reelIndex);
  if (!reelToAnticSuccess) return;
  AnimationExtensions::PlayFromStart(reelToAntic->anticipationAnimationHolder, anticipationSuccessAnimation);
  if (!anticipationSuccessSound) return;
  anticipationSuccessSound->Stop(true);
  anticipationSuccessSound->Play();
}

// The last of the patterns decides.
bool VaskyBonusAnticipationPresentation::HasBroughtIt(int reel) const {
  const auto landed = MakeCounted<std::vector<bool>>(reelContainer->ReelCount());
  // Reels 0 to this one count as landed: reel 2 of 5 gives true, true, true, false, false. It
  // relies on reel + 1 being no more than the reel count.
  std::fill_n(landed->begin(), reel + 1, true);
  bool isContributing = false;
  for (const auto& pattern : applicablePatterns) {
    if (!pattern) continue;
    pattern->UpdateStoppedReels(landed, reel);
    isContributing = (*pattern)[reel].IsContributing(reel);
  }
  return isContributing;
}

static void Report(const std::string& what) { Platform::Log::Error("Tembro Vasky - " + what + "\n\n"); }

void VaskyBonusAnticipationPresentation::Cleanup() {
  // Routines stop first, or a waiting ExtendSpinTime could still show a result later. A stopped
  // routine no longer reaches its own release of the reels, so that is done below.
  StopRoutines();
  if (!reelContainer) return Report("Reel Container is null.");
  HoldForAnticipation(false);
  reelToAntic.reset();
  // After a success the lights are left alone, so that the success animation can play on.
  if (!reelToAnticSuccess) {
    if (!anticipationResetAnimation) return Report("Missing anticipationResetAnimation");
    for (const AnticipationReel& reel : animationReels) {
      if (!reel.anticipationAnimationHolder) Report("Missing reel.AnticipationAnimationHolder");
    }
    ResetLights();
  }
  if (!anticipationSpinSound || !anticipationSuccessSound) {
    const auto isThere = [](const Ref<AudioHolder>& sound) { return std::string(sound ? "True" : "False"); };
    return Report("Missing sound - anticipationSpinSound: " + isThere(anticipationSpinSound) +
                  " anticipationSuccessSound: " + isThere(anticipationSuccessSound));
  }
  StopSounds();
  reelToAnticSuccess = false;
}

// One that still cheers comes to its end, if it has one.
void VaskyBonusAnticipationPresentation::ResetLights() const {
  const auto& success = anticipationSuccessAnimation;
  for (const AnticipationReel& reel : animationReels) {
    const auto& light = reel.anticipationAnimationHolder;
    // Only a success clip that doesn't loop is left to run out. A looping one would not end by
    // itself and is reset.
    const bool cheers = light && success && !success->loops && light->IsPlaying(success->name);
    if (!cheers) AnimationExtensions::PlayFromStart(light, anticipationResetAnimation);
  }
}

void VaskyBonusAnticipationPresentation::StopSounds() const {
  if (anticipationSpinSound && anticipationSpinSound->isPlaying) anticipationSpinSound->Stop(true);
}

// Those that have landed

void VaskyBonusSmartPresentation::Describe(Fields& fields) {
  SmartSoundsPresentation::Describe(fields);
  fields(NAMED(reelContainer, smartAnimationClip, bonusSymbolName, smartAnim));
}

bool VaskyBonusSmartPresentation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  bool performed = false;
  for (const auto& pattern : applicablePatterns) {
    const IAnticipationPatternLogic& logic = (*pattern)[stoppedReel];
    if (!logic.IsContributing(stoppedReel)) continue;
    // Sound and movement are both started before they are combined, so a hit without a sound still
    // moves its symbol. A sound without movement makes the result false at this pattern.
    const bool sounds =
        PlayHitCountClip(playFirstSoundForAllHits ? 1 : logic.HitsOccurred(), allReelsSlammed, lastReel);
    const bool moves = PlayAnim(stoppedReel);
    performed = (performed || sounds) && moves;
  }
  return performed;
}

bool VaskyBonusSmartPresentation::PlayAnim(int reelIdx) {
  const auto symbols = reelContainer->Reel(reelIdx)->DisplayingSymbols();
  const auto found =
      std::ranges::find_if(symbols, [&](const auto& each) { return each && each->symbolName == bonusSymbolName; });
  if (found == symbols.end() || !smartAnim) return false;
  const auto clips = (*found)->Owner().GetBelow<ClipPlayer>();
  if (!clips) return false;
  smartAnim->PerformAnimation(**found);
  // Two patterns can contribute on the same reel and find the same symbol. It is listed once, so
  // Cleanup stops it once.
  if (std::ranges::find(moving, *found) == moving.end()) moving.push_back(*found);
  return smartAnimationClip && clips->IsPlaying(smartAnimationClip->name);
}

void VaskyBonusSmartPresentation::Cleanup() {
  SmartSoundsPresentation::Cleanup();
  for (const auto& symbol : std::exchange(moving, {})) {
    if (symbol && smartAnim) smartAnim->BasicStopAnimation(*symbol);
  }
}

}  // namespace Games::TembroVasky
