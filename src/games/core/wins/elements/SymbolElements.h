#pragma once

#include "games/core/data/IDataReceived.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/wins/WinCyclePresentation.h"
#include "games/core/wins/symbols/SymbolAnimationHolder.h"

// Elements that do something to the symbols of a win.
namespace Games::Shared {

// Puts them to rest when the win is over.
class ResetWinSymbolsElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override {
    complete(*this, win);
  }
  void Stop(const Counted<IWinData>& win) override;

  Ref<IReelContainer> reelContainer;
  std::vector<Ref<SymbolAnimationHolder>> defaultSprites;  // the first that has the symbol's name says how it rests
};

// Shows others in their places, as long as the win is shown.
class SwapSymbolElement : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<ReelContainer> reelContainer;
  // Which symbols they are: during the win, and afterwards.
  Ref<IDataReceived<SymbolNames>> showSymbolWindowForwarder, hideSymbolWindowForwarder;

 protected:
  void OnCreated() override;
  virtual void ChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow);

  SymbolNames showSymbolWindow, hideSymbolWindow;

 private:
  void ShowWindowReceived(const SymbolNames& window) { showSymbolWindow = window; }
  void HideWindowReceived(const SymbolNames& window) { hideSymbolWindow = window; }
};

}  // namespace Games::Shared
