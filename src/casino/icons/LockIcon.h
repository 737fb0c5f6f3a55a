#pragma once

#include "VipIcon.h"
#include "foundation/audio/Sound.h"
#include "foundation/views/ReversableAnimatedComponent.h"

namespace Vorq::Casino {

// The lock over something that the player has not reached yet: a level, or a tier of the VIP programme. It shakes when
// it is touched, and says what opens it.
class LockIcon final : public Component {
 public:
  void Describe(Fields& fields) override;

  enum class LockType { Level, VipLevel };
  void SetLockType(LockType type);
  // The level, or the tier's name.
  void SetLevel(const std::string& level);

  void PlayLockedAnimation();
  // Springs open and is gone.
  void PlayUnlockAnimation();

 protected:
  void OnEnabled() override { audioLocked.Load(); }
  void OnDisabled() override { audioLocked.Unload(); }

 private:
  // What goes with one type of lock.
  struct Kind {
    Ref<SceneObject> view;
    bool showsTooltip = false;
    std::string tooltipText;  // "%DT%" stands for the level
  };

  Kind& CurrentKind() { return lockType == LockType::Level ? level : vipLevel; }
  void Play(const char* animation);
  void UnlockAnimationComplete() { Owner().SetActive(false); }

  Ref<Animator> animator;
  Foundation::Sound audioLocked;
  Ref<Foundation::ReversableAnimatedComponent> tooltip;
  Ref<Label> tooltipField, levelField;
  Ref<VipIcon> vipIcon;
  Kind level, vipLevel;
  LockType lockType = LockType::Level;
};

}  // namespace Vorq::Casino
