#pragma once

#include "engine/Engine.h"
#include "games/core/data/wins/IWinData.h"

namespace Games::Shared {

class IWinCyclePresentationElement;
using WinCyclePresentationCallback = Event<IWinCyclePresentationElement&, const Counted<IWinData>&>;

// One way to show a win: its line, boxes around its symbols, symbols that move, a sound.
class IWinCyclePresentationElement {
 public:
  virtual ~IWinCyclePresentationElement() = default;

  // Calls back once when it has shown the win, maybe before this returns.
  virtual void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) = 0;
  // Shows it no longer. Allowed for any win, at any time.
  virtual void Stop(const Counted<IWinData>& win) = 0;
};

}  // namespace Games::Shared
