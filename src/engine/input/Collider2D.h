#pragma once

#include <vector>

#include "engine/drawing/Drawable.h"

namespace Engine {

// An area of the scene that can be touched: a symbol on the reels, a pick object, the face of a wheel. Switched off, it
// lets touches through. Among the others it lies where the object's picture does.
class Collider2D : public Drawable {
 public:
  // The colliders that are switched on and lie over a point of the world.
  static std::vector<Collider2D*> AllAt(glm::vec2 worldPoint);

  bool Appear(const Scope& scope, DrawOrder& order) const override;
  bool Covers(glm::vec2 point) const override = 0;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

// A rectangle around the object.
class BoxCollider2D final : public Collider2D {
 public:
  void Describe(Fields& fields) override;

  glm::vec2 size{100};
  glm::vec2 offset{0};

  bool Covers(glm::vec2 point) const override;
};

class CircleCollider2D final : public Collider2D {
 public:
  void Describe(Fields& fields) override;

  float radius = 50;
  glm::vec2 offset{0};

  bool Covers(glm::vec2 point) const override;
};

// Any shape, by its corners.
class PolygonCollider2D final : public Collider2D {
 public:
  void Describe(Fields& fields) override;

  std::vector<glm::vec2> points;

  bool Covers(glm::vec2 point) const override;
};

}  // namespace Engine
