#pragma once

#include "CRVMovingWildOverlays.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/wins/WinBoxContainer.h"

// How wins are shown that lead through donkeys: these lie over the symbols, and move and have frames of their own.
namespace Games::CorVandi {

class CRVWildSymbolWinAnimation : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(movingWildScript, expandingWildReels, currentReelContainer)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override {}  // the next reply puts them back

  Ref<CRVMovingWildOverlays> movingWildScript;
  std::vector<Ref<SceneObject>> expandingWildReels;
  Ref<ReelContainerBase> currentReelContainer;
};

// The frames of all other cells.
class CRVWinBoxContainer_Gen2 : public WinBoxContainer_Gen2 {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;

  Ref<SymbolWindowForwarder> symbolWindowForwarder;
};

}  // namespace Games::CorVandi
