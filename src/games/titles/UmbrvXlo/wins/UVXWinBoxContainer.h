#pragma once

#include "games/bonuses/overlays/OverlayDataForwarder.h"
#include "games/core/wins/WinBoxContainer.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// Frames the winning symbols of one section. Coins win together, wherever they lie: a win that they bring frames those
// of the other section, too.
class UVXWinBoxContainer : public WinBoxContainer {
 public:
  void Describe(Fields& fields) override;

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<OverlayDataForwarder> currentReelSectionOverlayDataForwarder, oppositeReelSectionOverlayDataForwarder;
  Ref<UVXWinBoxContainer> oppositeReelSectionWinBoxContainer;

 protected:
  void OnStarted() override;

 private:
  // All other coins that win along, each with the container that frames it.
  template <class Action>
  void ForCoinsOf(const IWinData& win, Action&& action);
  void CurrentOverlayDataReceived(const Counted<IOverlayDataParameters>& data) { currentOverlayData = data; }
  void OppositeOverlayDataReceived(const Counted<IOverlayDataParameters>& data) { oppositeOverlayData = data; }

  Counted<IOverlayDataParameters> currentOverlayData, oppositeOverlayData;
};

}  // namespace Games::UmbrvXlo
