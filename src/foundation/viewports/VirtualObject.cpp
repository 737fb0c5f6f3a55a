/*
 * Takes the areas sent for its viewport number and moves there, at once or in a routine that
 * blends from the present rect over transitionTime. A new area replaces a glide under way and
 * starts from where that one has got to.
 */
#include "VirtualObject.h"

#include "VirtualViewportManager.h"

namespace Foundation {

void VirtualObject::Describe(Fields& fields) {
  fields(NAMED(viewportNumber, transitionTime, registerToVirtualViewportManager));
}

void VirtualObject::OnEnabled() {
  // Set before registering, because AddRenderer may send an area at once, and the first one is to
  // be taken without a glide.
  snapTransition = true;
  if (registerToVirtualViewportManager) VirtualViewportManager::AddRenderer(this);
}

void VirtualObject::OnDisabled() {
  // A glide cut short jumps to its end, so the object isn't left halfway.
  if (const auto end = std::exchange(resizeEndRect, std::nullopt)) SetVirtualRect(*end);
  if (registerToVirtualViewportManager) VirtualViewportManager::RemoveRenderer(this);
}

void VirtualObject::DisableVirtualViewportManagerRegistration() {
  if (std::exchange(registerToVirtualViewportManager, false)) VirtualViewportManager::RemoveRenderer(this);
}

void VirtualObject::UpdateRenderArea(const Rect& renderRect, const ViewportSetup& setup) {
  if (setup.index != viewportNumber) return;
  StopRoutines();
  resizeEndRect.reset();
  // The exchange stands first, so the flag is used up whatever the time is. A transitionTime of 0
  // ends here, too, and never becomes a divisor in the routine.
  if (std::exchange(snapTransition, false) || transitionTime <= Clock::FrameTime()) {
    SetVirtualRect(renderRect);
  } else {
    StartRoutine(AnimateRectResize(VirtualRect(), renderRect));
  }
}

Routine VirtualObject::AnimateRectResize(Rect start, Rect end) {
  resizeEndRect = end;
  // Time starts at one frame, so the first step already moves: 0.25 s at 0.05 s a frame gives
  // shares 0.2, 0.4 and so on up to 1.
  for (float time = Clock::FrameTime();; time += Clock::FrameTime()) {
    const float share = std::min(time / transitionTime, 1.0f);
    SetVirtualRect({glm::mix(start.min, end.min, share), glm::mix(start.max, end.max, share)});
    if (share >= 1) break;
    co_await NextFrame();
  }
  resizeEndRect.reset();
}

}  // namespace Foundation
