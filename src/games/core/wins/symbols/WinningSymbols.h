#pragma once

#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Knows which symbols have won.
class WinningSymbols : public Component {
 public:
  struct WinSymbols {
    Counted<IWinData> win;
    std::vector<Ref<Symbol>> symbols;  // in the order of its places
  };

  void Describe(Fields& fields) override { fields(NAMED(reelContainer, winsForwarder)); }

  // The last wins, as the server lists them. None while the reels turn.
  std::vector<WinSymbols> WinToSymbols() const;

  Ref<IReelContainer> reelContainer;
  Ref<WinsForwarder> winsForwarder;

 protected:
  void OnStarted() override;
  virtual void WinsForwarder_ForwardWins(const WinList& newWinData) { currentWinData = newWinData; }

 private:
  WinList currentWinData;
};

// A step that brings the symbols of some wins to the front, or puts them behind the others. Cleanup puts them back.
class DelayedWinningSymbolZ : public Step, public virtual ICleanup {
 public:
  struct ZSpaceWin {
    std::string winName;     // or a part of it; empty means any
    std::string symbolName;  // that the win has; empty means any
    int symbolCount = -1;    // -1 means any
    float zSpaceShift = 0;

    void Describe(Fields& fields) { fields(NAMED(winName, symbolName, symbolCount, zSpaceShift)); }
    bool Fits(const WinningSymbols::WinSymbols& win) const;
  };

  void Describe(Fields& fields) override { fields(NAMED(winningSymbols, winsToUpdate)); }
  void Cleanup() override;

  Ref<WinningSymbols> winningSymbols;
  std::vector<ZSpaceWin> winsToUpdate;  // the first that fits a win counts

 protected:
  void Perform() override;

 private:
  void MoveSymbols();

  bool modified = false;
  std::vector<std::pair<Ref<Symbol>, float>> symbolToOriginalZSpaceValue;
};

}  // namespace Games::Shared
