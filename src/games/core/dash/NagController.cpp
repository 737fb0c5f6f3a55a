#include "NagController.h"

namespace Games::Shared {

static const Registered<NagController> registeredNagController;

void NagController::Describe(Fields& fields) {
  fields("preNagDelayObject", preNagElement);
  fields("nagDelayObject", nagElement);
  fields("betweenNagsDelayObject", betweenNagsElement);
  fields("Nag", &NagController::Nag);
}

void NagController::Nag(bool shouldNag) {
  if (std::exchange(playing, shouldNag) == shouldNag) return;
  if (shouldNag) {
    preNagElement->PerformDelayAction({this, &NagController::PlayNag});
  } else {
    StopRoutines();
    for (const DelayObject& step : {nagElement, preNagElement, betweenNagsElement}) step->InterruptReset(false);
  }
}

void NagController::PlayNag(IDelayElement&) {
  if (playing) nagElement->PerformDelayAction({this, &NagController::NagComplete});
}

void NagController::NagComplete(IDelayElement&) {
  if (playing) betweenNagsElement->PerformDelayAction({this, &NagController::PauseComplete});
}

void NagController::PauseComplete(IDelayElement&) {
  if (playing) StartRoutine(PlayAgain());
}

// Steps that take no time let a frame pass.
Routine NagController::PlayAgain() {
  co_await NextFrame();
  PlayNag(*nagElement);
}

}  // namespace Games::Shared
