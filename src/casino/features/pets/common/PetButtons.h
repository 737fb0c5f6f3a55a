#pragma once

#include "casino/icons/LockIcon.h"
#include "casino/model/features/IPetModel.h"
#include "casino/texts/CountdownClock.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// Wakes a pet that has fallen asleep. It rests after that, and a super whistle can be bought meanwhile.
class PetWhistleButton final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  void UpdateActiveState(bool currentlyShownPetAwake);
  // Until when it rests, by the server's clock.
  void UpdateCountdown(std::optional<std::int64_t> whistleActiveTime);
  void ShowWakeUpTooltip();

 protected:
  void OnEnabled() override;
  void OnInputClick() override;

 private:
  void UpdateButtonState();
  void TimeExpiredHandler();

  Ref<SceneObject> readyState, disabledState, activeStateParticleSystem;
  Ref<CountdownClock> countdownClock;
  Ref<Animator> superWhistleAnimator;
  Ref<Foundation::SelfClosingAnimatedComponent> tooltip, superWhistleTooltip, wakePetUpTooltip;
  bool currentPetAwake = true;
  bool countdownActive = false;
};

// Leads from one pet of the player to the next. Whoever has only one does not see it.
class PetSelectMenu final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(iconContainer, leftArrow, rightArrow)); }

  void UpdatePetData(const std::vector<PetData>& petDataList, const std::string& currentPetId);
  // It may be told before it is first seen.
  void Enable();
  void Disable();

  Event<const std::string& /*pet*/> PetSelectedEvent;

 protected:
  void OnCreated() override;

 private:
  void LeftArrowClickHandler(Foundation::IAnalyticButton&) { Step(-1); }
  void RightArrowClickHandler(Foundation::IAnalyticButton&) { Step(1); }
  void Step(int by);

  Ref<SceneObject> iconContainer;
  Ref<Foundation::AnalyticButton> leftArrow, rightArrow;
  std::vector<std::string> availablePets;
  std::string currentPet;
};

// Stands for one pet among all that there are, also for those that the player will meet later.
class SwitchPetMenuButton final : public Foundation::AnalyticButton {
 public:
  void Describe(Fields& fields) override;
  void SetData(const Casino::PetData& petData);
  bool SaysItsLevel() const { return bool(lockedTooltip); }  // when the player taps a pet that he will meet later

  Casino::PetData PetData;

 protected:
  void OnInputClick() override;

 private:
  Ref<SceneObject> activeState, avatarLocked, avatarUnlocked;
  Ref<LockIcon> lockIcon;
  Ref<Foundation::AnimatedComponent> lockedTooltip;
  Ref<PlaceholderText> lockedTooltipText;
};

}  // namespace Vorq::Casino
