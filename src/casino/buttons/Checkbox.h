#pragma once

#include "engine/Engine.h"
#include "engine/input/IPointerHandler.h"

namespace Vorq::Casino {

// A choice that the player ticks: share this win, I am of age.
class Checkbox final : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  bool CheckedState() const { return checkedState; }
  void SetCheckedState(bool check);

  Event<bool> ChangeCheckboxState;  // by the player

 protected:
  void OnCreated() override;
  void OnPointerClick(const PointerEvent&) override;

 private:
  bool defaultToCheckedState = false;
  Ref<SceneObject> checkedView, uncheckedView;
  bool checkedState = false;
  bool checkedStateSetExternally = false;
};

}  // namespace Vorq::Casino
