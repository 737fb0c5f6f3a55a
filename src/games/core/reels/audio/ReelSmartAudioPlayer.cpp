/*
 * Chooses by the symbols in the window which clip a reel plays, and plays it when the reel lands
 * or stops. InitReelStopSounds makes room for one choice per reel and subscribes PlaySmartSounds
 * to the reel event. The choice is made once in a spin: by a window change that comes while no
 * reel rests, otherwise by the first reel that calls PlaySmartSounds. ResetReelStopSounds clears
 * the choices and the flag hasChosen, so that the next spin chooses anew.
 */
#include "ReelSmartAudioPlayer.h"

namespace Games::Shared {

static const Registered<ReelSmartAudioPlayer> registeredReelSmartAudioPlayer;

void ReelSmartAudioPlayer::SmartSound::Describe(Fields& fields) {
  ReelBounceSound::Describe(fields);
  fields(NAMED(symbolPerReel, applicableSymbols, mustBeOnPayline));
}

void ReelSmartAudioPlayer::Describe(Fields& fields) {
  ReelAudioPlayer::Describe(fields);
  fields(NAMED(smartSounds, smartSoundOnStop));
}

void ReelSmartAudioPlayer::Init(Ref<IReelContainer> container, const PaylinePatterns& paylinePatterns) {
  if (paylinePatterns.empty()) return;
  paylines = paylinePatterns;
  ReelAudioPlayer::Init(container, paylinePatterns);
}

void ReelSmartAudioPlayer::InitReelStopSounds() {
  // Comes before the subscription, since PlaySmartSounds reads choices.at(reelIndex), which throws
  // for a reel without an entry.
  choices.assign(reelContainer->ReelCount(), {});
  auto& landed = smartSoundOnStop ? reelContainer->ReelStopped : reelContainer->ReelBounced;
  landed.Add(this, &ReelSmartAudioPlayer::PlaySmartSounds);
  ReelAudioPlayer::InitReelStopSounds();
  if (!reelBounceSounds.soundClips.empty()) return;
  reelContainer->FirstReelStarted.Add(this, &ReelSmartAudioPlayer::ResetReelStopSounds);
  ResetReelStopSounds();
}

void ReelSmartAudioPlayer::AfterGameLoaded() {
  ReelAudioPlayer::AfterGameLoaded();
  if (!Running()) return;
  for (const SmartSound& sound : smartSounds) {
    for (const auto& clip : sound.soundClips) heldClips.Hold(clip);
  }
}

void ReelSmartAudioPlayer::ResetReelStopSounds() {
  ReelAudioPlayer::ResetReelStopSounds();
  hasChosen = false;
  for (Choice& choice : choices) {
    // Needs the clip and the playback of the old choice, so it precedes the clearing.
    Stop(choice.clip, choice.playback);
    choice = {};
  }
  for (SmartSound& sound : smartSounds) sound.NextSoundIndex = 0;
}

void ReelSmartAudioPlayer::SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames& newWindow,
                                                                     bool reelStripsChanged) {
  ReelAudioPlayer::SymbolWindowForwarder_SymbolWindowChanged(newWindow, reelStripsChanged);
  // As soon as one reel rests, its sound would come too late.
  if (reelContainer && !Has(reelContainer->State(), ReelState::Stopped)) ApplyReelStopsToSmartSounds();
}

void ReelSmartAudioPlayer::ApplyReelStopsToSmartSounds() {
  if (std::exchange(hasChosen, true)) return;
  for (int reel = 0; reel < static_cast<int>(choices.size()); ++reel) {
    // The first match wins, so a sound without symbols hides whatever follows it in the list.
    const auto sound = std::find_if(smartSounds.begin(), smartSounds.end(),
                                    [&](const SmartSound& each) { return IsSmartSoundValid(reel, each); });
    if (sound == smartSounds.end()) continue;
    // Without soundPerReel the clips advance with the reels that match. With three clips and
    // matches on reels 0, 2, 3 and 4 the index runs 0, 1, 2, 3, and the cap below turns the 3 into
    // 2.
    const size_t clip = sound->soundPerReel ? reel : sound->NextSoundIndex++;
    // Tested first, because size() - 1 wraps round to a huge number for an empty list.
    if (!sound->soundClips.empty())
      choices[reel].clip = sound->soundClips[std::min(clip, sound->soundClips.size() - 1)];
  }
}

static bool Counts(const ReelSmartAudioPlayer::SmartSound& sound, int reelIndex, const std::string& symbolName) {
  const auto& symbols = sound.applicableSymbols;
  if (!sound.symbolPerReel) return std::count(symbols.begin(), symbols.end(), symbolName) > 0;
  // With the list {A, B} reel 1 counts just B, while reel 2 has no entry and counts nothing.
  return reelIndex < static_cast<int>(symbols.size()) && symbols[reelIndex] == symbolName;
}

bool ReelSmartAudioPlayer::IsSmartSoundValid(int reelIndex, const SmartSound& sound) const {
  // Comes before the payline test, so mustBeOnPayline has no effect on a sound without symbols.
  if (sound.applicableSymbols.empty()) return true;
  if (sound.mustBeOnPayline) {
    for (int payline = 0; payline < static_cast<int>(paylines.size()); ++payline) {
      if (IsSmartSoundValidOnPayline(reelIndex, payline, sound)) return true;
    }
    return false;
  }
  if (reelIndex >= static_cast<int>(symbolWindow.size())) return false;
  return std::any_of(symbolWindow[reelIndex].begin(), symbolWindow[reelIndex].end(),
                     [&](const std::string& name) { return Counts(sound, reelIndex, name); });
}

bool ReelSmartAudioPlayer::IsSmartSoundValidOnPayline(int reelIndex, int payline, const SmartSound& sound) const {
  const auto& rows = paylines[payline];
  if (reelIndex >= static_cast<int>(std::min(rows.size(), symbolWindow.size()))) return false;
  // A negative row would become huge here and fail the size test below.
  const auto row = static_cast<size_t>(rows[reelIndex]);
  return row < symbolWindow[reelIndex].size() && Counts(sound, reelIndex, symbolWindow[reelIndex][row]);
}

void ReelSmartAudioPlayer::PlaySmartSounds(int reelIndex) {
  ApplyReelStopsToSmartSounds();  // unless the window came in time
  Choice& choice = choices.at(reelIndex);
  if (choice.clip) choice.playback = Play(choice.clip, 1);
}

}  // namespace Games::Shared
