#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Gives a view other animations on screens of another shape. What plays goes on in the new ones.
class AspectRatioAnimatorAdjuster final : public Component {
 public:
  struct AspectRatioAnimator {
    glm::vec2 aspectRatio{16, 9};  // the widest screen that it is for
    Ref<AnimatorController> animator;
    void Describe(Fields& fields);

    float CalculatedAspectRatio() const { return aspectRatio.x / aspectRatio.y; }
  };

  void Describe(Fields& fields) override { fields(NAMED(animator, aspectRatioAnimators)); }

 protected:
  void OnCreated() override;
  void OnRectChanged() override { Apply(); }

 private:
  void Apply();

  Ref<Animator> animator;
  std::vector<AspectRatioAnimator> aspectRatioAnimators;
};

}  // namespace Foundation
