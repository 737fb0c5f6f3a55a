#pragma once

#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

class ISymbolAnimationPlayer;
// Whom to ask to put the symbol to rest, and the symbol.
using SymbolAnimationCallback = Event<ISymbolAnimationPlayer&, Symbol&>;

// Makes symbols move in one way. One player serves all symbols of the reels.
class ISymbolAnimationPlayer {
 public:
  virtual ~ISymbolAnimationPlayer() = default;

  // Calls back once when the animation has ended by itself, maybe before this returns. One that loops never does.
  virtual void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) = 0;
  // Puts the symbol to rest. Nobody is called back any more. Allowed for any symbol, at any time.
  virtual void StopAnimation(Symbol& symbol) = 0;
};

// The same for games that don't want to know when it ends.
class IBasicSymbolAnimationPlayer {
 public:
  virtual ~IBasicSymbolAnimationPlayer() = default;
  virtual void PerformAnimation(Symbol& symbol) = 0;
  // Leaves alone who waits for the end.
  virtual void BasicStopAnimation(Symbol& symbol) = 0;
};

}  // namespace Games::Shared
