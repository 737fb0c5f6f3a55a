#pragma once

#include "ConditionObject.h"

namespace Games::Shared {

// Shows scene objects while a condition passes.
class SceneObjectActivateByConditional : public Component {
 public:
  void Describe(Fields& fields) override;

  ConditionObject enableCondition;
  std::vector<Ref<SceneObject>> targetSceneObjects;

 protected:
  void OnCreated() override;

 private:
  void Apply(bool passes);
};

}  // namespace Games::Shared
