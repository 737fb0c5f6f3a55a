/*
 * Holds back the additional presentation of an overlay for a moment, and shows tracer lights and
 * boxes for wins. A delayed presentation is kept by reel, so that a new spin or a slammed reel can
 * still stop it. Both win elements report completion within Display, so the win cycle doesn't wait
 * for them.
 */
#include "FWKReels.h"

namespace Games::FernoWhisk_5R {

static const Registered<FWKOverlayController> registeredFWKOverlayController;
static const Registered<FWKProgressiveTracerController> registeredFWKProgressiveTracerController;
static const Registered<FWKWinBoxContainer> registeredFWKWinBoxContainer;

// Stickers

void FWKOverlayController::ReelContainerSpinStart() {
  slammedReels.clear();
  // The map is emptied before the old routines are stopped, so nothing from the last spin sounds
  // in the new one.
  for (auto& [reel, presentation] : std::exchange(pending, {})) presentation.Stop();
  OverlayControllerWithSmartSounds::ReelContainerSpinStart();
}

void FWKOverlayController::ReelContainerOnSlammed(int reelIndex) {
  // Noted before the base class is called: whatever it presents from there already finds the reel
  // slammed and isn't delayed.
  slammedReels.push_back(reelIndex);
  pending[reelIndex].Stop();
  OverlayControllerWithSmartSounds::ReelContainerOnSlammed(reelIndex);
}

void FWKOverlayController::PerformAdditionalOverlayPresentation(int reelIndexOverlayPlaced) {
  // A negative entry stands for every reel.
  const bool isSlammed =
      std::ranges::any_of(slammedReels, [&](int reel) { return reel == reelIndexOverlayPlaced || reel < 0; });
  if (isSlammed) return OverlayControllerWithSmartSounds::PerformAdditionalOverlayPresentation(reelIndexOverlayPlaced);
  pending[reelIndexOverlayPlaced] = StartRoutine(PresentLater(reelIndexOverlayPlaced));
}

Routine FWKOverlayController::PresentLater(int reel) {
  static constexpr double untilItSticks = 0.1;
  co_await Seconds(untilItSticks);
  // The delay is over, so there is nothing left to stop for this reel.
  pending.erase(reel);
  OverlayControllerWithSmartSounds::PerformAdditionalOverlayPresentation(reel);
}

// Lights. They run for as long as the win is shown, so nobody has to wait for them.

void FWKProgressiveTracerController::Display(const Counted<IWinData>& win,
                                             const WinCyclePresentationCallback& complete) {
  for (const SymbolLocation& location : win->SymbolLocations) {
    const auto reel = static_cast<size_t>(location.reel);
    // A negative reel becomes a huge index through the cast and fails the size check. The
    // animation below plays for other kinds of win too.
    const bool isLit = win->WinType == WinType::OverlayWin && reel < tracerObjects.size() && tracerObjects[reel];
    if (isLit) tracerObjects[reel]->SetActive(true);
  }
  if (tracerAnimation) tracerAnimation->Play("ProgTracers");
  complete(*this, win);
}

void FWKProgressiveTracerController::Stop(const Counted<IWinData>&) {
  if (tracerAnimation) tracerAnimation->Stop();
  // Switches off every tracer, whichever win is passed, since several wins may have lit them.
  for (const Ref<SceneObject>& tracer : tracerObjects) {
    if (tracer) tracer->SetActive(false);
  }
}

void FWKWinBoxContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // Changes just the type handed to the boxes. The win itself goes on to the callback as it came.
  const WinType type = win->WinName == "B1" ? WinType::ScatterWin : win->WinType;
  for (const SymbolLocation& location : win->SymbolLocations) {
    if (reelHeight > 0) DisplayWinBox(location, type, win->WinIndex);
  }
  complete(*this, win);
}

}  // namespace Games::FernoWhisk_5R
