#pragma once

#include "foundation/audio/Sound.h"
#include "foundation/views/ReversableAnimatedComponent.h"

namespace Vorq::Casino {

// The lock over something that the player has not reached yet. It shakes when it is touched, and says what opens it.
class LockIcon final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetLevel(const std::string& level);
  void PlayLockedAnimation();
  // Springs open and is gone.
  void PlayUnlockAnimation();

 protected:
  void OnEnabled() override { audioLocked.Load(); }
  void OnDisabled() override { audioLocked.Unload(); }

 private:
  void UnlockAnimationComplete() { Owner().SetActive(false); }

  Ref<Animator> animator;
  Ref<Label> levelField, tooltipField;
  Ref<Foundation::ReversableAnimatedComponent> tooltip;
  std::string levelTooltipText;  // "%DT%" stands for the level
  Foundation::Sound audioLocked;
};

}  // namespace Vorq::Casino
