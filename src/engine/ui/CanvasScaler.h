#pragma once

#include "engine/scenes/Component.h"

namespace Engine {

// On a root canvas: keeps a layout that was made for one size of the screen fitting on all others. The canvas is then
// measured in units of that size, not in pixels.
class CanvasScaler final : public Component {
 public:
  void Describe(Fields& fields) override;

  glm::vec2 referenceSize{0};  // the project's, when it is 0
  // Which side always measures what the reference says: 0 the width, 1 the height, and anything between the two.
  float matchWidthOrHeight = 0;

  // How many pixels a unit of the canvas measures.
  float FactorFor(glm::vec2 pixels) const;
};

}  // namespace Engine
