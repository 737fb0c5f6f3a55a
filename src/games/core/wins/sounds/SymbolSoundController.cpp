/*
 * Finds the sound for a win by the symbols it covers in the shown window. Entries whose symbol and
 * minimum count fit compete, and the most demanding one supplies the audio.
 */
#include "SymbolSoundController.h"

namespace Games::Shared {

static const Registered<SymbolSoundController> registeredSymbolSoundController;

void SymbolSoundController::Describe(Fields& fields) {
  WithShownSymbols::Describe(fields);
  fields(NAMED(winSounds));
}

bool SymbolSoundController::SymbolSound::Validate(const std::vector<std::string>& symbolsInWin, int symbolCount) const {
  // The count covers all the win's locations, not just those with this symbol. The name may be a
  // part of the symbol's.
  return symbolCount >= minSymbolCount &&
         std::any_of(symbolsInWin.begin(), symbolsInWin.end(),
                     [this](const std::string& name) { return name.find(symbolName) != name.npos; });
}

Ref<AudioHolder> SymbolSoundController::GetWinAudio(const Counted<IWinData>& win) const {
  return GetWinAudio(*win, ShownSymbolsFor(*win));
}

Ref<AudioHolder> SymbolSoundController::GetWinAudio(const IWinData& win,
                                                    const SymbolNames& symbolWindowToSearch) const {
  const std::vector<std::string> symbolsInWin = SymbolsOf(win, symbolWindowToSearch);
  const SymbolSound* best = nullptr;
  for (const SymbolSound& each : winSounds) {
    if (!each.Validate(symbolsInWin, static_cast<int>(win.SymbolLocations.size()))) continue;
    // With minimums of 3 and 5, a win of 4 symbols gets the first and a win of 5 the second.
    // Between equal minimums the earlier entry stays.
    if (!best || each.minSymbolCount > best->minSymbolCount) best = &each;
  }
  return best ? best->audio : nullptr;
}

}  // namespace Games::Shared
