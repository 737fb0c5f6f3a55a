#include "PLCAnticipation.h"

#include "games/core/steps/ICleanup.h"

namespace Games::Pellucine {

static const Registered<PLCAnticipationReelSpinTimeWithSound> registeredPLCAnticipationReelSpinTimeWithSound;
static const Registered<PLCAnticipationSmartSoundController> registeredPLCAnticipationSmartSoundController;
static const Registered<PLCAnticipationSmartAnimationController> registeredPLCAnticipationSmartAnimationController;

void PLCAnticipationReelSpinTimeWithSound::Describe(Fields& fields) {
  AnticipationIncreaseSpinTime::Describe(fields);
  fields(NAMED(anticipationSound, fadeOutReelSpinMusic, symbolWindowForwarder, RequiredSymbol, increasedSpinTimeFinal));
}

static std::vector<std::string> SymbolsOn(int reel, const Ref<SymbolWindowForwarder>& forwarder) {
  const SymbolNames window = forwarder ? forwarder->SymbolWindow() : SymbolNames();
  return reel >= 0 && reel < static_cast<int>(window.size()) ? window[reel] : std::vector<std::string>();
}

bool PLCAnticipationReelSpinTimeWithSound::CheckForB1Symbol() const {
  return std::ranges::count(SymbolsOn(0, symbolWindowForwarder), RequiredSymbol) > 0;
}

bool PLCAnticipationReelSpinTimeWithSound::CheckForBonusSymbol(int reel) const {
  return std::ranges::any_of(SymbolsOn(reel, symbolWindowForwarder),
                             [](const std::string& name) { return name.find('B') != name.npos; });
}

void PLCAnticipationReelSpinTimeWithSound::EligibleReelProcess(const AnticipationStatus& status) {
  if (!CheckForB1Symbol()) return AnticipationCleared();
  const int before = IsIncreasingSpinTime() ? reelAnticipating : -1;
  AnticipationIncreaseSpinTime::EligibleReelProcess(status);
  if (!IsIncreasingSpinTime() || reelAnticipating == before) return;
  if (!std::exchange(musicFaded, true)) fadeOutReelSpinMusic->PerformDelayAction({});
  const auto reel = static_cast<size_t>(reelAnticipating);
  if (reel > 0 && reel < anticipationSound.size()) anticipationSound[reel]->PerformDelayAction({});
}

// One more on the way is enough: the others land at once.
Routine PLCAnticipationReelSpinTimeWithSound::ReleaseReel() {
  const int reel = reelAnticipating;
  co_await Seconds(reel > 3 ? increasedSpinTimeFinal : increasedSpinTime);
  if (!IsIncreasingSpinTime()) co_return;
  for (int each = 0; each <= reel; ++each) reelContainer->SpinForever(false, each);
  if (CheckForBonusSymbol(reel)) AnticipationCleared();
}

void PLCAnticipationReelSpinTimeWithSound::AnticipationCleared() {
  if (std::exchange(musicFaded, false)) fadeOutReelSpinMusic->InterruptReset(true);
  AnticipationIncreaseSpinTime::AnticipationCleared();
}

void PLCAnticipationReelSpinTimeWithSound::ReelSlammed(int reel) {
  AnticipationIncreaseSpinTime::ReelSlammed(reel);
  for (size_t i = 1; i < anticipationSound.size(); ++i) {
    const auto sound = anticipationSound[i].As<ICleanup>();
    if (sound && (reel < 0 || i == static_cast<size_t>(reel))) sound->Cleanup();
  }
}

// Their sounds

void PLCAnticipationSmartSoundController::Describe(Fields& fields) {
  FromTheFirstReel::Describe(fields);
  fields(NAMED(smartSoundsScatter));
  fields("gvrPatternObject", gvrPattern);
}

void PLCAnticipationSmartSoundController::LoadSmartSounds(int possibleReelHits) {
  FromTheFirstReel::LoadSmartSounds(possibleReelHits);
  for (size_t i = 0; i < std::min<size_t>(possibleReelHits, smartSoundsScatter.size()); ++i) {
    heldClips.Hold(smartSoundsScatter[i].smartSoundToPlay);
  }
}

void PLCAnticipationSmartSoundController::UnloadSmartSounds(int possibleReelHits) {
  FromTheFirstReel::UnloadSmartSounds(possibleReelHits);
  for (size_t i = possibleReelHits; i < smartSoundsScatter.size(); ++i) {
    heldClips.Release(smartSoundsScatter[i].smartSoundToPlay);
  }
}

void PLCAnticipationSmartSoundController::EligibleReelFinished(const AnticipationStatus& status) {
  const int reel = status.reelStopped;
  if (status.nextEligibleReel == -1 && status.anticipationHitCount == 1) return;
  if (gvrPattern && reel >= 0 && (*gvrPattern)[reel].IsContributing(reel)) return;
  if (HasBegun()) return FromTheFirstReel::EligibleReelFinished(status);
  std::swap(smartSounds, smartSoundsScatter);
  FromTheFirstReel::EligibleReelFinished(status);
  std::swap(smartSounds, smartSoundsScatter);
}

}  // namespace Games::Pellucine
