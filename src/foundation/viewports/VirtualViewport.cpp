/*
 * Measures its rectangle against the canvas in each late update and reports to the manager when
 * anything about it differs from the last report. The manager then comes back for the setup and
 * for the rectangle that suits each renderer.
 */
#include "VirtualViewport.h"

#include "VirtualViewportManager.h"

namespace Foundation {

static const Registered<VirtualViewport> registeredVirtualViewport;

void VirtualViewport::Describe(Fields& fields) { fields(NAMED(viewportNumber, transitionTime)); }

void VirtualViewport::OnEnabled() {
  framesToSettle = 2;  // the layout around it finds its places first
}

void VirtualViewport::OnDisabled() {
  // With the place forgotten, LateUpdate reports again after the next enabling, even if nothing
  // has moved.
  lastPlace = {};
  VirtualViewportManager::UpdateRenderers(*this);
}

void VirtualViewport::LateUpdate() {
  if (framesToSettle > 0) {
    --framesToSettle;
    return;
  }
  const Place place = CurrentPlace();
  if (place == lastPlace) return;
  lastPlace = place;
  VirtualViewportManager::UpdateRenderers(*this);
}

VirtualViewport::Place VirtualViewport::CurrentPlace() const {
  const Rect all{{0, 0}, {1, 1}};
  Canvas* const canvas = Canvas::Above(Owner());
  const RectTransform* const rect = Owner().Rect();
  if (!canvas || !rect) return {all, all, all, glm::vec2(0)};
  const SceneObject& root = canvas->Root()->Owner();
  const Rect world = rect->WorldRect();
  // Corners go through world space into that of the canvas root, so that area and canvas can be
  // compared.
  const Rect area{root.ToLocal(glm::vec3(world.min, 0)), root.ToLocal(glm::vec3(world.max, 0))};
  const Camera* const camera = canvas->ViewCamera();
  return {area, root.Rect()->LocalRect(), camera ? camera->viewport : all, rect->Size()};
}

ViewportSetup VirtualViewport::DisplayingViewportSetup() const {
  const Place place = CurrentPlace();
  return {viewportNumber, place.size.y > 0 ? place.size.x / place.size.y : 0, place.screen, place.canvas.Size()};
}

Rect VirtualViewport::CalculateRenderRectangle(glm::vec3 overscan, float fixedCameraAspectRatio) const {
  constexpr float smallest = 0.01f;  // of the canvas
  if (!Canvas::Above(Owner())) return {};
  const auto [area, canvas, screen, ownSize] = CurrentPlace();
  // Overscan z of 20 gives 0.5 + 0.1 = 0.6 of the size to each side, 1.2 times the whole.
  const glm::vec2 half = area.Size() * (0.5f + overscan.z / 200);
  const Rect seen = canvas.Overlap({area.Center() - half, area.Center() + half});
  glm::vec2 size = seen.Size();
  if (fixedCameraAspectRatio > 0) {
    // Only ever narrows: 800 x 400 with ratio 1.5 becomes 600 x 400, and 400 x 400 becomes 400 x
    // 267.
    size = glm::min(size, glm::vec2(size.y * fixedCameraAspectRatio, size.x / fixedCameraAspectRatio));
  }
  // The lower bound keeps a canvas without size from dividing by zero.
  const glm::vec2 share = size / glm::max(canvas.Size(), smallest);
  if (share.x <= smallest || share.y <= smallest) return {};
  // 100 percent shifts by half the area's size.
  const glm::vec2 shift = glm::vec2(overscan) * area.Size() / 200.0f;
  // Pushes the rectangle back inside the canvas: a share of 0.4 around 0.9 would start at 0.7 and
  // starts at 0.6 instead.
  const glm::vec2 corner = glm::clamp(canvas.ShareOf(seen.Center() + shift) - share / 2.0f, glm::vec2(0), 1.0f - share);
  return {corner, corner + share};
}

}  // namespace Foundation
