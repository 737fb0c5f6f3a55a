#pragma once

#include <glm/mat4x4.hpp>

#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/scenes/Component.h"

namespace Engine {

class Brush;
class Camera;
class Canvas;
class SpriteMask;

// Where something stands among all that a camera draws: first by its layer, then by its order, then by how far it is
// away, and at last by its place in the tree of scene objects.
struct DrawOrder {
  int layer = 0;  // its rank in the project's settings
  int order = 0;
  float distance = 0;
};

// What a camera knows of a scene object when it comes to it.
struct Scope {
  const Camera& camera;
  glm::mat4 toScreen;  // from the object's space to pixels, counted from the lower left corner; z is the distance
  Rect clip;           // nothing is drawn outside; in whole pixels
  const Canvas* canvas = nullptr;
  DrawOrder order = {};              // of the canvas or group
  bool isGroup = false;              // the object and all below it are drawn in one go
  const SpriteMask* mask = nullptr;  // and only where this is

  // Cuts off what is outside that part of the screen.
  void Clip(const Rect& area) { clip = clip.Overlap({glm::round(area.min), glm::round(area.max)}); }
};

// A component that the cameras look at: one that draws something, or one that says how all below it is drawn.
class Drawable : public Component {
 public:
  Drawable() { drawable = true; }

  // Changes what holds for the object and all below it. False hides them from this camera.
  virtual bool Enter(Scope&) const { return true; }
  // Says when its turn is. False when it has nothing to draw.
  virtual bool Appear(const Scope&, DrawOrder&) const { return false; }
  virtual void Draw(Brush&) const {}
  // Whether a touch at that point of the object's space lands on it.
  virtual bool Covers(glm::vec2) const { return false; }
};

}  // namespace Engine
