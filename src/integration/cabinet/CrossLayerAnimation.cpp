#include "CrossLayerAnimation.h"

namespace Integration::CabinetInterface {

static const Registered<CrossLayerAnimationTransform> registeredCrossLayerAnimationTransform;

static std::map<CrossLayerAnimationId, Ref<CrossLayerAnimationTransform>> targets;

Ref<RectTransform> CrossLayerAnimationTransform::Find(CrossLayerAnimationId id) {
  const auto target = targets.find(id);
  return target != targets.end() && target->second ? Ref<RectTransform>(target->second->Owner().Rect())
                                                   : Ref<RectTransform>();
}

void CrossLayerAnimationTransform::OnCreated() {
  if (targets[transformId]) TransformUnregistered(transformId);
  targets[transformId] = this;
  TransformRegistered(transformId, &Owner().EnsureRect());
}

void CrossLayerAnimationTransform::OnDestroyed() {
  if (targets[transformId] != Ref<CrossLayerAnimationTransform>(this)) return;  // another one has taken its place
  targets.erase(transformId);
  TransformUnregistered(transformId);
}

}  // namespace Integration::CabinetInterface
