#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino::Utils {

// Keeps many copies of a looping animation in step, such as the borders of the tiles in the lobby: a hidden copy runs
// all the time, and each copy that appears starts where that one is.
//
//   animator->Play("Loop", AnimatorSynchronizer::Instance().GetSynchronizedPlaybackTime("BingoCardSquare_Highlight"));
class AnimatorSynchronizer final : public Component {
 public:
  static AnimatorSynchronizer& Instance();

  // The first one to do so decides what runs under that id.
  void RegisterAnimator(const std::string& animatorId, const Ref<SceneObject>& original,
                        const std::string& animationToPlay);
  void RemoveAnimator(const std::string& animatorId);
  // As a share of the animation; 0 for an unknown id.
  float GetSynchronizedPlaybackTime(const std::string& animatorId) const;

 private:
  std::map<std::string, Ref<Animator>> animators;
};

}  // namespace Vorq::Casino::Utils
