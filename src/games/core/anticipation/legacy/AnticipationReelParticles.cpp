/*
 * Lights particle objects around the reels that can still bring a win, plays a sound with them,
 * and puts both out again. FirstReelStarted opens the gate canPlayParticles, EligibleReelProcess
 * lights reels as statuses arrive, and a landing reel puts out its own particles.
 * AnticipationCleared shuts the gate until the next spin begins, so late statuses light nothing.
 */
#include "AnticipationReelParticles.h"

namespace Games::Shared {

static const Registered<ParticleReel> registeredParticleReel;
static const Registered<AnticipationReelParticles> registeredAnticipationReelParticles{
    "Games.GrandaVelo.GVLAnticipationReelParticles"};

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
  // A fade left from an earlier stop would go on lowering the new sound and stop it at zero.
  StopRoutines();
  reelAnticipating = status.nextEligibleReel;
  if (reelAnticipating < 0) return AnticipationCleared();
  for (const auto& reel : particleReels) {
    if (!reel || !reel->reelParticles || !status.eligibleReelsSpinning->at(reel->ParticleReelIndex())) continue;
    if (!playInSequence || reel->ParticleReelIndex() == reelAnticipating) reel->reelParticles->SetActive(true);
  }
  particlesPlaying = true;
  StopAnticipationAudio();
  anticipationSound.Play();
}

void AnticipationReelParticles::SwitchOff(int reel) const {
  for (const auto& each : particleReels) {
    if (each && each->reelParticles && (reel == -1 || each->ParticleReelIndex() == reel))
      each->reelParticles->SetActive(false);
  }
}

void AnticipationReelParticles::AllReelsStopped() {
  SwitchOff(-1);
  EndSound();
}

// A second call during a fade replaces it and goes on from the volume reached, so two fades never
// pull at the sound together.
void AnticipationReelParticles::EndSound() {
  if (anticipationSoundFadeTimeIfPresent <= 0 || !anticipationSound.IsPlaying()) return anticipationSound.Unload();
  StopRoutines();
  StartRoutine(FadeOut());
}

Routine AnticipationReelParticles::FadeOut() {
  float volume = anticipationSound.GetPlayingVolume();
  while (volume > 0) {
    co_await NextFrame();
    // The fade time is a speed: from volume 0.8 at 2 per second, silence comes after about 0.4
    // seconds.
    volume -= anticipationSoundFadeTimeIfPresent * Clock::FrameTime();
    anticipationSound.SetVolume(std::max(volume, 0.0f));
  }
  StopAnticipationAudio();  // the next spin may have loaded it again already
}

void AnticipationReelParticles::ReelSlammed(int) {
  // The sound goes first, so that EndSound has nothing left to fade and unloads at once.
  StopAnticipationAudio();
  if (cancelReelParticlesOnSlam) AnticipationCleared();
}

void AnticipationReelParticles::AnticipationCleared() {
  canPlayParticles = false;
  // When no particles run, only the gate is shut; a repeated call ends here too.
  if (!std::exchange(particlesPlaying, false)) return;
  StopRoutines();
  reelAnticipating = -1;
  SwitchOff(-1);
  EndSound();
}

}  // namespace Games::Shared
