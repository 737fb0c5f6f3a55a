#include "StreamAnimation.h"

namespace Vorq::Casino {

void StreamAnimation::Describe(Fields& fields) { fields("EndPointParticleSystem", endPointParticleSystem); }

void StreamAnimation::SetStreamProperties(AnimationOverlayType animationType, const AnimationProperties& properties) {
  type = animationType;
  streamValue = properties.StreamValue;
}

void StreamAnimation::UpdateStartRect(const Rect& rect, IAnimationOverlayController::EndPoint id) {
  start = rect;
  startPoint = id;
}

void StreamAnimation::UpdateEndRect(const Rect& rect, IAnimationOverlayController::EndPoint id) {
  end = rect;
  endPoint = id;
  if (endPointParticleSystem) endPointParticleSystem->Owner().SetWorldPosition({rect.Center(), 0});
}

void StreamAnimation::EndPointReached() {
  streamValue = 0;
  StreamReachedEndPointEvent(*this);
}

}  // namespace Vorq::Casino
