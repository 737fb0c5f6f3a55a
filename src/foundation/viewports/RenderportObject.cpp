/*
 * Turns the area that a viewport hands out into shares of the whole screen, and then applies it
 * either as the viewport of a camera or as position and scale of a frame. The glide between areas
 * is the base class's work, which calls SetVirtualRect for each step.
 */
#include "RenderportObject.h"

namespace Foundation {

static const Registered<CameraRenderer> registeredCameraRenderer;
static const Registered<FrameRenderer> registeredFrameRenderer;

void RenderportObject::Describe(Fields& fields) {
  VirtualObject::Describe(fields);
  fields(NAMED(aspectRatio, overscan));
}

void RenderportObject::UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) {
  const Rect& screen = setup.screenViewport;
  // With a canvas camera that covers 0.1 to 0.9 of the screen, 0.25 of the canvas becomes 0.1 +
  // 0.8 * 0.25 = 0.3.
  VirtualObject::UpdateRenderArea({screen.At(renderRect.min), screen.At(renderRect.max)}, setup);
}

void CameraRenderer::Describe(Fields& fields) {
  RenderportObject::Describe(fields);
  fields(NAMED(cameraToAdjust));
}

// It shows nothing until it has its place.
void CameraRenderer::OnCreated() {
  if (Target()) Target()->SwitchOn(false);
}

void CameraRenderer::SetVirtualRect(const Rect& rect) {
  if (!Target()) return;
  Target()->viewport = rect;
  Target()->SwitchOn(true);
}

void CameraRenderer::SetRendering(bool doRender) {
  if (Target()) Target()->SwitchOn(doRender);
  Owner().SetActive(doRender);
}

void CameraRenderer::OnDisabled() {
  // The base goes first: it may finish a glide through SetVirtualRect, which switches the camera
  // on again.
  RenderportObject::OnDisabled();
  if (Target()) Target()->SwitchOn(false);
}

void FrameRenderer::Describe(Fields& fields) {
  RenderportObject::Describe(fields);
  fields(NAMED(overscanCorrection, objectsToKeepOrient));
}

void FrameRenderer::OnCreated() {
  for (const auto& object : objectsToKeepOrient) {
    if (object) object->SetParent(Owner(), SceneObject::Keep::WorldPlacement);
  }
  // SetVirtualRect places the frame by its middle, so anchors and pivot have to be there.
  Owner().EnsureRect().SetAnchors(glm::vec2(0.5f), glm::vec2(0.5f));
  Owner().Rect()->SetPivot(glm::vec2(0.5f));
}

void FrameRenderer::OnParentChanged() {
  // Position and scale are relative to the parent, so a new parent needs them worked out again. An
  // empty rect means that no area has come yet.
  if (normalizedRect != Rect()) SetVirtualRect(normalizedRect);
}

void FrameRenderer::SetVirtualRect(const Rect& rect) {
  // Kept even when there is no canvas yet, so that OnParentChanged can apply it later.
  normalizedRect = rect;
  Canvas* const canvas = Canvas::Above(Owner());
  if (!canvas) return;
  const SceneObject& parent = *Owner().Parent();
  const Rect world = canvas->Root()->Owner().Rect()->WorldRect();
  // The canvas in the space of the parent, in which localPosition is given.
  const Rect whole{parent.ToLocal(glm::vec3(world.min, 0)), parent.ToLocal(glm::vec3(world.max, 0))};
  // The canvas covers only the part of the screen that its camera does.
  const Camera* const camera = canvas->ViewCamera();
  const Rect screen = camera ? camera->viewport : Rect{{0, 0}, {1, 1}};
  // Undoes the step of RenderportObject::UpdateRenderArea: 0.3 of the screen is 0.25 of the canvas
  // again.
  const Rect share{screen.ShareOf(rect.min), screen.ShareOf(rect.max)};
  const glm::vec2 middle = whole.At(share.Center());
  Owner().localPosition = {middle, Owner().localPosition.z};
  // Overscan 25 has enlarged the area 1.25 times, and 1 / 1.25 = 0.8 takes that back.
  const float correction = overscanCorrection ? 1 / (overscan.z * 0.01f + 1) : 1;
  const glm::vec2 scale = whole.Size() * share.Size() / Owner().Rect()->SizeDelta() * correction;
  Owner().localScale = {scale, (scale.x + scale.y) / 2};
}

}  // namespace Foundation
