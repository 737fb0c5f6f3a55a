#include "Camera.h"

#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/scenes/SceneObject.h"
#include "engine/screen/Screen.h"

namespace Engine {

static const Registered<Camera> registeredCamera;

static std::vector<Ref<Camera>> cameras;  // that are switched on

void Camera::Describe(Fields& fields) {
  fields(NAMED(depth, viewport, orthographicSize, orthographic, layers, isMain));
}

void Camera::OnEnabled() { cameras.push_back(this); }

void Camera::OnDisabled() { std::erase(cameras, Ref<Camera>(this)); }

std::vector<Camera*> Camera::InOrder() {
  std::vector<Camera*> running;
  for (const Ref<Camera>& camera : cameras) {
    if (camera && camera->Running()) running.push_back(camera.Get());
  }
  std::stable_sort(running.begin(), running.end(), [](Camera* a, Camera* b) { return a->depth < b->depth; });
  return running;
}

Camera* Camera::Main() {
  Camera* first = nullptr;
  for (const Ref<Camera>& camera : cameras) {
    if (!camera || !camera->Running()) continue;
    if (camera->isMain) return camera.Get();
    if (!first) first = camera.Get();
  }
  return first;
}

bool Camera::Sees(int layer) const {
  return layers.empty() || std::find(layers.begin(), layers.end(), layer) != layers.end();
}

Rect Camera::PixelRect() const { return {viewport.min * Screen::Size(), viewport.max * Screen::Size()}; }

float Camera::AspectRatio() const {
  const glm::vec2 size = PixelRect().Size();
  return size.x / size.y;
}

float Camera::PixelsPerUnit() const { return orthographicSize > 0 ? PixelRect().Size().y / (2 * orthographicSize) : 1; }

glm::mat4 Camera::WorldToScreenMatrix() const {
  const float scale = PixelsPerUnit();
  glm::mat4 toScreen = glm::translate(glm::mat4(1), glm::vec3(PixelRect().Center(), 0));
  toScreen = glm::scale(toScreen, {scale, scale, 1});
  return toScreen * glm::inverse(Owner().WorldMatrix());
}

glm::vec3 Camera::ScreenToWorld(glm::vec3 point) const {
  return glm::inverse(WorldToScreenMatrix()) * glm::vec4(point, 1);
}

glm::vec3 Camera::WorldToScreen(glm::vec3 point) const { return WorldToScreenMatrix() * glm::vec4(point, 1); }

}  // namespace Engine
