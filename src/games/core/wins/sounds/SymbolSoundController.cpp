#include "SymbolSoundController.h"

namespace Games::Shared {

static const Registered<SymbolSoundController> registeredSymbolSoundController;

void SymbolSoundController::Describe(Fields& fields) {
  WinCycleSoundController::Describe(fields);
  fields(NAMED(symbolWindowForwarder, reelContainer, winSounds));
}

void SymbolSoundController::OnStarted() {
  if (!symbolWindowForwarder) return;
  symbolWindowForwarder->SymbolWindowChanged.Add(this, &SymbolSoundController::SymbolWindowChangedHandler);
}

bool SymbolSoundController::SymbolSound::Validate(const std::vector<std::string>& symbolsInWin, int symbolCount) const {
  return symbolCount >= minSymbolCount &&
         std::any_of(symbolsInWin.begin(), symbolsInWin.end(),
                     [this](const std::string& name) { return name.find(symbolName) != name.npos; });
}

Ref<AudioHolder> SymbolSoundController::GetWinAudio(const Counted<IWinData>& win) const {
  const bool fromReels = !symbolWindowForwarder && reelContainer;
  return GetWinAudio(*win, fromReels ? reelContainer->SymbolWindow() : symbolWindow);
}

Ref<AudioHolder> SymbolSoundController::GetWinAudio(const IWinData& win,
                                                    const SymbolNames& symbolWindowToSearch) const {
  std::vector<std::string> symbolsInWin;
  for (const auto& [reel, row] : win.SymbolLocations) {
    const bool isSeen = reel >= 0 && reel < static_cast<int>(symbolWindowToSearch.size()) && row >= 0 &&
                        row < static_cast<int>(symbolWindowToSearch[reel].size());
    if (isSeen) symbolsInWin.push_back(symbolWindowToSearch[reel][row]);
  }
  const SymbolSound* best = nullptr;
  for (const SymbolSound& each : winSounds) {
    if (!each.Validate(symbolsInWin, static_cast<int>(win.SymbolLocations.size()))) continue;
    if (!best || each.minSymbolCount > best->minSymbolCount) best = &each;
  }
  return best ? best->audio : nullptr;
}

}  // namespace Games::Shared
