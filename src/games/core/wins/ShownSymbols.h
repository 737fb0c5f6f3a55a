#pragma once

#include "games/core/data/reels/ISymbolWindowForwarder.h"
#include "games/core/data/wins/SymbolsOfWin.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// Adds to a component that it knows which symbols a spin shows: the server says so, or else the reels.
template <class Base>
class WithShownSymbols : public Base {
 public:
  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(symbolWindowForwarder, reelContainer));
  }

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;
  Ref<IReelContainer> reelContainer;

 protected:
  void OnStarted() override {
    Base::OnStarted();
    if (!symbolWindowForwarder) return;
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &WithShownSymbols::SymbolWindowChangedHandler);
  }

  // Nothing before the first spin.
  SymbolNames ShownSymbols() const {
    return !symbolWindowForwarder && reelContainer ? reelContainer->SymbolWindow() : symbolWindow;
  }
  // Those among which the places of a win are counted. A game may have several sets of reels.
  virtual SymbolNames ShownSymbolsFor(const IWinData&) const { return ShownSymbols(); }

 private:
  void SymbolWindowChangedHandler(const SymbolNames& newWindow, bool) { symbolWindow = newWindow; }

  SymbolNames symbolWindow;
};

}  // namespace Games::Shared
