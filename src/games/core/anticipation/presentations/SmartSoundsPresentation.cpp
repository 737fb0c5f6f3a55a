/*
 * Chooses a clip for a landed reel from the patterns that count there, by hits so far, by the reel
 * itself or by the number of reels hit. Perform first asks whether the symbols are silenced, then
 * passes a clip with a priority to PlayAudioClip. That plays it now or, in a slam with
 * playHighestSoundOnSlam set, stores it in prioritiesToClips, from which the call for the last
 * reel plays the highest.
 */
#include "SmartSoundsPresentation.h"

namespace Games::Shared {

static const Registered<SmartSoundsPresentation> registeredSmartSoundsPresentation;

void SmartSoundsPresentation::Describe(Fields& fields) {
  fields("applicablePatternObjects", applicablePatterns);
  fields("dependentPatternObjects", dependentPatterns);
  fields("excludingPatternObjects", excludingPatterns);
  fields(NAMED(excludeIfOnReel, clipsToPlayPerHit, playFirstSoundForAllHits, playHighestSoundOnSlam, anticipationType,
               clipsToPlayPerReel));
}

bool SmartSoundsPresentation::IsSilenced(const std::vector<int>& rows, int reel) const {
  const auto shares = [&](const Ref<IAnticipationPattern>& pattern) {
    const std::vector<int> theirs = (*pattern)[reel].ContributingSymbols(reel);
    return std::ranges::find_first_of(rows, theirs) != rows.end();
  };
  const auto excludes = [&](const Ref<IAnticipationPattern>& pattern) {
    return excludeIfOnReel ? (*pattern)[reel].IsContributing(reel) : shares(pattern);
  };
  // An empty dependent list silences nothing. Each dependent pattern needs just one row in common,
  // not the same one: rows 0 and 2 satisfy one pattern on row 0 and another on row 2.
  return std::ranges::any_of(excludingPatterns, excludes) || !std::ranges::all_of(dependentPatterns, shares);
}

bool SmartSoundsPresentation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  bool performed = false;
  for (const auto& pattern : applicablePatterns) {
    const IAnticipationPatternLogic& logic = (*pattern)[stoppedReel];
    if (!logic.IsContributing(stoppedReel)) continue;
    if (IsSilenced(logic.ContributingSymbols(stoppedReel), stoppedReel)) return false;
    switch (anticipationType) {
      case AnticipationTypes::HitCount:
        performed |= PlayHitCountClip(playFirstSoundForAllHits ? 1 : logic.HitsOccurred(), allReelsSlammed, lastReel);
        break;
      case AnticipationTypes::ReelBased:
        performed |= PlayReelIndexClip(stoppedReel, allReelsSlammed, lastReel);
        break;
      case AnticipationTypes::HitReels:
        performed |= PlayHitCountClip(logic.ReelHitsOccurred(), allReelsSlammed, lastReel);
        break;
    }
  }
  if (playHighestSoundOnSlam && allReelsSlammed && lastReel) performed |= PlayClipOnSlam();
  return performed;
}

bool SmartSoundsPresentation::PlayHitCountClip(int hitCount, bool allReelsSlammed, bool lastReel) {
  // Counts begin at 1 and the clips at 0: with three clips, count 3 plays clip 2, and count 4
  // plays nothing.
  if (hitCount < 1 || hitCount > static_cast<int>(clipsToPlayPerHit.size())) return false;
  return PlayAudioClip(clipsToPlayPerHit[hitCount - 1], allReelsSlammed, lastReel, hitCount);
}

bool SmartSoundsPresentation::PlayReelIndexClip(int reelIndex, bool allReelsSlammed, bool lastReel) {
  for (const auto& association : clipsToPlayPerReel) {
    if (association.reelIndex != reelIndex) continue;
    // The reel index is the priority too, so in a slam the clip of the highest reel is the one
    // heard.
    return PlayAudioClip(association.audioClip, allReelsSlammed, lastReel, reelIndex);
  }
  return false;
}

bool SmartSoundsPresentation::PlayAudioClip(const Ref<AudioHolder>& clipToPlay, bool allReelsSlammed, bool,
                                            int priority) {
  if (!clipToPlay) return false;
  if (playHighestSoundOnSlam && allReelsSlammed) {
    prioritiesToClips.emplace_back(priority, clipToPlay);
    // Nothing sounds yet; PlayClipOnSlam reports the clip when it plays.
    return false;
  }
  PlayAudioClip(clipToPlay);
  return true;
}

void SmartSoundsPresentation::PlayAudioClip(const Ref<AudioHolder>& clipToPlay) {
  // Only a repeat of the last clip is stopped, so that it starts afresh; a different clip leaves
  // the former one alone.
  if (clipToPlay == currentlyPlayingAudioHolder) clipToPlay->Stop(true);
  currentlyPlayingAudioHolder = clipToPlay;
  clipToPlay->Play();
}

bool SmartSoundsPresentation::PlayClipOnSlam() {
  const auto clips = std::exchange(prioritiesToClips, {});
  // Of equal priorities the one stored first wins: with 1, 3 and 3, the second clip plays.
  const auto highest = std::ranges::max_element(clips, {}, [](const auto& clip) { return clip.first; });
  if (highest == clips.end()) return false;
  PlayAudioClip(highest->second);
  return true;
}

}  // namespace Games::Shared
