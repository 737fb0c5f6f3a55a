/*
 * Keeps a canvas on the camera of the first entry whose condition is enabled. Conditions and
 * cameras are either set directly or found by name, on creation or when the object manager
 * announces them later. While this is enabled it listens to the conditions it knows, and searches
 * the list again whenever one of them is switched on or a wanted object arrives.
 */
#include "CanvasCameraController.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<CanvasCameraController> registeredCanvasCameraController;

void CanvasCameraController::Describe(Fields& fields) {
  fields("CameraObjects", cameraObjects);
  fields(NAMED(canvasObject));
}

std::vector<std::string> CanvasCameraController::GetUsedObjectNames() const {
  std::vector<std::string> names;
  for (const auto& each : cameraObjects) {
    names.push_back(each.staticCameraToUse);
    names.push_back(each.staticConditional);
  }
  return names;
}

void CanvasCameraController::OnCreated() {
  for (auto& each : cameraObjects) {
    const auto condition = StaticObjectManager::GetObject<ObjectEnabledChanged>(each.staticConditional);
    const auto camera = StaticObjectManager::GetObject<Camera>(each.staticCameraToUse);
    // An object already known by name replaces the one that was set directly; otherwise that one
    // stays.
    if (condition) each.conditional = condition;
    if (camera) each.cameraToUse = camera;
  }
  StaticObjectManager::OnObjectAdded.Add(this, &CanvasCameraController::ObjectAddedHandler);
  StaticObjectManager::OnObjectRemoved.Add(this, &CanvasCameraController::ObjectRemovedHandler);
}

void CanvasCameraController::OnEnabled() {
  for (const auto& each : cameraObjects) {
    if (each.conditional) {
      // ObjectAddedHandler runs this again for late arrivals, so conditions that are already
      // subscribed must not be added a second time.
      each.conditional->EnabledChanged.AddUnique(this, &CanvasCameraController::CameraActiveChanged);
    }
  }
  CameraActiveChanged(true);
}

void CanvasCameraController::OnDisabled() {
  for (const auto& each : cameraObjects) {
    if (each.conditional) each.conditional->EnabledChanged.Remove(this, &CanvasCameraController::CameraActiveChanged);
  }
}

// A part that disappears leaves its camera until another one appears.
void CanvasCameraController::CameraActiveChanged(bool enabled) {
  if (!enabled || !canvasObject) return;
  // The order of the list decides, not which part came last: if the first and third entries are
  // both enabled, the first one's camera is used even when the third has just appeared.
  const auto shown = std::find_if(cameraObjects.begin(), cameraObjects.end(), [](const auto& each) {
    return each.conditional && each.conditional->Enabled() && each.cameraToUse;
  });
  if (shown != cameraObjects.end()) canvasObject->camera = shown->cameraToUse;
}

// One object may bring both.
void CanvasCameraController::ObjectAddedHandler(const std::string& name, SceneObject& object) {
  bool isWanted = false;
  for (auto& each : cameraObjects) {
    // Only empty places are filled, so a second object of the same name doesn't push out the
    // first.
    const bool isCamera = !each.cameraToUse && name == each.staticCameraToUse;
    const bool isCondition = !each.conditional && name == each.staticConditional;
    if (isCamera) each.cameraToUse = object.Get<Camera>();
    if (isCondition) each.conditional = object.Get<ObjectEnabledChanged>();
    isWanted |= isCamera || isCondition;
  }
  // While this isn't running the references are only stored; OnEnabled subscribes and picks the
  // camera later.
  if (isWanted && Running()) OnEnabled();
}

void CanvasCameraController::ObjectRemovedHandler(const std::string& name, SceneObject&) {
  for (auto& each : cameraObjects) {
    // Emptying the reference lets a later object of the same name take the place. The canvas
    // itself isn't touched here.
    if (name == each.staticConditional) each.conditional = {};
    if (name == each.staticCameraToUse) each.cameraToUse = {};
  }
}

}  // namespace Games::Shared
