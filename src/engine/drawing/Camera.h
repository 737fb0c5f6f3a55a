#pragma once

#include <glm/mat4x4.hpp>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/scenes/Component.h"

namespace Engine {

// Shows a part of the world in a part of the screen. Cameras with a greater depth draw over the others.
class Camera final : public Component {
 public:
  void Describe(Fields& fields) override;

  float depth = 0;
  // Its part of the screen, in shares of it.
  Rect viewport{{0, 0}, {1, 1}};
  // Half the height of what it sees. 0 sees one unit in each pixel.
  float orthographicSize = 0;
  bool orthographic = true;
  // Which scene objects it sees, by their layer; all when there is none.
  std::vector<int> layers;
  // Whether this is the camera that Main() finds.
  bool isMain = false;

  // The first running camera that is marked as main, otherwise the first running one; nullptr when there is none.
  static Camera* Main();
  // The running cameras in the order in which they draw.
  static std::vector<Camera*> InOrder();

  bool Sees(int layer) const;
  // Its part of the screen in pixels, and the shape of that.
  Rect PixelRect() const;
  float AspectRatio() const;
  // How many pixels a unit of the world measures.
  float PixelsPerUnit() const;

  // Points of the screen are in pixels. Their z is the distance in front of the camera.
  glm::vec3 ScreenToWorld(glm::vec3 point) const;
  glm::vec3 WorldToScreen(glm::vec3 point) const;
  glm::mat4 WorldToScreenMatrix() const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace Engine
