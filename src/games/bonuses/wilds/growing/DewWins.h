#pragma once

#include "DewDataForwarder.h"
#include "games/bonuses/overlays/OverlayController.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/effects/SymbolSpawnEffect.h"
#include "games/core/wins/WinBoxContainer.h"
#include "games/core/wins/elements/SymbolElements.h"
#include "games/core/wins/modifiers/WinSorters.h"
#include "games/core/wins/sounds/SymbolSoundController.h"

// Lines pay with the wilds that have grown over the reels, scatters and bonus symbols with what lies beneath. So there
// are two windows, and each win is shown, heard and ranked by its own.
namespace Games::Shared {

// Whether the win is one of those that wilds don't hide.
inline bool LiesBeneathDews(const IWinData& win) {
  return win.WinName.find("SC") != std::string::npos || win.WinName.find("BN") != std::string::npos;
}

// Shows beneath the wilds what has won there, as long as that win is shown. The window to show is that without them,
// and the one to hide it with has them.
class DewSwapSymbolElement : public SwapSymbolElement,
                             public virtual IAllDataForwardedListener,
                             public virtual ICleanup {
 public:
  using Players = std::vector<Ref<IBasicSymbolAnimationPlayer>>;

  void Describe(Fields& fields) override;
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;
  void AllDataForwarded(const std::string& command) override;
  void Cleanup() override;

  Ref<WinsForwarder> winsForwarder;
  Ref<OverlayController> overlayController;
  Ref<WinBoxContainer> winBoxContainer;
  ConditionObject playMoviesCondition;
  Players bnSymbolPlayers, scSymbolPlayers, wxSymbolPlayers, wySymbolPlayers, wzSymbolPlayers;
  float wildZ = -125;  // wilds in a win stand before the others

 protected:
  void OnCreated() override;
  void ChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow) override;
  virtual void ChangeSymbol(const SymbolLocation& location, const SymbolNames& symbolWindow);
  // Puts another symbol there, with what lies on the present one.
  virtual void Swap(const SymbolLocation& location, const std::string& name);

  Ref<Symbol> SymbolAt(const SymbolLocation& location) const;

 private:
  void OnWins(const WinList& newWins) { wins = newWins; }
  void HideChangeSymbols(const IWinData& win, const SymbolNames& symbolWindow);
  Players GetSymbolPlayers(const SymbolLocation& location, const std::string& name) const;
  void StartSymbol(const SymbolLocation& location);
  void StopSymbol(const SymbolLocation& location);
  void CheckReplaceOverlay(const SymbolLocation& location);

  WinList wins;
  std::set<SymbolLocation> dewSymbolsInWin;
};

// What lands beneath wilds that have grown makes no fuss about it.
class DewSymbolSpawnEffect : public SymbolSpawnEffect {
 public:
  void Describe(Fields& fields) override;

  Ref<DewDataForwarder> dewDataForwarder;

 protected:
  void PlayAnimation(Symbol& symbol, const Animations& animationHolders, bool trackAnimation) override;

 private:
  bool LandsBeneathDews(const Symbol& symbol) const;
};

// Adds to a component that judges wins by their symbols that lines have won with the wilds.
template <class Base>
class WithDewWindow : public Base {
 public:
  void Describe(Fields& fields) override {
    Base::Describe(fields);
    fields(NAMED(dewSymbolWindowForwarder));
  }

  Ref<SymbolWindowForwarder> dewSymbolWindowForwarder;

 protected:
  SymbolNames ShownSymbolsFor(const IWinData& win) const override {
    const bool isBeneath = LiesBeneathDews(win) || !dewSymbolWindowForwarder;
    return isBeneath ? Base::ShownSymbolsFor(win) : dewSymbolWindowForwarder->SymbolWindow();
  }
};

class HathRinnSymbolSoundController : public WithDewWindow<SymbolSoundController> {};
class HathRinnWinSymbolsPrioritiesSorter : public WithDewWindow<WinSymbolsPrioritiesSorter> {};

}  // namespace Games::Shared
