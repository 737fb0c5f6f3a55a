#pragma once

#include "PetDash.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/features/pets/animator/PetAnimator.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/ICasinoModel.h"
#include "casino/panels/CasinoCabinetPanelController.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

// The player's pet on the dash of the game that he plays. It watches the reels, is glad with him, and sends what it
// adds to his rewards on their way. In front of the dash its menus open. All that is true of it the model knows.
class PetDashController final : public CasinoComponentController, public Single<PetDashController> {
 public:
  // PetDashController.cpp: its menus, and what the player wants of it

  void SetActive(bool active) override;
  void Hide() override;
  void DisableInteraction() override;
  void EnableInteraction() override;
  // Something for it was bought or given, and is acted on when the player may play again.
  void ProcessPetProductPurchase(const TriggerAwardSequencePresentationEvent& purchase);
  void ProcessShowPetDashMenuEvent(const ShowPetDashMenuEvent& event);
  // False when none is open.
  bool CloseMenu();

  Event<bool> MenuShownStateChangedEvent;

  // PetDashModule.cpp: the pet

  void MuteAudio(bool mute);
  void SynchronizePetAnimatorAwakeState();
  // What the last spin has brought because of the pet, or for it, flies to its place.
  void StartQueuedPetAwardAnimations();

 protected:
  const char* PanelId() const override { return "UI_Front"; }
  void InitializeController() override;
  void PanelActive() override;

 private:
  using DisplayMode = Integration::CabinetInterface::GamePanelDisplayMode;
  using ChangeBehavior = Integration::CabinetInterface::DisplayModeChangeBehavior;

  static Ref<IPetModel> Pets() { return ICasinoModel::Instance()->PetModel(); }

  // PetDashController.cpp
  void CreateMenus();
  void ListenToPet();
  void GameLoadedHandler(const std::string&);
  void GameUnloadedHandler(const std::string&) { SetActive(false); }
  void DisplayModeChangedHandler(DisplayMode mode, ChangeBehavior behavior);
  void ActOnPurchase();
  void OfferPowerUps();
  void PowerUpSelectedHandler(const PetPowerUpData& powerUp);
  void PlayItemHandler(const PetItemData& item);
  void BuyItemHandler(const std::string& petId, const PetItemData& item);
  void BuyPowerUpHandler(const ProductData& product, const PetPowerUpData& powerUp);
  void Buy(const ProductData& product);
  void PowerUpStateChangedHandler(const PetPowerUpData&);
  void PowerUpHasEnded();

  // PetDashModule.cpp
  void BuildModule();
  void ModuleArrivedHandler(SceneObject& module);
  bool IsModuleWanted() const;
  void PlaceModule(bool animate);
  void UpdateGlow();
  void SynchronizeCosmetics();
  void Play(const std::string& animation);
  void PlayWhenAwake(const std::string& animation);
  Rect PetBounds() const;  // in the world
  void ModuleClickHandler(Foundation::IAnalyticButton&);
  void SpinStartedHandler();
  void AllPlayElementsFinishedHandler();
  void WinRollupStartedHandler(float);
  void ActionCompleteHandler(PetActionType action, const std::string& itemId);
  void ContributeHandler(PetPowerUpType type, std::int64_t amount);
  void ExperienceEarnedHandler(const std::string& petId, std::int64_t experience);
  void SettingsChangedHandler();

  Ref<PetDash> menus;
  Ref<SceneObject> modulePlace;
  Ref<SceneObject> module;
  Ref<PetAnimator> pet;

  DisplayMode currentDisplayMode = DisplayMode::Default;
  bool enabledState = true;
  bool queuedPetFeatureUnlocked = false;
  bool dashModuleShowingState = true;  // the player has not sent it away
  bool powerUpActivatedFromDash = false;
  bool showPowerUpSelectMenuAtNextOpportunity = false;
  bool winCelebrationAnimationQueued = false;
  std::int64_t queuedPetExperience = 0;
  std::string queuedPetExperienceId;
  std::optional<PetPowerUpType> queuedPetPowerUpContribute;
  std::int64_t queuedPetPowerUpContributeValue = 0;
  std::vector<ProductDeliverableData> queuedPurchase;
};

}  // namespace Vorq::Casino
