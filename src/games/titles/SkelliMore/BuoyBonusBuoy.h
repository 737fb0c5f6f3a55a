#pragma once

#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::SkelliMore {

using namespace Shared;

enum class BuoyAnimationClipType { Idle, Dim, PullDown, Silhouette };

// A buoy with something on its rope. It floats, or is pulled under by its catch, and says what that is worth.
class BuoyBonusBuoy final : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  int PickIndex() const { return pickButton ? pickButton->PickIndex() : -1; }
  bool Picked() const { return pickButton && pickButton->Picked(); }

  void EnableOutline(bool enable);
  // The value to which the meter rolls in its step.
  void UpdateValue(std::int64_t value);
  // At once. Of a buoy that the player has left alone, it is what he has missed.
  void SetTotalValue(std::int64_t totalValue);
  void DisplayValue();
  // Returns how many seconds that takes. Only a buoy that goes under can be shown as it is in the end.
  float PlayAnimation(BuoyAnimationClipType clipType, bool snap);
  void Cleanup() override;

  Ref<IPickButton> pickButton;
  Ref<ClipPlayer> animation;
  Ref<SceneObject> outline, pulldownOutline;  // above the water, and below
  Ref<RollupMeterBase> displayValue;
  Ref<Label> dimDisplayValue;
  Ref<Clip> idleClip, dimClip, pullDownClip, silhouetteClip;
  Ref<SceneObject> mask;  // behind the value
  DelayObject RollupDelay;

 protected:
  void OnCreated() override;

 private:
  void Play(const Ref<Clip>& clip);
};

}  // namespace Games::SkelliMore
