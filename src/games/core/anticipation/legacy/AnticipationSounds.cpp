/*
 * Gives sound to an anticipation in two ways. AnticipationSpinSound starts a delay step once a
 * pattern has enough hits, restarts it as further reels stop, and runs a terminator step when the
 * delay completes. AnticipationSmartSound plays one clip per hit, chosen by the hit count, from
 * clips it holds ready beforehand.
 */
#include "AnticipationSounds.h"

namespace Games::Shared {

static const Registered<AnticipationSpinSound> registeredAnticipationSpinSound;
static const Registered<AnticipationSmartSound> registeredAnticipationSmartSound;

void AnticipationSpinSound::Describe(Fields& fields) {
  fields(NAMED(anticipationController, reelContainer, patternId, requiredAnticipationHits));
  fields("anticipationBehaviour", anticipationDelay);
  fields("anticipationTerminatorBehaviour", anticipationTerminator);
}

void AnticipationSpinSound::OnCreated() {
  // Both references are used unchecked, so they must be set before the component is created.
  anticipationController->AnticipationSetup.Add(this, &AnticipationSpinSound::AnticipationSetup);
  anticipationController->AnticipationCleared.Add(this, &AnticipationSpinSound::AnticipationCleared);
  anticipationController->EligibleReelStopped.Add(this, &AnticipationSpinSound::EligibleReelStopped);
  reelContainer->Slammed.Add(this, &AnticipationSpinSound::ReelSlammed);
  reelContainer->AllReelsStopped.Add(this, &AnticipationSpinSound::AllReelsStopped);
}

void AnticipationSpinSound::AnticipationSetup(const std::string& pattern, int possibleReelHits) {
  anticipatingReelIndex = -1;
  playingAnticipationSound = false;
  // This isn't filtered by patternId: the setup of another pattern resets both steps too.
  anticipationDelay->InterruptReset(false);
  anticipationTerminator->InterruptReset(false);
}

void AnticipationSpinSound::EligibleReelStopped(const AnticipationStatus& status) {
  // Whether this reel was a hit doesn't matter. With two hits required and already in, a miss on
  // the next reel still moves the sound on to the one after it.
  if (status.patternId != patternId || status.anticipationHitCount < requiredAnticipationHits) return;
  if (playingAnticipationSound) anticipationDelay->InterruptReset(false);
  anticipatingReelIndex = status.nextEligibleReel;
  anticipationTerminator->InterruptReset(false);
  // Set before the step starts, because the completion callback clears it; a step that completes
  // at once would otherwise leave it true.
  playingAnticipationSound = true;
  anticipationDelay->PerformDelayAction({this, &AnticipationSpinSound::OnAnticapationDelayComplete});
}

void AnticipationSpinSound::OnAnticapationDelayComplete(IDelayElement&) {
  // From here on a slam or the end of the spin finds nothing to interrupt, so the terminator runs
  // undisturbed by EndAnticipation.
  playingAnticipationSound = false;
  anticipatingReelIndex = -1;
  anticipationTerminator->PerformDelayAction({this, &AnticipationSpinSound::OnAnticapationTerminatorComplete});
}

void AnticipationSpinSound::ReelSlammed(int reel) {
  // Slamming a reel other than the awaited one leaves the sound running.
  if (reel == anticipatingReelIndex) EndAnticipation();
}

void AnticipationSpinSound::EndAnticipation() {
  if (playingAnticipationSound) anticipationDelay->InterruptReset(true);
}

void AnticipationSmartSound::Describe(Fields& fields) {
  fields(NAMED(anticipationController, patternId, smartSounds, smartSoundOnStop));
}

void AnticipationSmartSound::OnCreated() {
  if (!anticipationController) return;
  (smartSoundOnStop ? anticipationController->EligibleReelStopped : anticipationController->EligibleReelBounced)
      .Add(this, &AnticipationSmartSound::EligibleReelFinished);
}

void AnticipationSmartSound::OnEnabled() { LoadSmartSounds(static_cast<int>(smartSounds.size())); }

void AnticipationSmartSound::OnDisabled() { UnloadSmartSounds(static_cast<int>(smartSounds.size())); }

void AnticipationSmartSound::LoadSmartSounds(int possibleReelHits) {
  // With five sounds and a count of 3, entries 3 and 4 are released and 0 to 2 are held. A count
  // above the list size is cut to it; a negative one must not be passed, as it turns into a huge
  // unsigned number.
  UnloadSmartSounds(possibleReelHits);
  for (size_t i = 0; i < std::min<size_t>(possibleReelHits, smartSounds.size()); ++i) {
    heldClips.Hold(smartSounds[i].smartSoundToPlay);
  }
}

void AnticipationSmartSound::UnloadSmartSounds(int possibleReelHits) {
  for (size_t i = possibleReelHits; i < smartSounds.size(); ++i) heldClips.Release(smartSounds[i].smartSoundToPlay);
}

void AnticipationSmartSound::EligibleReelFinished(const AnticipationStatus& status) {
  const int hit = status.anticipationHitCount - 1;
  if (status.patternId != patternId || !status.reelStopWasHit || hit < 0) return;
  // More hits than sounds, or an entry without a clip, stay silent; the later entries keep their
  // places.
  if (hit >= static_cast<int>(smartSounds.size()) || !smartSounds[hit].smartSoundToPlay) return;
  const SmartSound& sound = smartSounds[hit];
  GameLayerAudio::Grouping().PlayClip(sound.smartSoundToPlay->SoundId(), {.volume = sound.smartSoundVolume});
}

}  // namespace Games::Shared
