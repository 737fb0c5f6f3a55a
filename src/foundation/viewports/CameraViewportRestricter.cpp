/*
 * Each frame compares the screen's safe area, size and wanted orientation with the values
 * announced last, which all instances share as static state. A difference raises one static event,
 * and the enabled restricters answer it by working out the viewport of their camera again.
 */
#include "CameraViewportRestricter.h"

#include "engine/screen/ScreenOrientation.h"

namespace Foundation {

static const Registered<CameraViewportRestricter> registeredCameraViewportRestricter;

void CameraViewportRestricter::Describe(Fields& fields) {
  fields(NAMED(restrictToSafeArea, minimumAspectRatio, maximumAspectRatio));
}

void CameraViewportRestricter::AddScreenResolutionChanged(const Event<>& handler) {
  resolutionChanged.Add(handler);
  // An empty safe area means that no Update has run yet. There is nothing to tell then, and the
  // first Update raises the event anyway.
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
  const bool stands = ScreenOrientation::WantsPortrait();
  if (Screen::SafeArea() == safeArea && Screen::Size() == resolution && stands == isUpright) return;
  // The new values are stored before the event is raised, because Restrict reads them.
  safeArea = Screen::SafeArea();
  resolution = Screen::Size();
  isUpright = stands;
  resolutionChanged();
}

void CameraViewportRestricter::Restrict() {
  const auto camera = Get<Camera>();
  if (!camera) return;
  const Rect screen{{0, 0}, resolution};
  const Rect area = restrictToSafeArea ? safeArea.Overlap(screen) : screen;
  const float ratio = area.Size().x / area.Size().y;
  const float narrowest = minimumAspectRatio.x / minimumAspectRatio.y;
  // Upright, the limit is the narrowest shape turned over, 4:3 giving 0.75, and there is no lower
  // limit.
  const float widest = isUpright ? 1 / narrowest : maximumAspectRatio.x / maximumAspectRatio.y;
  glm::vec2 size = area.Size();
  // 1000 x 1000 has ratio 1, below 4:3, and becomes 1000 x 750. 2400 x 1080 has 2.22, above
  // 18.5:9, and becomes 2220 x 1080.
  if (ratio < narrowest && !isUpright) size.y = size.x / narrowest;
  if (ratio > widest) size.x = size.y * widest;
  const glm::vec2 from = glm::round(area.Center() - size / 2.0f), to = glm::round(area.Center() + size / 2.0f);
  camera->viewport = {from / resolution, to / resolution};  // half a pixel would show what a popup covers
}

}  // namespace Foundation
