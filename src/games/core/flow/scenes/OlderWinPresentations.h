#pragma once

#include "games/core/reels/IReel.h"

namespace Games::Shared {

// What older games show of their wins beside the win-cycle flow. A reel scene puts it away before the next spin.

class IWinCycle {
 public:
  virtual ~IWinCycle() = default;
  virtual void StopWinCycle() = 0;
  virtual void ClearWins() = 0;
};

class IPaylineDisplay {
 public:
  virtual ~IPaylineDisplay() = default;
  virtual void HideAllPaylines(bool hideWinBoxes) = 0;
};

// Animates the symbols of a win.
class ISymbolAnimationController {
 public:
  virtual ~ISymbolAnimationController() = default;
  // The symbols on display, [reel][row].
  virtual void SetSymbolWindow(const std::vector<std::vector<Ref<Symbol>>>& symbols) = 0;
  virtual void StopAnimations(bool force) = 0;
};

}  // namespace Games::Shared
