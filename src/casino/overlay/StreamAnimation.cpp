#include "StreamAnimation.h"

namespace Vorq::Casino {

void StreamAnimation::Describe(Fields& fields) {
  fields("StartPoint, EndPoint, EndPointParticleSystem", startPoint, endPoint, endPointParticleSystem);
}

void StreamAnimation::SetStreamProperties(AnimationOverlayType animationType, const AnimationProperties& properties) {
  type = animationType;
  streamValue = properties.StreamValue;
}

static void Place(const Ref<SceneObject>& point, const Rect& rect) {
  if (!point) return;
  point->SetWorldPosition({rect.Center(), 0});
  point->EnsureRect().SetSize(rect.Size());
}

void StreamAnimation::UpdateStartRect(const Rect& rect, IAnimationOverlayController::EndPoint id) {
  start = rect;
  startIdentifier = id;
  Place(startPoint, rect);
}

void StreamAnimation::UpdateEndRect(const Rect& rect, IAnimationOverlayController::EndPoint id) {
  end = rect;
  endIdentifier = id;
  Place(endPoint, rect);
  if (endPointParticleSystem) endPointParticleSystem->Owner().SetWorldPosition({rect.Center(), 0});
}

void StreamAnimation::EndPointReached() {
  streamValue = 0;
  StreamReachedEndPointEvent(*this);
}

}  // namespace Vorq::Casino
