#pragma once

#include "UVXJumpingWildsController.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/data/wins/SymbolsOfWin.h"
#include "games/core/wins/WinCyclePresentation.h"

namespace Games::UmbrvXlo {

// Brings the wilds of one section to life while a win is shown that they belong to. Those that have jumped there shine
// in gold.
class UVXJumpingWildAnimationController : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  UVXConstants::ReelSection reelSection = UVXConstants::ReelSection::ZOZIDU;
  Ref<UVXJumpingWildsDataForwarder> jumpingWildsDataForwarder;
  Ref<SymbolWindowForwarder> symbolWindowDataForwarder;
  Ref<Clip> wildLoopAnimationClip, goldWildLoopAnimationClip;
  std::vector<Ref<LandingWildObject>> wildObjects;  // one for each location

 protected:
  void OnStarted() override;

 private:
  void OnJumpingWildsDataReceived(const IJumpingWildDataParameters& data) { jumpingWildsData = data; }
  Ref<LandingWildObject> WildAt(const SymbolLocation& location) const;

  IJumpingWildDataParameters jumpingWildsData;
};

}  // namespace Games::UmbrvXlo
