#pragma once

#include "PetPopupTutorialOverlay.h"
#include "casino/buttons/Checkbox.h"
#include "casino/features/pets/common/PetMenuBoard.h"
#include "casino/popups/PopupComponent.h"

namespace Vorq::Casino {

// The home of the pets. The player looks at them one after another, and around the one in front is all that he can do
// with it. Whatever he wants the controller takes to the server; the popup shows what comes of it.
class PetPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  // PetPopup.cpp: the pets

  void Init(const std::vector<PetData>& pets);
  // Brings a pet to the front; a new one comes out of its basket.
  void ShowPetCarouselItem(const PetData& pet, bool playUnlockAnimation);
  bool IsInFront(const PetData& pet) const { return currentItem && currentItem->PetData().Id == pet.Id; }
  const PetData& ShownPet() const { return currentItem->PetData(); }  // once there is one
  void UpdatePetData(const std::vector<PetData>& pets);
  void UpdateWhistleCountdown(std::optional<std::int64_t> whistleActiveTime);
  void UpdateSettings(const PetSettingsData& settings);
  // While another popup covers the pet.
  void MutePetAudio(bool mute);
  void PerformPetAnimation(const std::string& animationId);
  void PlayIdleAnimation();
  void PlayPowerUpActivatedAnimation(PetPowerUpType powerUpType, bool active);
  void PlayHeartParticleBurst();
  void AddUnlockedItemToAnimatorShuffle(const std::string& itemId);  // "Maple|ToyBall", or without the pet

  using PopupComponent::Show;
  void Show(bool autoHide) override;
  void Hide() override;
  void HandleBackKey() override;

  void SetDiamondBalance(std::int64_t balance, float duration) override;  // with a sound
  void ShowDiamondMeter();
  void HideDiamondMeter();

  // PetPopupActions.cpp: what the player does. What is bought and chosen in the menus they tell themselves.

  PetMenuBoard& Menus() const { return *menus; }
  // A tap on food or love counts once, until the pet has had it. Its answer may have been damaged on its way.
  void EnableMeters(bool enable) { metersRestUntil = enable ? 0 : Clock::RealNow() + 10; }

  Event<const std::string& /*pet*/> ActivatePetEvent;
  Event<const std::string& /*pet*/, std::optional<CasinoStorePage>> LaunchPetStorePopupEvent;
  Event<const std::string& /*pet*/> LaunchPetProgressPopupEvent;
  Event<const std::string& /*perk*/, bool /*on*/> PerkAppliedEvent;
  Event<const std::string& /*pet*/, PetActionType, const std::string& /*item*/> PetActionTriggeredEvent;
  Event<const std::string& /*pet*/> PetGestureTappedEvent;
  Event<const PetSettingsData&> SettingsStateChangedEvent;

  // PetPopupPrompts.cpp: what the player is told, one thing at a time

  // Looks whether there is something to tell.
  void CheckTutorialStateAndShowPresentation();
  void PreventSecondaryTutorialTooltipsFromRendering(bool prevent);
  void ExternalTutorialStepComplete();
  // Which pet the player has with him, and where he can change that.
  void ShowCompanionTooltip() { activePetModule->ShowPetSwitchedTooltip(); }

  Event<const PetTutorialStateData&, bool /*write to the server*/> TutorialStateChangedEvent;
  Event<const std::string& /*perk*/> PurchasePerkMenuShownEvent;
  Event<> UnlockPresentationCompleteEvent;

 protected:
  void OnCreated() override;
  void ComponentShown() override;

 private:
  using Item = Ref<PetPopupCarouselItem>;

  // PetPopup.cpp
  void CreateSwitchPetButtons();
  Item FindOrCreateItem(const PetData& pet);
  void WaitFor(const PetData& pet, bool playUnlockAnimation);
  void AssetBundleLoadedHandler(const std::string& bundleId, bool success);
  void ChangeItems(const Item& item, bool forward, bool playUnlockAnimation);
  void UnlockAnimationCompleteHandler();
  void UpdatePetData(const PetData& pet);
  void UpdatePetCarouselArrows();
  void ShowMenuBars(bool sides);
  void HideMenuBars();
  Ref<PetAnimator> ShownAnimator() const { return currentItem ? currentItem->Pet() : nullptr; }
  float Volume() const { return currentSettings.MutePetAudio || petAudioMuted ? 0.0f : 1.0f; }
  void FadePet(float duration);

  // PetPopupActions.cpp
  void ListenToControls();
  void GestureHandler(Foundation::GestureType gesture);
  void StepThroughPets(int by);
  void SwitchPetHandler(Foundation::IAnalyticButton& button);
  void FoodMeterHandler();
  void LoveMeterHandler();
  void Trigger(PetActionType action, const std::string& itemId = {});
  void PlayItemHandler(const PetItemData& item);
  void PlayToyHandler(const std::string& toyId);
  void SettingsHandler(bool);
  void MenusChangedHandler();
  void PurchaseMenuHiddenHandler(const PetItemData& item);

  // PetPopupPrompts.cpp
  void ListenToTour();
  static PetTutorialStateData Seen();
  void Note(bool PetTutorialStateData::*flag, bool writeToServer);
  bool IsTourOver() const;
  bool MayPrompt() const;
  bool ShowHint();
  bool ShowNeeds();
  void PromptForPerks();

  Ref<Foundation::AnimatedComponent> diamondMeterAnimator;
  Ref<SceneObject> carouselContainer;
  Ref<SceneObject> placeholder;  // stands there until the first pet comes
  Ref<PetMenuBoard> menus;
  Ref<Foundation::ReversableAnimatedComponent> leftMenuAnimator, rightMenuAnimator, topMenuAnimator;
  Ref<PopupComponent> infoOverlay;
  Ref<Foundation::AnimatedComponent> switchPetMenu;
  Ref<SceneObject> switchPetMenuContainer;
  Ref<PetPopupTutorialOverlay> tutorialOverlay;
  Ref<PetPopupActivePetModule> activePetModule;
  Ref<Foundation::AnalyticButton> carouselLeftButton, carouselRightButton, infoButton, settingsButton, cosmeticsButton,
      petStoreButton, toysButton, tricksButton;
  Ref<Foundation::GestureComponent> gestureComponent;
  Ref<PetWhistleButton> whistleButton;
  Ref<PetResourceMeter> foodMeter, loveMeter;
  Ref<PetPowerUpResourceMeter> powerUpMeter;
  Ref<Foundation::AnimatedComponent> settingsMenu;
  Ref<Checkbox> settingsMenuMuteCheckbox, settingsMenuPetDashCheckbox, settingsMenuSnoozeModeCheckbox;

  std::vector<PetData> petList;
  std::map<std::string, Item> petCarouselItemLookup;  // by the names of their views
  Item currentItem;                                   // in front
  int currentCarouselIndex = 0;
  std::optional<PetData> queuedPetData;  // waits for its pictures
  bool queuedUnlockAnimation = false;
  std::vector<Ref<SwitchPetMenuButton>> switchPetMenuButtons;
  PetSettingsData currentSettings;
  bool petAudioMuted = false;
  double metersRestUntil = 0;
  bool preventTutorialTooltipsFromRendering = false;
  bool queuedPetSwitchedTooltip = false;
};

}  // namespace Vorq::Casino
