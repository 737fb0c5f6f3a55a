#include "AnticipationIncreaseSpinTime.h"

#include "games/core/legacyreels/LegacyReelContainer.h"

namespace Games::Shared {

static const Registered<AnticipationIncreaseSpinTime> registeredAnticipationIncreaseSpinTime;
static const Registered<ParticleReel> registeredParticleReel;
static const Registered<AnticipationReelParticles> registeredAnticipationReelParticles;

void LegacyAnticipationPresentationBase::Describe(Fields& fields) {
  fields(NAMED(anticipationController, reelContainer, patternId, requiredAnticipationHits, waitForReelStopToPlay));
}

void LegacyAnticipationPresentationBase::OnCreated() {
  using Base = LegacyAnticipationPresentationBase;
  anticipationController->AnticipationSetup.Add(this, &Base::AnticipationSetup);
  anticipationController->AnticipationCleared.Add(this, &Base::AnticipationCleared);
  (waitForReelStopToPlay ? anticipationController->EligibleReelStopped : anticipationController->EligibleReelBounced)
      .Add(this, &Base::EligibleReelProcess);
  reelContainer->FirstReelStarted.Add(this, &Base::FirstReelStarted);
  reelContainer->Slammed.Add(this, &Base::ReelSlammed);
}

void LegacyAnticipationPresentationBase::AnticipationSetup(const std::string& pattern, int possibleReelHits) {
  if (pattern == patternId && possibleReelHits < requiredAnticipationHits) AnticipationCleared();
}

bool LegacyAnticipationPresentationBase::IsEnough(const AnticipationStatus& status) const {
  return status.patternId == patternId && status.anticipationHitCount >= requiredAnticipationHits;
}

// Running on

void AnticipationIncreaseSpinTime::Describe(Fields& fields) {
  LegacyAnticipationPresentationBase::Describe(fields);
  fields(NAMED(increasedSpinTime, modifiedReelSpeed, bounceAnimationSpeedModifier, cancelIncreasedTimeOnSlam,
               onlyAnticipateEligible));
}

void AnticipationIncreaseSpinTime::OnStarted() {
  reelContainer->ReelStopped.Add(this, &AnticipationIncreaseSpinTime::ReelStopped);
}

// All reels are held that come after the one that brings the last symbol needed.
void AnticipationIncreaseSpinTime::AnticipationSetup(const std::string& pattern, int possibleReelHits) {
  LegacyAnticipationPresentationBase::AnticipationSetup(pattern, possibleReelHits);
  if (pattern != patternId || possibleReelHits < requiredAnticipationHits) return;
  if (onlyAnticipateEligible || !canIncreaseSpinTime) return;
  std::vector<int> held;
  int hits = 0;
  const std::vector<int> rows = anticipationController->GetPatternReelHits(pattern);
  for (size_t reel = 0; reel < rows.size(); ++reel) {
    if (hits >= requiredAnticipationHits) held.push_back(static_cast<int>(reel));
    if (rows[reel] >= 0) ++hits;
  }
  if (!held.empty()) reelContainer->SpinForever(true, held);
}

void AnticipationIncreaseSpinTime::EligibleReelProcess(const AnticipationStatus& status) {
  if (!canIncreaseSpinTime || !IsEnough(status)) return;
  StopRoutines();
  reelAnticipating = status.nextEligibleReel;
  if (reelAnticipating < 0) return AnticipationCleared();
  std::vector<int> held;  // none means all
  for (int i = 0; onlyAnticipateEligible && i < reelContainer->ReelCount(); ++i) {
    if (status.eligibleReelsSpinning->at(i)) held.push_back(i);
  }
  reelContainer->SpinForever(true, held);
  const auto reel = reelContainer->Reel(reelAnticipating).As<ReelBase>();
  if (modifiedReelSpeed > 0 && reel) reel->ModifySpinSpeed(modifiedReelSpeed, bounceAnimationSpeedModifier);
  isIncreasingSpinTime = true;
  StartRoutine(ReleaseReel());
}

Routine AnticipationIncreaseSpinTime::ReleaseReel() {
  co_await Seconds(increasedSpinTime);
  if (isIncreasingSpinTime) reelContainer->SpinForever(false, reelAnticipating);
}

// The controller has told before what the next reel is. If it has not, it has given up, and the others may land.
void AnticipationIncreaseSpinTime::ReelStopped(int reel) {
  if (isIncreasingSpinTime && reel == reelAnticipating) AnticipationCleared();
}

void AnticipationIncreaseSpinTime::AnticipationCleared() {
  canIncreaseSpinTime = false;
  if (!std::exchange(isIncreasingSpinTime, false)) return;
  StopRoutines();
  reelAnticipating = -1;
  reelContainer->SpinForever(false, std::vector<int>());
}

void AnticipationIncreaseSpinTime::ReelSlammed(int) {
  if (cancelIncreasedTimeOnSlam) AnticipationCleared();
  if (modifiedReelSpeed <= 0) return;
  const auto legacy = reelContainer.As<LegacyReelContainer>();
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    const auto reel = reelContainer->Reel(i).As<ReelBase>();
    if (reel) reel->ModifySpinSpeed(legacy ? legacy->DefaultSpinSpeed() : 1, legacy ? -1.0f : 1.0f);
  }
}

// Burning

void ParticleReel::Describe(Fields& fields) {
  LegacyReel::Describe(fields);
  fields(NAMED(reelParticles));
}

void AnticipationReelParticles::Describe(Fields& fields) {
  LegacyAnticipationPresentationBase::Describe(fields);
  fields(NAMED(particleReels, anticipationSoundFadeTimeIfPresent, playInSequence, deactivateParticlesOnStop,
               cancelReelParticlesOnSlam));
  fields("anticipationSound", anticipationSound.clip);
}

void AnticipationReelParticles::OnCreated() {
  LegacyAnticipationPresentationBase::OnCreated();
  (deactivateParticlesOnStop ? reelContainer->ReelStopped : reelContainer->ReelBounced)
      .Add(this, &AnticipationReelParticles::ReelLanded);
  reelContainer->AllReelsStopped.Add(this, &AnticipationReelParticles::AllReelsStopped);
}

void AnticipationReelParticles::AnticipationSetup(const std::string& pattern, int possibleReelHits) {
  LegacyAnticipationPresentationBase::AnticipationSetup(pattern, possibleReelHits);
  anticipationSound.Load();
}

void AnticipationReelParticles::EligibleReelProcess(const AnticipationStatus& status) {
  if (!canPlayParticles || !IsEnough(status)) return;
  StopRoutines();
  reelAnticipating = status.nextEligibleReel;
  if (reelAnticipating < 0) return AnticipationCleared();
  for (const auto& reel : particleReels) {
    if (!reel || !reel->reelParticles || !status.eligibleReelsSpinning->at(reel->ReelIndex())) continue;
    if (!playInSequence || reel->ReelIndex() == reelAnticipating) reel->reelParticles->SetActive(true);
  }
  particlesPlaying = true;
  StopAnticipationAudio();
  anticipationSound.Play();
}

void AnticipationReelParticles::SwitchOff(int reel) const {
  for (const auto& each : particleReels) {
    if (each && each->reelParticles && (reel == -1 || each->ReelIndex() == reel)) each->reelParticles->SetActive(false);
  }
}

void AnticipationReelParticles::AllReelsStopped() {
  SwitchOff(-1);
  if (anticipationSoundFadeTimeIfPresent > 0 && anticipationSound.IsPlaying()) {
    StartRoutine(FadeOut());
  } else {
    StopAnticipationAudio();
  }
}

Routine AnticipationReelParticles::FadeOut() {
  float volume = anticipationSound.GetPlayingVolume();
  while (volume > 0) {
    co_await NextFrame();
    volume -= anticipationSoundFadeTimeIfPresent * Clock::FrameTime();
    anticipationSound.SetVolume(std::max(volume, 0.0f));
  }
  StopAnticipationAudio();
}

void AnticipationReelParticles::ReelSlammed(int) {
  StopAnticipationAudio();
  if (cancelReelParticlesOnSlam) AnticipationCleared();
}

void AnticipationReelParticles::AnticipationCleared() {
  canPlayParticles = false;
  if (!std::exchange(particlesPlaying, false)) return;
  StopRoutines();
  reelAnticipating = -1;
  SwitchOff(-1);
  anticipationSound.Unload();
}

}  // namespace Games::Shared
