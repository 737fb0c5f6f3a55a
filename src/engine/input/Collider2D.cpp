/*
 * Keeps a list of the colliders that are switched on and answers which of them lie over a point.
 * Each shape tests the point in its owner's space, so AllAt converts the world point for each
 * collider before it asks Covers.
 */
#include "Collider2D.h"

#include "engine/drawing/Renderer.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

static const Registered<BoxCollider2D> registeredBoxCollider;
static const Registered<CircleCollider2D> registeredCircleCollider;
static const Registered<PolygonCollider2D> registeredPolygonCollider;

static std::vector<Ref<Collider2D>> colliders;  // that are switched on

void Collider2D::OnEnabled() { colliders.push_back(this); }

void Collider2D::OnDisabled() { std::erase(colliders, Ref<Collider2D>(this)); }

std::vector<Collider2D*> Collider2D::AllAt(glm::vec2 worldPoint) {
  std::vector<Collider2D*> found;
  for (const Ref<Collider2D>& collider : colliders) {
    if (collider && collider->Running() && collider->Covers(glm::vec2(collider->Owner().ToLocal({worldPoint, 0})))) {
      found.push_back(collider.Get());
    }
  }
  return found;
}

bool Collider2D::Appear(const Scope& scope, DrawOrder& order) const {
  // With a picture beside it, the collider sorts exactly as that picture does. Without one it
  // takes the order of its canvas, if there is one.
  if (const auto picture = Owner().Get<Renderer>()) return picture->Appear(scope, order);
  if (scope.canvas) order = scope.order;
  return true;
}

void BoxCollider2D::Describe(Fields& fields) { fields(NAMED(size, offset)); }

bool BoxCollider2D::Covers(glm::vec2 point) const {
  // Doubled, as size is the full width: with size 100 and no offset, x = 50 gives 100 and still
  // counts, 51 gives 102 and doesn't.
  const glm::vec2 distance = glm::abs(point - offset) * 2.0f;
  return distance.x <= size.x && distance.y <= size.y;
}

void CircleCollider2D::Describe(Fields& fields) { fields(NAMED(radius, offset)); }

bool CircleCollider2D::Covers(glm::vec2 point) const { return glm::distance(point, offset) <= radius; }

void PolygonCollider2D::Describe(Fields& fields) { fields(NAMED(points)); }

// A line from the point to the left crosses the outline an odd number of times when the point lies inside.
bool PolygonCollider2D::Covers(glm::vec2 point) const {
  bool isInside = false;
  for (size_t i = 0; i < points.size(); ++i) {
    const glm::vec2 a = points[i], b = points[(i + 1) % points.size()];
    // Also skips level edges, so the division below never meets a zero height.
    if ((a.y > point.y) == (b.y > point.y)) continue;
    isInside ^= a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x) < point.x;
  }
  return isInside;
}

}  // namespace Engine
