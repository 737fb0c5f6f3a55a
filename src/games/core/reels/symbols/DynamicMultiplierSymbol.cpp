/*
 * Shows the objects that belong to a symbol's multiplier, together with the common ones, and hides
 * them again on a change or on removal. CurrentMultiplier remembers what shows, so
 * SetupForMultiplier can tell a change from a repeat.
 */
#include "DynamicMultiplierSymbol.h"

namespace Games::Shared {

static const Registered<DynamicMultiplierSymbol> registeredDynamicMultiplierSymbol;

static void SetActive(const std::vector<Ref<SceneObject>>& objects, bool active) {
  for (const auto& object : objects) {
    if (object) object->SetActive(active);
  }
}

void DynamicMultiplierSymbol::MultiplierObjectsMapping::Activate(bool activate) const {
  SetActive(multiplierObjects, activate);
}

void DynamicMultiplierSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(multiplierObjectsMappings, commonMultiplierObjects));
}

void DynamicMultiplierSymbol::SetupForMultiplier(int multiplier) {
  // Going from 2 to 3 first hides the objects of 2 and the common ones; the loop then shows those
  // of 3 and the common ones again.
  if (multiplier != CurrentMultiplier) DeactivateMultiplier();
  for (const auto& mapping : multiplierObjectsMappings) {
    if (mapping.multiplier != multiplier) continue;
    mapping.Activate(true);
    ActivateCommonMultiplierObjects(true);
    CurrentMultiplier = multiplier;
    return;
  }
  DeactivateMultiplier();
}

void DynamicMultiplierSymbol::DeactivateMultiplier() {
  // 0 and 1 return here, so a repeated call leaves the objects alone.
  if (CurrentMultiplier < 2) return;
  for (const auto& mapping : multiplierObjectsMappings) mapping.Activate(false);
  ActivateCommonMultiplierObjects(false);
  CurrentMultiplier = 1;
}

void DynamicMultiplierSymbol::OnRemoval() {
  Symbol::OnRemoval();
  DeactivateMultiplier();
}

void DynamicMultiplierSymbol::ActivateCommonMultiplierObjects(bool activate) {
  SetActive(commonMultiplierObjects, activate);
}

}  // namespace Games::Shared
