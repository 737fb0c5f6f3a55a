/*
 * Plays clips for displayed symbols that belong to a grouping when their reel lands or stops, and
 * moves on through the clips during the spin. OnStarted subscribes to the reel events and holds
 * the clips; the start of the first reel sets the shared counter soundsPlayed back to 0.
 */
#include "SoundOnReelStop.h"

#include "games/core/reels/symbols/Symbol.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<SoundOnReelStop> registeredSoundOnReelStop;

void SoundOnReelStop::Describe(Fields& fields) { fields(NAMED(reelContainer, playSoundOnBounce, soundGroupings)); }

void SoundOnReelStop::OnStarted() {
  if (reelContainer) reels = reelContainer->Get<IReelContainer>();
  if (!reels) return Platform::Log::Error("ReelContainer has no IReelContainer component.");
  reels->FirstReelStarted.Add(this, &SoundOnReelStop::ReelsStarted);
  (playSoundOnBounce ? reels->ReelBounced : reels->ReelStopped).Add(this, &SoundOnReelStop::HandleAction);
  for (const SoundGrouping& grouping : soundGroupings) {
    for (const auto& clip : grouping.clipsToPlayInOrder) heldClips.Hold(clip);
  }
}

void SoundOnReelStop::OnDestroyed() {
  // Stops the clips before heldClips lets go of them.
  for (const SoundGrouping& grouping : soundGroupings) {
    for (const auto& clip : grouping.clipsToPlayInOrder) {
      if (clip) GameLayerAudio::Grouping().StopAllPlayback(clip->SoundId());
    }
  }
  heldClips.ReleaseAll();
}

void SoundOnReelStop::HandleAction(int reelIndex) {
  for (const Ref<Symbol>& symbol : reels->Reel(reelIndex)->DisplayingSymbols()) {
    if (!symbol) continue;
    const auto grouping = std::find_if(soundGroupings.begin(), soundGroupings.end(), [&](const SoundGrouping& each) {
      return std::count(each.applicableSymbols.begin(), each.applicableSymbols.end(), symbol->symbolName) > 0;
    });
    if (grouping == soundGroupings.end() || grouping->clipsToPlayInOrder.empty()) continue;
    const auto& clips = grouping->clipsToPlayInOrder;
    // The counter steps once for each symbol that gets here, whichever grouping it is in. With two
    // clips, the third symbol has index 2, capped to 1, and repeats the last clip.
    const Ref<AudioClip>& clip = clips[std::min(soundsPlayed++, clips.size() - 1)];
    if (clip) GameLayerAudio::Grouping().PlayClip(clip->SoundId());
  }
}

}  // namespace Games::Shared
