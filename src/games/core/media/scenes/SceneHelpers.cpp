/*
 * Small helpers for scenes, independent of each other: they crop a picture to the screen's shape,
 * switch the drawing quality for a while, freeze a figure in a first pose, and move a mask with
 * the pointer.
 */
#include "SceneHelpers.h"

#include "engine/bodies/Body.h"
#include "engine/drawing/DrawingSettings.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/ui/RawImage.h"

namespace Games::Shared {

static const Registered<RawImageAspectRatioAdjuster> registeredRawImageAspectRatioAdjuster;
static const Registered<QualitySettingsController> registeredQualitySettingsController;
static const Registered<SkeletonResetOnEnable> registeredSkeletonResetOnEnable;
static const Registered<MaskObject> registeredMaskObject;
static const Registered<DeveloperComment> registeredDeveloperComment;

void RawImageAspectRatioAdjuster::UpdateResolution() {
  // Stores the new size while comparing it with the old, so the picture is only touched after a
  // change. The initial size of 0 makes the first call adjust it.
  if (std::exchange(ScreenAspect, Screen::Size()) != Screen::Size()) PreserveWidth(Screen::AspectRatio());
}

void RawImageAspectRatioAdjuster::PreserveWidth(float aspectRatio) {
  if (RawImage* image = Get<RawImage>()) {
    Rect& shown = image->uvRect;
    // The lower edge stays and the upper one moves: a shown width of 1 at an aspect ratio of 2
    // gives a height of 0.5.
    shown.max.y = shown.min.y + shown.Size().x / aspectRatio;
  }
}

void QualitySettingsController::OnCreated() {
  // Noted before the switch, since OnDestroyed goes back to it. A name that matches no level
  // changes nothing.
  defaultLevel = Quality::Level();
  const auto& levels = DrawingSettings::Current().qualityLevels;
  for (size_t i = 0; i < levels.size(); ++i) {
    if (levels[i].name == qualityLevel) Quality::SetLevel(static_cast<int>(i));
  }
}

void QualitySettingsController::OnDestroyed() { Quality::SetLevel(defaultLevel); }

void SkeletonResetOnEnable::OnEnabled() {
  if (!skeletonAnimation) return;
  skeletonAnimation->ClearTracks();
  TrackEntry& entry = skeletonAnimation->SetAnimation(0, skeletonAnimation->FindAnimation(animationName), false);
  // A time scale of 0 holds the animation at its start, and advancing by 0 applies that pose at
  // once.
  entry.timeScale = 0;
  skeletonAnimation->Advance(0);
}

void MaskObject::OnStarted() {
  static constexpr int afterMask = 2;
  for (const auto& object : ObjMasked) {
    MeshRenderer* mesh = object ? object->Get<MeshRenderer>() : nullptr;
    if (mesh) mesh->sortingOrder = afterMask;
  }
}

void MaskObject::Update() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  static constexpr float farAway = 100000;
  const glm::vec2 pointer = Input::Position();
  // Casts from the pointer into the depth of the scene. If it meets no body, the object stays at
  // its last place.
  const auto hit = Body::Hit(camera->ScreenToWorld({pointer, 0}), camera->ScreenToWorld({pointer, farAway}));
  if (hit) Owner().SetWorldPosition(*hit);
}

}  // namespace Games::Shared
