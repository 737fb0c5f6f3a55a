#include "PartyMultipliersDisplay.h"

namespace Games::TrpMavrin_PM {

static const Registered<PartyMultipliersDisplayController> registeredPartyMultipliersDisplayController;
static const Registered<PartyMultipliersObjectEnable> registeredPartyMultipliersObjectEnable;

void PartyMultipliersDisplayController::Describe(Fields& fields) {
  fields("introDelayMono", introDelay);
  fields("transitionDelayMono", transitionDelay);
  fields("objectEnableMono", objectEnable);
}

void PartyMultipliersDisplayController::SetMultiplier(int multiplier) {
  previousMultiplier = std::exchange(currentMultiplier, multiplier);
  if (!Running()) return;
  if (previousMultiplier == 1) {
    PlayIntro();
  } else {
    TransitionMultipliers();
  }
}

void PartyMultipliersDisplayController::PlayIntro() {
  if (currentMultiplier == 1) return;
  objectEnable->PerformDelayAction({});
  introDelay->PerformDelayAction({});
}

void PartyMultipliersDisplayController::OnDisabled() {
  introDelay->InterruptReset(false);
  transitionDelay->InterruptReset(false);
  previousMultiplier = currentMultiplier = 0;
}

void PartyMultipliersObjectEnable::OnDisabled() {
  currentMultiplier = 0;
  Rest();
}

void PartyMultipliersObjectEnable::Rest() {
  for (const auto& [multiplier, objects] : multiplierList) {
    for (const auto& object : objects) object->SetActive(multiplier == currentMultiplier && multiplier > 1);
  }
}

}  // namespace Games::TrpMavrin_PM
