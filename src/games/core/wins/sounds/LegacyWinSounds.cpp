/*
 * Chooses sounds from the wins that are forwarded. DelayedWinAudio sets its clip as soon as wins
 * arrive. LegacySymbolSoundController first stores the wins and the symbol window, chooses a clip
 * in AllDataForwarded, and plays it when the step performs, so the choice doesn't depend on which
 * of the two came first.
 */
#include "LegacyWinSounds.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/data/wins/SymbolsOfWin.h"

namespace Games::Shared {

static const Registered<DelayedWinAudio> registeredDelayedWinAudio;
static const Registered<LegacySymbolSoundController> registeredLegacySymbolSoundController;

void DelayedWinAudio::Describe(Fields& fields) {
  DelayedAudio::Describe(fields);
  fields(NAMED(winsForwarder, winAudioEntries));
}

void DelayedWinAudio::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedWinAudio::ForwardWinsHandler);
}

void DelayedWinAudio::ProcessWins(const WinList& winList) {
  const auto fits = [&](const WinAudioEntry& entry) {
    return std::any_of(winList.begin(), winList.end(), [&](const Counted<IWinData>& win) {
      return win->WinType == entry.winType && win->WinName == entry.winName;
    });
  };
  // Searching from the back lets a later entry override an earlier one with the same type and
  // name.
  const auto found = std::find_if(winAudioEntries.rbegin(), winAudioEntries.rend(), fits);
  // Set to null when nothing fits, so that the clip of earlier wins isn't kept.
  audioClip = found == winAudioEntries.rend() ? nullptr : found->winAudio;
  heldClips.Hold(audioClip);
}

// By symbols

void LegacySymbolSoundController::SymbolAudioClipEntry::Describe(Fields& fields) {
  fields(NAMED(winName, symbolName, symbolCount, symbolAudioClip, prioritySound));
  fields("conditionComponent", condition);
}

void LegacySymbolSoundController::Describe(Fields& fields) {
  fields(NAMED(winsForwarder, playSoundAsOneShot, symbolWindowForwarder, symbolAudioEntries));
}

void LegacySymbolSoundController::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &LegacySymbolSoundController::ForwardWinsHandler);
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &LegacySymbolSoundController::SymbolWindowHandler);
}

void LegacySymbolSoundController::OnEnabled() {
  GameLoadUtility::RunAfterGameLoaded({this, &LegacySymbolSoundController::AfterGameLoaded});
}

void LegacySymbolSoundController::AfterGameLoaded() {
  // This can run after the component has been disabled. Holding clips then would undo the release
  // in OnDisabled.
  if (!Running()) return;
  for (const auto& entry : symbolAudioEntries) heldClips.Hold(entry.symbolAudioClip);
}

void LegacySymbolSoundController::OnDisabled() {
  GameLayerAudio::Grouping().StopPlayback(playback.first, playback.second);
  heldClips.ReleaseAll();
}

void LegacySymbolSoundController::AllDataForwarded(const std::string&) {
  const SymbolAudioClipEntry* entry = GetMatchingClipEntry(currentWinData);
  // The condition is checked after the choice: if it fails there is no clip, and no other entry is
  // tried.
  clipToPlay = entry && entry->condition.Passes() ? entry->symbolAudioClip : nullptr;
}

std::vector<std::string> LegacySymbolSoundController::GetSymbolsInWin(const IWinData& win) const {
  return SymbolsOf(win, currentSymbolWindow);
}

bool LegacySymbolSoundController::Matches(const SymbolAudioClipEntry& entry, const IWinData& win) const {
  const auto count = static_cast<int>(win.SymbolLocations.size());
  // The count must match exactly: an entry for 3 doesn't fit a win of 4 symbols.
  if (entry.symbolCount != -1 && entry.symbolCount != count) return false;
  // Either the name or the symbol is enough. The win's name may merely contain the entry's, but a
  // symbol's name must be equal.
  if (!entry.winName.empty() && win.WinName.find(entry.winName) != std::string::npos) return true;
  const std::vector<std::string> symbols = GetSymbolsInWin(win);
  return !entry.symbolName.empty() && std::count(symbols.begin(), symbols.end(), entry.symbolName) > 0;
}

const LegacySymbolSoundController::SymbolAudioClipEntry* LegacySymbolSoundController::GetMatchingClipEntry(
    const WinList& wins) const {
  WinList byAward = wins;
  // Wins with equal awards keep the order in which they were forwarded.
  std::stable_sort(byAward.begin(), byAward.end(),
                   [](const auto& a, const auto& b) { return a->AwardValue > b->AwardValue; });
  const SymbolAudioClipEntry* ofTopWin = nullptr;
  for (const auto& win : byAward) {
    for (const SymbolAudioClipEntry& entry : symbolAudioEntries) {
      if (!Matches(entry, *win)) continue;
      // Ends the search at once, even for a lower win: if the top win fits a plain entry and the
      // second a priority one, the second's sound is returned.
      if (entry.prioritySound) return &entry;
      // Remembered rather than returned, since a priority entry may still follow. Plain entries
      // that fit only lower wins are ignored. The pointer leads into symbolAudioEntries and is
      // valid as long as that list is unchanged.
      if (!ofTopWin && win == byAward.front()) ofTopWin = &entry;
    }
  }
  return ofTopWin;
}

void LegacySymbolSoundController::Perform() {
  if (clipToPlay) {
    playback = {clipToPlay->SoundId(), GameLayerAudio::Grouping().PlayClip(clipToPlay->SoundId())};
    // An owner that isn't active in the scene doesn't wait for the sound either; the step then
    // ends at once, as with a one-shot.
    if (!playSoundAsOneShot && Owner().ActiveInScene()) {
      StartRoutine(WaitForSound(clipToPlay->Length()));
      return;
    }
  }
  // Set before Finish, so that a Rest that follows from it already finds the flag and leaves the
  // sound playing.
  endsAlone = true;
  Finish();
}

Routine LegacySymbolSoundController::WaitForSound(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

void LegacySymbolSoundController::Rest() {
  // The flag is used up here, so it spares the sound once; a further Rest stops playback and
  // clears the clip.
  if (std::exchange(endsAlone, false)) return;
  StopRoutines();
  GameLayerAudio::Grouping().StopPlayback(playback.first, playback.second);
  clipToPlay = {};
}

}  // namespace Games::Shared
