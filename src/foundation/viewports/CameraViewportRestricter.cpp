#include "CameraViewportRestricter.h"

#include "engine/screen/ScreenOrientation.h"

namespace Foundation {

static const Registered<CameraViewportRestricter> registeredCameraViewportRestricter;

void CameraViewportRestricter::Describe(Fields& fields) {
  fields(NAMED(restrictToSafeArea, minimumAspectRatio, maximumAspectRatio));
}

void CameraViewportRestricter::AddScreenResolutionChanged(const Event<>& handler) {
  resolutionChanged.Add(handler);
  if (safeArea != Rect()) handler();
}

void CameraViewportRestricter::OnCreated() {
  if (!Get<Camera>()) Owner().Destroy();
}

void CameraViewportRestricter::OnEnabled() { AddScreenResolutionChanged({this, &CameraViewportRestricter::Restrict}); }

void CameraViewportRestricter::OnDisabled() {
  RemoveScreenResolutionChanged({this, &CameraViewportRestricter::Restrict});
}

// The first one to notice tells all.
void CameraViewportRestricter::Update() {
  if (Screen::SafeArea() == safeArea && Screen::Size() == resolution) return;
  safeArea = Screen::SafeArea();
  resolution = Screen::Size();
  resolutionChanged();
}

void CameraViewportRestricter::Restrict() {
  const auto camera = Get<Camera>();
  if (!camera) return;
  const Rect screen{{0, 0}, resolution};
  const Rect area = restrictToSafeArea ? safeArea.Overlap(screen) : screen;
  const float ratio = area.Size().x / area.Size().y;
  const float narrowest = minimumAspectRatio.x / minimumAspectRatio.y;
  const float widest = maximumAspectRatio.x / maximumAspectRatio.y;
  glm::vec2 size = area.Size();
  if (ratio < narrowest && !ScreenOrientation::WantsPortrait()) size.y = size.x / narrowest;
  if (ratio > widest) size.x = size.y * widest;
  camera->viewport = {(area.Center() - size / 2.0f) / resolution, (area.Center() + size / 2.0f) / resolution};
}

}  // namespace Foundation
