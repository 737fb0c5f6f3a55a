#pragma once

#include "PetPrompts.h"
#include "casino/buttons/Tooltips.h"
#include "casino/features/pets/animator/PetStand.h"
#include "casino/features/pets/common/PetButtons.h"
#include "casino/features/pets/common/PetMeters.h"
#include "casino/icons/ProgressiveIcon.h"
#include "casino/model/features/IPetModel.h"
#include "casino/views/AnimationEvents.h"
#include "casino/widgets/CasinoWidgetPanel.h"
#include "casino/widgets/ModelWidget.h"
#include "foundation/buttons/GestureComponent.h"
#include "integration/casino/CasinoStorePages.h"

namespace Vorq::Casino {

// The pet beside the game, with what it has left of food and love and the time with its power-up. A tap on it does what
// it needs most. Unfolded, the panel has all that there is to do with the pet; a tap beside it folds it up.
//
// Each of its concerns has a file of its own beside this one. What the player wishes the panel only says;
// PetPanelKeeper does it.
class PetWidgetPanel final : public ModelWidget<CasinoWidgetPanel, IPetModel> {
 public:
  void Describe(Fields& fields) override;

  // PetWidgetPanel.cpp: unfolded or not, and where the meters stand

  bool ExpandedState() const override { return expandedState; }
  bool FocusedState() const override;
  bool IsEnabled() const { return enabledState; }
  void Enable() override;
  void Disable() override;
  using CasinoWidgetPanel::Show;
  void Show(bool autoHide) override;
  void Hide() override;
  void ExpandPanel();
  void CollapsePanel();
  // While one of the pet's menus is open on the dash.
  void PreventPanelCollapseOnClick(bool prevent) { preventCollapse = prevent; }

  Rect AnimationTargetBounds() const;  // of the pet, in the world
  std::map<UIAnimationPoint, Rect> AnimationPoints() const override;
  Ref<SceneObject> ShowProgressiveWidget(Integration::ProgressivePanelType progressiveType,
                                         const std::string& casinoTriggeredProgressiveId) override;
  void HideProgressiveWidget() override;

  // PetWidgetPanelData.cpp: the pet, and what is done with it

  void MuteAudio(bool mute) override;
  void PlayPetAnimation(const std::string& animationId);
  void PlayPowerUpContributeAnimation(PetPowerUpType type, std::int64_t amount, bool hasWinAnimationQueued);
  // Shows the same toy as the pet elsewhere.
  void SynchronizePetAnimator();
  // The pet welcomes what was bought for it when the player is back.
  void QueuePurchasePresentation(const std::vector<ProductDeliverableData>& deliverables);

  Event<> InteractionEnabledEvent;
  Event<> LaunchPetPopupEvent;
  Event<std::optional<CasinoStorePage>> LaunchPetStorePopupEvent;
  Event<> LaunchPetProgressPopupEvent;
  Event<> PanelCollapsedEvent;
  Event<PetActionType, const std::string& /*toy or trick*/> PetActionTriggeredEvent;
  Event<> ToysButtonClickedEvent;
  Event<> TricksButtonClickedEvent;

 protected:
  void ListenTo(IPetModel& pets) override;
  void ModelUpdateHandler() override { UpdateCurrentPetData(); }
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;
  void ComponentShown() override;
  void OnPointerClick(const PointerEvent& event) override;
  void HideButtonClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  // PetWidgetPanel.cpp
  using Button = Ref<Foundation::AnalyticButton>;
  void Connect(const Button& button, void (PetWidgetPanel::*clicked)());
  void Fold(bool expand);
  void UpdateMeterLayout();
  void AnimationEventHandler(const std::string&) { UpdateMeterLayout(); }
  static void Put(const Component* view, const Ref<SceneObject>& container, bool first);
  // Where it is seen also while the panel is folded.
  void PutForward(const Component* meter);

  // PetWidgetPanelData.cpp
  PetData Pet() const { return model ? model->CurrentPetData() : PetData(); }
  Ref<PetAnimator> Animator() const;
  void UpdateCurrentPetData();
  void UpdatePet(const PetData& pet);
  void PetArrivedHandler(PetAnimator& pet);
  void ActivePetChangedHandler(const PetData&) { Refresh(); }
  void PowerUpStateChangedHandler(const PetPowerUpData&);
  void PetActionCompleteHandler(PetActionType action, const std::string& itemId);
  void PresentPurchase();
  void Feed() { Care(PetActionType::Feed); }
  void Love() { Care(PetActionType::Love); }
  void Care(PetActionType action);
  void Whistle() { PetActionTriggeredEvent(PetActionType::Whistle, ""); }
  void GestureHandler(Foundation::GestureType gesture);
  void ToyIconClickHandler(const std::string& toyId);
  void OpenPopup() { LaunchPetPopupEvent(); }
  void OpenStore() { LaunchPetStorePopupEvent({}); }
  void OpenCosmetics() { LaunchPetStorePopupEvent(CasinoStorePage::PetCosmetics); }
  void OpenProgress() { LaunchPetProgressPopupEvent(); }
  void OpenToys() { ToysButtonClickedEvent(); }
  void OpenTricks() { TricksButtonClickedEvent(); }

  // PetWidgetPanelTooltips.cpp: what the pet reminds of and teaches, each once
  struct Hint {
    Ref<Foundation::AnimatedComponent> tooltip;
    Ref<UserPromptTooltip> prompt;  // the same, with a box to tick
    bool PetTutorialStateData::*accepted;
    std::vector<bool PetTutorialStateData::*> shown;
  };
  Hint HintFor(PetPrompt prompt) const;
  std::vector<Ref<Foundation::AnimatedComponent>> TutorialTooltips() const;
  void CheckForAndShowTooltips();
  void Present(PetPrompt prompt);
  void ShowHint(PetPrompt prompt);
  void HintHidingHandler(Foundation::IVisualComponent& tooltip);
  void ShowPurchaseTooltip();
  void OpenStoreFromTooltip(Foundation::IAnalyticButton&);
  void ForceUpdateTutorialStateAfterPresentationCutShort();
  void HideTutorialTooltips();
  template <class Change>
  void ChangeTutorialState(Change change, bool writeToServer = false) {
    PetTutorialStateData state = model->TutorialState();
    change(state);
    model->UpdateTutorialStateData(state, writeToServer);
  }

  Ref<SceneObject> menuButtonsContainer, menuResourceMetersContainer, marqueeContainer, petAnimatorContainer,
      petBackgroundContainer;
  Button showPopupButton, cosmeticsButton, petStoreButton, toysButton, tricksButton, expandButton, collapseButton;
  Ref<PetWhistleButton> whistleButton;
  Ref<Foundation::GestureComponent> gestureComponent;
  Ref<PetResourceMeter> foodMeter, loveMeter;
  Ref<PetPowerUpResourceMeter> powerUpMeter;
  Ref<Engine::Animator> expandAnimator;
  Ref<AnimationEventDispatcher> expandEventDispatcher;
  Ref<Foundation::AnimatedComponent> loveMeterTooltip, foodMeterTooltip, powerUpMeterTooltip, whistleTooltip,
      superWhistleTooltip, purchaseTooltip, purchaseToyTooltip, purchaseTrickTooltip;
  Ref<UserPromptTooltip> loveMeterTutorialTooltip, foodMeterTutorialTooltip, powerUpMeterTutorialTooltip;
  std::vector<Button> purchaseTooltipOpenStoreButtons;
  Ref<Foundation::AnimatedComponent> progressiveWidgetAnimator;
  Ref<ProgressiveIcon> progressiveIcon;

  bool expandedState = false;
  bool preventCollapse = false;
  bool preventCollapseThisFrame = false;  // this touch was meant for the panel
  std::string newItemId;                  // a toy or trick that was bought just now
  std::vector<ProductDeliverableData> queuedPurchase;
  PetPrompt shownPrompt = PetPrompt::WakePet;
};

}  // namespace Vorq::Casino
