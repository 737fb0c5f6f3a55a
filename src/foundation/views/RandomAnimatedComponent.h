#pragma once

#include "AnimatedComponent.h"

namespace Foundation {

// Shows one of several views, drawn anew each time: the comments on a bingo card. Who listens to it hears of the view
// that was drawn.
class RandomAnimatedComponent : public AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  int CurrentAnimationIndex() const { return currentAnimationIndex; }  // -1 before the first show
  bool IsLoop() const { return loop; }

 protected:
  void OnCreated() override;
  void PlayAnimation(Animation animation) override;
  void ComponentShowing() override;
  void ComponentShown() override;
  void ComponentHiding() override;
  void ComponentHidden() override;

  std::vector<Ref<AnimatedComponent>> animations;

 private:
  void ShowingHandler(IVisualComponent& child) { ComponentShowingEvent(child); }
  void ShownHandler(IVisualComponent& child) { ComponentShownEvent(child); }
  void HidingHandler(IVisualComponent& child) { ComponentHidingEvent(child); }
  void HiddenHandler(IVisualComponent& child) { ComponentHiddenEvent(child); }

  bool loop = false;
  int currentAnimationIndex = -1;
};

}  // namespace Foundation
