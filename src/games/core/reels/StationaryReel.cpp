#include "StationaryReel.h"

namespace Games::Shared {

static const Registered<StationaryReel> registeredStationaryReel;

void StationaryReel::Update() {
  if (IsSpinning()) CheckSpinTime();
  if (!Is(State(), ReelState::Splicing)) return;
  SetState(ReelState::Bouncing);  // there is nothing to scroll in
  SnapToStop(reelStopIndex);
  InvokeSpinBounced();
  StopSpin();
}

void StationaryReel::PlayWindAnimation() {
  const Ref<Symbol> symbol = GetSymbol(0);
  if (symbol && Has(State(), ReelState::Waiting)) symbol->Leave();
  Reel::PlayWindAnimation();
}

void StationaryReel::PlayBounce(float) { StartRoutine(StopNextFrame()); }

Routine StationaryReel::StopNextFrame() {
  co_await NextFrame();
  StopSpin();
}

}  // namespace Games::Shared
