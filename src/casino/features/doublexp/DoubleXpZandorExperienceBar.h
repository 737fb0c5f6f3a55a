#pragma once

#include "DoubleXpZandorModel.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/BaseProgressBar.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// Explains what the double experience is, or that it is over.
class DoubleXpZandorTooltip : public Foundation::SelfClosingAnimatedComponent {
 public:
  void Describe(Fields& fields) override;
  void SetState(DoubleXpZandorState state, bool purchaseActivates, bool activeStateEnded);
  void SetUnlockLevel(int unlockLevel);

 private:
  Ref<Foundation::TextFieldWrapper> unlockDefaultLevelText, unlockSaleLevelText;
  Ref<SceneObject> activeStateContainer, endedStateContainer, lockedStateContainer, purchaseActivatesStateContainer;
};

// Takes the place of the usual level bar while experience counts double, and until the player's level allows it. Its
// animator hears "Show", "ActiveShow" and "DisabledShow". When it ends for whoever is below that level, "HideToLocked"
// comes in their place, and they stand still until "LockedToShow".
class DoubleXpZandorExperienceBar : public BaseProgressBar {
 public:
  void Describe(Fields& fields) override;

  using BaseProgressBar::SetProgressBar, BaseProgressBar::SetProgressText;
  void SetProgressBar(float percent, float duration, bool resetMeterOnDecrease) override;
  void SetProgressText(const std::string& text) override;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void Update() override;

 private:
  void ModelDataUpdateHandler();
  void EndedHandler();
  void TooltipShowingHandler(Foundation::IVisualComponent&) { doubleXpZandorModel->SetTooltipState(true); }
  void TooltipHidingHandler(Foundation::IVisualComponent&) { doubleXpZandorModel->SetTooltipState(false); }
  void TooltipHiddenHandler(Foundation::IVisualComponent&);

  Ref<BaseProgressBar> activeExperienceBar, inactiveExperienceBar;
  Ref<CountdownClock> countdownClock;
  Ref<Foundation::TextFieldWrapper> unlockLevelText;
  Ref<DoubleXpZandorTooltip> tooltip;
  Ref<Animator> stateAnimator;
  Ref<SceneObject> stateContainer;
  Ref<DoubleXpZandorModel> doubleXpZandorModel;
  bool hasEnded = false;   // as the tooltip says until it begins again
  bool isLeaving = false;  // until the tooltip has said so
  bool isTriggeredLocked = false;
};

}  // namespace Vorq::Casino
