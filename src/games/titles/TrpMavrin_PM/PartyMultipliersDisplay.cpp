/*
 * Reacts to a new multiplier with an intro or a transition, and switches on the objects that
 * belong to it. The display controller compares the new number with the one before to choose the
 * animation. The object step only stores the number and applies it when it rests, so both have to
 * be told.
 */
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
  // Going from 1 to 2 plays the intro, and from 2 to 3 the transition.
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
  // An object listed for both 2 and 3 must stay on at 2. The flags are joined first, since
  // otherwise the entry for 3 would switch it off again.
  std::map<SceneObject*, bool> isOn;  // one may belong to several
  for (const auto& [multiplier, objects] : multiplierList) {
    const bool counts = multiplier == currentMultiplier && multiplier > 1;
    for (const auto& object : objects) {
      if (object) isOn[object.Get()] |= counts;
    }
  }
  for (const auto& [object, on] : isOn) object->SetActive(on);
}

}  // namespace Games::TrpMavrin_PM
