#pragma once

#include "games/core/data/wins/IWinData.h"
#include "games/core/reels/IReel.h"

namespace Games::Shared {

// What older games show of their wins beside the win-cycle flow. A reel scene puts it away before the next spin.

class IWinCycle {
 public:
  virtual ~IWinCycle() = default;
  // False when nothing begins.
  virtual bool StartWinCycle() = 0;
  virtual void StopWinCycle() = 0;
  virtual void ClearWins() = 0;
};

class IPaylineDisplay {
 public:
  virtual ~IPaylineDisplay() = default;
  // False when none was shown.
  virtual bool HideAllPaylines(bool hideAllWinBoxes) = 0;
};

// Animates the symbols of a win.
class ISymbolAnimationController {
 public:
  using SymbolWindow = std::vector<std::vector<Ref<Symbol>>>;  // the symbols on display, [reel][row]

  virtual ~ISymbolAnimationController() = default;
  virtual void SetSymbolWindow(const SymbolWindow& symbolWindow) = 0;
  virtual void AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate, const std::string& winName) = 0;
  // Puts them to rest, and forgets the window when told so.
  virtual void StopAnimations(bool clearAnimations) = 0;
  // How many seconds a win's symbols move. -1 when they don't.
  virtual float GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                           const std::string& winName) const = 0;
};

}  // namespace Games::Shared
