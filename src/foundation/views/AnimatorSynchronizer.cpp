/*
 * Holds one running copy of an animated object per id under a permanent component, and reads the
 * playback time from that copy. Callers register an id first and then start their own animators at
 * the time they get.
 */
#include "AnimatorSynchronizer.h"

namespace Vorq::Casino::Utils {

static const Registered<AnimatorSynchronizer> registeredAnimatorSynchronizer;

AnimatorSynchronizer& AnimatorSynchronizer::Instance() {
  static Ref<AnimatorSynchronizer> instance;
  // Made at the first call, and anew should the reference have become empty.
  if (!instance) instance = &World::Instance().MakePermanent<AnimatorSynchronizer>();
  return *instance;
}

void AnimatorSynchronizer::RegisterAnimator(const std::string& animatorId, const Ref<SceneObject>& original,
                                            const std::string& animationToPlay) {
  // Claims the id in the same step as it checks it.
  if (!animators.try_emplace(animatorId).second) return;
  SceneObject& copy = original->Copy(Owner());
  // The copy is hidden by its scale and not by switching it off, because it has to keep running.
  copy.localScale = glm::vec3(0);
  copy.SetActive(true);
  const auto animator = copy.Get<Animator>();
  if (!animator) {
    copy.Destroy();
    // Frees the id, so that a later call with a proper object can still claim it.
    animators.erase(animatorId);
    return;
  }
  animators[animatorId] = animator;
  if (!animationToPlay.empty()) animator->Play(animationToPlay);
}

void AnimatorSynchronizer::RemoveAnimator(const std::string& animatorId) {
  const auto animator = animators.extract(animatorId);
  if (animator && animator.mapped()) animator.mapped()->Owner().Destroy();
}

float AnimatorSynchronizer::GetSynchronizedPlaybackTime(const std::string& animatorId) const {
  const auto found = animators.find(animatorId);
  return found != animators.end() && found->second ? found->second->CurrentState().normalizedTime : 0;
}

}  // namespace Vorq::Casino::Utils
