#pragma once

#include "OverlayDataForwarder.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"

namespace Games::Shared {

// Does this spin put an overlay on that reel?
class OverlayLocationCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlayDataForwarder, reelIndex)); }

  Ref<OverlayDataForwarderBase> overlayDataForwarder;
  int reelIndex = 0;

 protected:
  void OnStarted() override;

 private:
  void OverlayPositionsCalculated(const Counted<IOverlayDataParameters>& calculatedOverlayInformation);
};

// Does an overlay win on that reel, or at that very place?
class OverlayWinLocationCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winsForwarder, winsFilter, reelIndex, symbolIndex)); }

  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsFilter;  // which wins count
  int reelIndex = 0;
  int symbolIndex = -1;  // the row; below 0 any

 protected:
  void OnStarted() override;

 private:
  void WinsForwarderOnForwardWins(const WinList& winsData);
};

}  // namespace Games::Shared
