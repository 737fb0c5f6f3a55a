#pragma once

#include "WinCycleSoundController.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// By the symbols of a win and how many they are: five diamonds sound grander than three cherries.
class SymbolSoundController : public WinCycleSoundController {
 public:
  struct SymbolSound {
    std::string symbolName;  // or a part of it; empty means any
    int minSymbolCount = -1;
    Ref<AudioHolder> audio;

    void Describe(Fields& fields) { fields(NAMED(symbolName, minSymbolCount, audio)); }
    bool Validate(const std::vector<std::string>& symbolsInWin, int symbolCount) const;
  };

  void Describe(Fields& fields) override;

  // Where the symbols are known from: the server, or else the reels.
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<IReelContainer> reelContainer;
  std::vector<SymbolSound> winSounds;  // of those that fit, the one that asks for most symbols counts

 protected:
  void OnStarted() override;

  Ref<AudioHolder> GetWinAudio(const Counted<IWinData>& win) const override;
  virtual Ref<AudioHolder> GetWinAudio(const IWinData& win, const SymbolNames& symbolWindowToSearch) const;

 private:
  void SymbolWindowChangedHandler(const SymbolNames& newWindow, bool) { symbolWindow = newWindow; }

  SymbolNames symbolWindow;
};

}  // namespace Games::Shared
