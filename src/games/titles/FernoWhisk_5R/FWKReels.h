#pragma once

#include "games/bonuses/overlays/OverlayControllerWithSmartSounds.h"
#include "games/core/wins/WinBoxContainer.h"

// What differs on the reels of this game.
namespace Games::FernoWhisk_5R {

using namespace Shared;

// Stickers are heard when they stick, a moment after they have come. Who stops a reel hears them at once.
class FWKOverlayController : public OverlayControllerWithSmartSounds {
 protected:
  void ReelContainerSpinStart() override;
  void ReelContainerOnSlammed(int reelIndex) override;
  void PerformAdditionalOverlayPresentation(int reelIndexOverlayPlaced) override;

 private:
  Routine PresentLater(int reel);

  std::vector<int> slammedReels;
  std::map<int, RoutineHandle> pending;
};

// Lights that run down the reels on which stickers have won.
class FWKProgressiveTracerController : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(tracerAnimation, tracerObjects)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  Ref<ClipPlayer> tracerAnimation;
  std::vector<Ref<SceneObject>> tracerObjects;  // one for each reel
};

// Frames what leads to the auction in the colour of scattered wins, whatever kind of win it is.
class FWKWinBoxContainer : public WinBoxContainer {
 public:
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
};

}  // namespace Games::FernoWhisk_5R
