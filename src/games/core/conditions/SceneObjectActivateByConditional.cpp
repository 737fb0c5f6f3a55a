#include "SceneObjectActivateByConditional.h"

namespace Games::Shared {

static const Registered<SceneObjectActivateByConditional> registeredSceneObjectActivateByConditional;

void SceneObjectActivateByConditional::Describe(Fields& fields) {
  fields("conditionMono", enableCondition);
  fields(NAMED(targetSceneObjects));
}

void SceneObjectActivateByConditional::OnCreated() {
  if (!enableCondition) return;
  enableCondition->ConditionChangedEvent.Add(this, &SceneObjectActivateByConditional::Apply);
  Apply(enableCondition->Passes());
}

void SceneObjectActivateByConditional::Apply(bool passes) {
  const auto targets = targetSceneObjects;  // one of them may hold this component's own object
  for (const Ref<SceneObject>& target : targets) {
    if (target) target->SetActive(passes);
  }
}

}  // namespace Games::Shared
