#include "NagController.h"

namespace Games::Shared {

static const Registered<NagController> registeredNagController;

void NagController::Describe(Fields& fields) {
  fields("preNagDelayObject", preNagElement);
  fields("nagDelayObject", nagElement);
  fields("betweenNagsDelayObject", betweenNagsElement);
}

void NagController::Nag(bool shouldNag) {
  if (std::exchange(playing, shouldNag) == shouldNag) return;
  if (shouldNag) {
    preNagElement->PerformDelayAction({this, &NagController::PlayNag});
  } else {
    for (const DelayObject& step : {nagElement, preNagElement, betweenNagsElement}) step->InterruptReset(false);
  }
}

// Without a step that takes time there is nothing to repeat.
void NagController::PlayNag(IDelayElement&) {
  if (playing && nagElement) nagElement->PerformDelayAction({this, &NagController::NagComplete});
}

void NagController::NagComplete(IDelayElement&) {
  if (playing && betweenNagsElement) betweenNagsElement->PerformDelayAction({this, &NagController::PlayNag});
}

}  // namespace Games::Shared
