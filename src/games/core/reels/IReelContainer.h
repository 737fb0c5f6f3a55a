#pragma once

#include "IReel.h"
#include "games/core/data/reels/SymbolNames.h"

namespace Games::Shared {

// The reels of one area, in order, as the rest of a game sees them.
class IReelContainer {
 public:
  virtual ~IReelContainer() = default;

  virtual int ReelCount() const = 0;
  // Empty for an index that no reel has.
  virtual Ref<IReel> Reel(int reelIndex) const = 0;
  virtual std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const = 0;  // [reel][row]
  virtual SymbolNames SymbolWindow() const = 0;
  virtual ReelState State() const = 0;  // the flags of all reels: the area rests when it is exactly Stopped

  // In the order of a spin. Those with a number tell which reel.
  Event<> FirstReelStarted;
  Event<int> ReelStarted;
  Event<> AllReelsStarted;
  Event<int> ReelBounced;
  Event<int> ReelStopped;
  Event<> AllReelsStopped;
  Event<int> Slammed;  // -1 when the whole area was slammed
};

}  // namespace Games::Shared
