#pragma once

#include "WinCycleSoundController.h"
#include "games/core/wins/ShownSymbols.h"

namespace Games::Shared {

// By the symbols of a win and how many they are: five diamonds sound grander than three cherries.
class SymbolSoundController : public WithShownSymbols<WinCycleSoundController> {
 public:
  struct SymbolSound {
    std::string symbolName;  // or a part of it; empty means any
    int minSymbolCount = -1;
    Ref<AudioHolder> audio;

    void Describe(Fields& fields) { fields(NAMED(symbolName, minSymbolCount, audio)); }
    bool Validate(const std::vector<std::string>& symbolsInWin, int symbolCount) const;
  };

  void Describe(Fields& fields) override;

  std::vector<SymbolSound> winSounds;  // of those that fit, the one that asks for most symbols counts

 protected:
  Ref<AudioHolder> GetWinAudio(const Counted<IWinData>& win) const override;
  virtual Ref<AudioHolder> GetWinAudio(const IWinData& win, const SymbolNames& symbolWindowToSearch) const;
};

}  // namespace Games::Shared
