#pragma once

#include "engine/Engine.h"
#include "engine/scenes/RectTransform.h"

namespace Vorq::Casino {

// Fits a drawn figure into the rectangle of its object, so that it stands on the lower edge: the same pet is small
// beside a game and large in its popup.
class SpineTransformScaler final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(figure, size)); }

  float CurrentScale() const { return scale; }
  Event<float> ScaleChangedEvent;

 protected:
  void OnCreated() override { Owner().EnsureRect(); }
  void OnEnabled() override { Fit(); }
  void OnParentChanged() override { Fit(); }
  void OnRectChanged() override { Fit(); }

 private:
  void Fit();

  Ref<SceneObject> figure;
  glm::vec2 size{400, 420};  // of its drawing
  float scale = 1;
};

}  // namespace Vorq::Casino
