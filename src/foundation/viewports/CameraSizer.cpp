/*
 * Switches cameras on and off with their viewport, gives them the screen area to draw in and, in
 * the orthographic variant, sizes and moves them so that the owner's rectangle lands in the
 * viewport. UpdateRenderArea and SetVirtualRect store what the viewport tells them. RefreshCamera
 * works from these stored values, so it can be run again whenever the rectangle changes.
 */
#include "CameraSizer.h"

namespace Foundation {

static const Registered<CameraSizer_FullScreen> registeredCameraSizer_FullScreen;
static const Registered<CameraSizer_Orthographic> registeredCameraSizer_Orthographic;

void CameraSizer_FullScreen::Describe(Fields& fields) {
  VirtualObject::Describe(fields);
  fields(NAMED(cameraToSize, additionalCameras));
}

std::vector<Ref<Camera>> CameraSizer_FullScreen::Cameras() const {
  std::vector<Ref<Camera>> cameras{cameraToSize};
  cameras.insert(cameras.end(), additionalCameras.begin(), additionalCameras.end());
  std::erase(cameras, nullptr);
  return cameras;
}

void CameraSizer_FullScreen::SwitchCameras(bool on) {
  for (const auto& camera : Cameras()) camera->SwitchOn(on);
}

void CameraSizer_FullScreen::OnCreated() {
  Owner().EnsureRect();
  if (IsValid()) SwitchCameras(false);  // until the viewport has a place
}

void CameraSizer_FullScreen::OnDisabled() {
  VirtualObject::OnDisabled();
  SwitchCameras(false);
}

void CameraSizer_FullScreen::UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) {
  // Stored before the base call, so that a RefreshCamera reached from there uses the new viewport.
  screenViewport = setup.screenViewport;
  VirtualObject::UpdateRenderArea(renderRect, setup);
}

void CameraSizer_FullScreen::SetVirtualRect(const Rect&) {
  SwitchCameras(true);
  RefreshCamera();
}

void CameraSizer_FullScreen::SetRendering(bool doRender) {
  SwitchCameras(doRender);
  RefreshCamera();
  Owner().SetActive(doRender);
}

void CameraSizer_FullScreen::RefreshCamera() {
  for (const auto& camera : Cameras()) camera->viewport = screenViewport.value_or(camera->viewport);
}

float CameraSizer_Orthographic::AspectRatio() const {
  const glm::vec2 size = Owner().Rect() ? Owner().Rect()->Size() : glm::vec2(0);
  return IsValid() && size.y > 0 ? size.x / size.y : 0;
}

void CameraSizer_Orthographic::UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) {
  viewportAspectRatio = setup.aspectRatio;
  CameraSizer_FullScreen::UpdateRenderArea(renderRect, setup);
}

void CameraSizer_Orthographic::SetVirtualRect(const Rect& rect) {
  virtualRect = rect;
  CameraSizer_FullScreen::SetVirtualRect(rect);
}

void CameraSizer_Orthographic::OnRectChanged() {
  if (IsValid()) RefreshCamera();
}

// Where the rectangle is pinned to an edge of its parent, the cameras keep that edge in place.
void CameraSizer_Orthographic::RefreshCamera() {
  CameraSizer_FullScreen::RefreshCamera();
  // Until both values have come, the cameras keep their size and place.
  if (!virtualRect || !viewportAspectRatio || !cameraToSize) return;
  const RectTransform& rect = *Owner().Rect();
  const glm::vec2 own = rect.Size(), share = virtualRect->Size();
  if (own.x <= 0 || own.y <= 0 || share.x <= 0 || share.y <= 0) return;
  const float cameraRatio = cameraToSize->AspectRatio();
  const bool fitsHeight = *viewportAspectRatio > own.x / own.y;
  // If the viewport is wider in shape than the rectangle, the height decides: 10 high with a share
  // of 0.8 needs a view 12.5 high. Otherwise the width decides: 16 wide, a share of 1 and a camera
  // ratio of 2 give 8.
  const float height = fitsHeight ? own.y / share.y : own.x / share.x / cameraRatio;
  const glm::vec2 view(height * cameraRatio, height);
  const glm::vec2 pinned = (rect.AnchorMin() + rect.AnchorMax()) / 2.0f;
  // The spare room goes to the side away from the pinned edge. With a rectangle 10 wide around 0,
  // 14 visible and the left edge pinned, the shift is (10 - 14) / 2 * -1 = 2, so the visible part
  // begins at 2 - 7 = -5, where the rectangle does.
  const glm::vec2 middle = rect.LocalRect().Center() + (own - share * view) / 2.0f * (pinned * 2.0f - 1.0f);
  for (const auto& camera : Cameras()) {
    camera->orthographicSize = height / 2;
    // The depth is kept. The middle is in the owner's own coordinates, which fit because IsValid
    // wants the main camera directly below the owner.
    camera->Owner().localPosition = {middle, camera->Owner().localPosition.z};
  }
}

}  // namespace Foundation
