#include "View.h"

#include <algorithm>
#include <bit>

#include "Brush.h"
#include "Camera.h"
#include "SpriteMask.h"
#include "engine/scenes/World.h"
#include "engine/screen/Screen.h"
#include "engine/sprites/NewPictures.h"
#include "engine/sprites/PixelKeeper.h"

namespace Engine {

static std::uint64_t KeyOf(const DrawOrder& order) {
  static constexpr int middle = 1 << 23;
  const auto raised = static_cast<std::uint64_t>(std::clamp(order.order, -middle, middle - 1) + middle);
  // The bits of a float sort like a whole number, once those of negative ones are turned round.
  const auto bits = std::bit_cast<std::uint32_t>(order.distance + 0.0f);
  const std::uint32_t farness = bits >> 31 ? ~bits : bits | 1u << 31;
  return static_cast<std::uint64_t>(order.layer) << 56 | raised << 32 | static_cast<std::uint32_t>(~farness);
}

glm::vec2 View::Thing::ToLocal(glm::vec2 screenPoint) const {
  return glm::inverse(glm::mat2(toScreen)) * (screenPoint - toScreen[2]);
}

// The same as above * object.LocalMatrix(). It is done for everything in every frame, and most objects are not turned.
static glm::mat4 Placed(const glm::mat4& above, const SceneObject& object) {
  glm::mat4 matrix = above;
  if (object.localRotation != glm::quat(1, 0, 0, 0)) matrix *= glm::mat4_cast(object.localRotation);
  for (int axis = 0; axis < 3; ++axis) matrix[axis] *= object.localScale[axis];
  const glm::vec3 at = object.localPosition;
  matrix[3] = above[0] * at.x + above[1] * at.y + above[2] * at.z + above[3];
  return matrix;
}

Rect View::Thing::ToScreen(const Rect& area) const {
  const glm::vec2 corner = ToScreen(area.min), size = area.Size();
  const glm::vec2 side = toScreen[0] * size.x, up = toScreen[1] * size.y;
  return {corner + glm::min(side, 0.0f) + glm::min(up, 0.0f), corner + glm::max(side, 0.0f) + glm::max(up, 0.0f)};
}

static glm::mat3x2 Flat(const glm::mat4& matrix) { return {matrix[0], matrix[1], matrix[3]}; }

View::View(const Camera& camera) : camera(camera) {
  Scope scope{camera, camera.WorldToScreenMatrix(), {{0, 0}, Screen::Size()}};
  scope.Clip(camera.PixelRect());
  Visit(World::Instance().Root(), scope);
  Unite(0, {});
}

void View::Visit(const SceneObject& object, const Scope& above) {
  if (!object.active || !object.drawables) return;
  Scope scope = above;
  scope.toScreen = Placed(above.toScreen, object);
  for (const auto& component : object.components) {
    if (!component->drawable || !component->running) continue;
    if (!static_cast<const Drawable&>(*component).Enter(scope)) return;
  }
  const bool isGroup = std::exchange(scope.isGroup, false);
  const size_t first = places.size();
  if (scope.camera.Sees(object.layer)) Show(object, scope);
  for (const auto& child : object.children) Visit(*child, scope);
  if (isGroup) Unite(first, scope.order);
}

void View::Show(const SceneObject& object, const Scope& scope) {
  for (const auto& component : object.components) {
    if (!component->drawable || !component->running) continue;
    const auto& drawable = static_cast<const Drawable&>(*component);
    DrawOrder order{0, 0, scope.toScreen[3].z};
    if (!drawable.Appear(scope, order)) continue;
    const auto index = static_cast<std::uint32_t>(things.size());
    things.push_back({&drawable, Flat(scope.toScreen), scope.clip, scope.mask});
    places.push_back({KeyOf(order), index, index});
  }
}

// Sorts all from the given place on. To the others they are one thing from now on.
void View::Unite(size_t first, const DrawOrder& order) {
  const auto begin = places.begin() + static_cast<std::ptrdiff_t>(first);
  std::sort(begin, places.end(),
            [](const Place& a, const Place& b) { return a.key != b.key ? a.key < b.key : a.sequence < b.sequence; });
  for (size_t i = first; i < places.size(); ++i)
    places[i] = {KeyOf(order), static_cast<std::uint32_t>(i), places[i].thing};
}

void View::Draw(DrawList& list, size_t first, size_t end) const {
  for (size_t i = first; i < end; ++i) {
    const Thing& thing = (*this)[i];
    Guard(*thing.drawable, "Draw", [&] {
      Brush brush(list, thing);
      thing.drawable->Draw(brush);
    });
  }
}

// Those with the same mask stand together, because they are in one group.
void View::Draw(DrawList& list) const {
  for (size_t first = 0, end; first < Size(); first = end) {
    const SpriteMask* mask = (*this)[first].mask;
    for (end = first + 1; end < Size() && (*this)[end].mask == mask;) ++end;
    if (!mask) {
      Draw(list, first, end);
      continue;
    }
    DrawList::Masked masked;
    Draw(masked.content, first, end);
    Thing place{mask, Flat(camera.WorldToScreenMatrix() * mask->Owner().WorldMatrix()), (*this)[first].clip, nullptr};
    const Rect bounds = place.ToScreen(mask->Bounds());
    place.clip = place.clip.Overlap({glm::floor(bounds.min), glm::ceil(bounds.max)});
    Brush shape(masked.mask, place);
    mask->Draw(shape);
    Brush(list, place).Draw(std::move(masked));
  }
}

void View::DrawAll(DrawList& list) {
  NewPictures::Draw([&] {
    list.Clear();
    for (const Camera* camera : Camera::InOrder()) View(*camera).Draw(list);
  });
  PixelKeeper::ForgetUnseen();
}

}  // namespace Engine
