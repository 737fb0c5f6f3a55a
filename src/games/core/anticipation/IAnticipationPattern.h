#pragma once

#include "games/core/data/reels/SymbolNames.h"

namespace Games::Shared {

// For each reel whether it has landed. Whoever lets them land and whoever asks share it.
using StoppedReels = Counted<std::vector<bool>>;

// How near a win of one kind was when a certain reel had landed. A win that is out of reach has neither contributing
// nor potential symbols.
class IAnticipationPatternLogic {
 public:
  virtual ~IAnticipationPatternLogic() = default;

  virtual int HitsAwayFromWin() const = 0;   // how many more are needed
  virtual int HitsOccurred() const = 0;      // how many have landed
  virtual int ReelHitsOccurred() const = 0;  // on how many reels

  virtual void UpdateSymbolWindow(const SymbolNames& newSymbolWindow) = 0;
  virtual void UpdateStoppedReels(const StoppedReels& newStoppedReels) = 0;

  virtual bool IsContributing(int reelToCheck) const = 0;  // it has landed, with symbols that count
  virtual bool CanContribute(int reelToCheck) const = 0;   // it spins, and may bring some
  // Their rows.
  virtual std::vector<int> ContributingSymbols(int reelToCheck) const = 0;
  virtual std::vector<int> PotentialSymbols(int reelToCheck) const = 0;
};

// One kind of near win, such as three scatters anywhere. The server has decided already what the reels will show: a
// pattern only tells how exciting it is while they land.
class IAnticipationPattern {
 public:
  virtual ~IAnticipationPattern() = default;

  // How things stood when that reel landed, whatever has landed since.
  virtual const IAnticipationPatternLogic& operator[](int reelIndex) = 0;
  virtual void UpdateSymbolWindow(const SymbolNames& newSymbolWindow) = 0;
  virtual void UpdateStoppedReels(const StoppedReels& newStoppedReels, int newlyStoppedReel) = 0;
};

}  // namespace Games::Shared
