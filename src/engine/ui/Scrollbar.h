#pragma once

#include "engine/input/IPointerHandler.h"
#include "engine/scenes/Component.h"

namespace Engine {

// The bar beside a long list: its handle is as long as what can be seen of the list is against all of it, and the
// player may take hold of it. It hides while there is nothing to scroll.
class Scrollbar : public Component, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  // How much can be seen, and how much of the way from the beginning to the end is done; both are shares.
  void Show(float visible, float position);

  // The player has moved the handle to that share of the way.
  Event<float> ValueChanged;

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 protected:
  Ref<SceneObject> handle;

 private:
  float PlaceOf(const PointerEvent& event) const;

  float leastHandle = 40;
  float grip = 0;  // where the finger holds the handle, from its upper end
};

}  // namespace Engine
