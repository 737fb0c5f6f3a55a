/*
 * Plays the next note in a list whenever a reel with the right pattern has hit. Here trueReelIdx
 * counts the notes that have played, not the reels that have stopped, so a reel without a hit uses
 * none up.
 */
#include "PerReelAnticipationSmartSound.h"

namespace Games::HolloMerrin {

static const Registered<PerReelAnticipationSmartSound> registeredPerReelAnticipationSmartSound;

void PerReelAnticipationSmartSound::OnCreated() {
  AnticipationSmartSound::OnCreated();
  if (!anticipationController) return;
  anticipationController->AnticipationCleared.Add(this, &PerReelAnticipationSmartSound::AnticipationCleared);
}

// A note that isn't loaded is waited for: she doesn't skip any.
void PerReelAnticipationSmartSound::EligibleReelFinished(const Shared::AnticipationStatus& status) {
  if (status.patternId != patternId || !status.reelStopWasHit) return;
  // Past the last note, or at an entry without a sound, nothing is played and the index stays.
  if (trueReelIdx >= static_cast<int>(smartSounds.size()) || !smartSounds[trueReelIdx].smartSoundToPlay) return;
  const SmartSound& note = smartSounds[trueReelIdx];
  const int playback =
      Shared::GameLayerAudio::Grouping().PlayClip(note.smartSoundToPlay->SoundId(), {.volume = note.smartSoundVolume});
  // A negative result means that nothing has started, and the next hit tries the same note.
  if (playback >= 0) ++trueReelIdx;
}

}  // namespace Games::HolloMerrin
