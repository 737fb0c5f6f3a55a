/*
 * Runs the pet's menus on the dash and turns what the player does in them into server requests and
 * checkouts. InitializeController joins the cabinet, the games and the pet model to handlers, and
 * CreateMenus joins the menus. What comes at a bad moment waits in fields until EnableInteraction
 * acts on it: a new unlock, bought goods, an offer of power-ups. The flag powerUpActivatedFromDash
 * ties the steps together: choosing or buying a power-up in the menus sets it, and a spin or a
 * change of power-up state clears it.
 */
#include "PetDashController.h"

#include "casino/features/pets/common/PetCare.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::INetworkManager;
using Integration::CabinetInterface::HasAny;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<PetDash> registeredPetDash;

// These events can come while menus or pet is still null, so the handlers joined here have to
// allow for that.
void PetDashController::InitializeController() {
  ScaleToWidth(1920);  // as the dash
  Container->EnsureRect().SetPivot({0.5f, 0});
  const auto cabinet = ICabinetManager::Instance();
  cabinet->GamePanelManager()->DisplayModeChanged.Add(this, &PetDashController::DisplayModeChangedHandler);
  cabinet->StartSpinEvent.Add(this, &PetDashController::SpinStartedHandler);
  cabinet->SpinButtonIdleAnimationStartedEvent.Add({this, [this] { PlayWhenAwake("AskForSpin"); }});
  cabinet->WinRollupStartedEvent.Add(this, &PetDashController::WinRollupStartedHandler);
  const auto games = IGameLayer::Instance();
  games->FinishedLoading.Add(this, &PetDashController::GameLoadedHandler);
  games->FinishedUnloading.Add(this, &PetDashController::GameUnloadedHandler);
  games->AllPlayElementsFinished.Add(this, &PetDashController::AllPlayElementsFinishedHandler);
  // The pet is glad when the experience arrives, not when it sets out. Streams of other types end
  // here without effect.
  IAnimationOverlayController::Instance()->StreamAnimationEndPointReachedEvent.Add(
      {this, [this](AnimationOverlayType type, auto&&) {
         if (type == AnimationOverlayType::PetExperienceStream) Play("Celebration");
       }});
  ListenToPet();
}

void PetDashController::ListenToPet() {
  const auto pets = Pets();
  // The flag is set for locking as well as unlocking. EnableInteraction goes through
  // GameLoadedHandler to SetActive, which turns back while the pets are locked.
  pets->PetLockedStateChangedEvent.Add({this, [this](bool) { queuedPetFeatureUnlocked = true; }});
  pets->ActivePetChangedEvent.Add({this, [this](const PetData&) { BuildModule(); }});
  pets->UnlockedPetPresentationCompleteEvent.Add(this, &PetDashController::BuildModule);
  pets->ActivePetPowerUpStateChangedEvent.Add(this, &PetDashController::PowerUpStateChangedHandler);
  pets->PetActionCompleteEvent.Add(this, &PetDashController::ActionCompleteHandler);
  pets->PetExperienceEarnedEvent.Add(this, &PetDashController::ExperienceEarnedHandler);
  pets->PetPowerUpContributeEvent.Add(this, &PetDashController::ContributeHandler);
  pets->PetSettingsStateChangedEvent.Add(this, &PetDashController::SettingsChangedHandler);
}

// Coming and going

void PetDashController::GameLoadedHandler(const std::string&) {
  if (ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game) SetActive(true);
}

// Only switching on asks whether the pets are unlocked. Switching off goes through in any case, so
// a panel that is on can be taken away whatever the lock says.
void PetDashController::SetActive(bool active) {
  if (active && !Pets()->Unlocked()) return;
  if (menus) menus->Owner().SetActive(active);
  CasinoComponentController::SetActive(active);
}

void PetDashController::Hide() {
  if (menus) menus->Owner().SetActive(false);
  CasinoComponentController::Hide();
}

void PetDashController::PanelActive() {
  // CreateMenus can fail, so menus is tested again below, and the next activation tries once more.
  if (!menus) CreateMenus();
  // Somebody else may have signed in since the last game.
  BuildModule();
  // For the same pet BuildModule has returned early, so changed clothes are put on here. A pet
  // whose picture is still on its way is dressed by ModuleArrivedHandler instead.
  SynchronizeCosmetics();
  if (menus) {
    menus->Owner().SetActive(true);
    menus->UpdateCurrentPetData(Pets()->CurrentPetData());
    menus->OfferProducts();
  }
  SynchronizePetAnimatorAwakeState();
  PlaceModule(false);
}

// Called only while menus is null, so the handlers below are joined once to the one PetDash.
void PetDashController::CreateMenus() {
  menus = CreateView<PetDash>("casino_pet/Dash_Pet");
  if (!menus) return;
  menus->AllMenusHiddenEvent.Add({this, [this] { MenuShownStateChangedEvent(false); }});
  menus->LaunchPetStorePopupEvent.Add(
      {this, [](CasinoStorePage page) {
         Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::PetStore, page));
       }});
  menus->PetPowerUpSelectedEvent.Add(this, &PetDashController::PowerUpSelectedHandler);
  menus->PlayPetItemAnimationEvent.Add(this, &PetDashController::PlayItemHandler);
  menus->PurchasePetFoodEvent.Add(this, &PetDashController::Buy);
  menus->PurchasePetItemEvent.Add(this, &PetDashController::BuyItemHandler);
  menus->PurchasePetPowerUpEvent.Add(this, &PetDashController::BuyPowerUpHandler);
  menus->TutorialStateChangedEvent.Add(
      {this, [](const PetTutorialStateData& seen) { Pets()->UpdateTutorialStateData(seen, true); }});
}

// Games want parts of the screen for themselves.
void PetDashController::DisplayModeChangedHandler(DisplayMode mode, ChangeBehavior) {
  // Kept before the test for menus, since IsModuleWanted reads it whether there are menus or not.
  currentDisplayMode = mode;
  if (!menus) return;
  // Either of these flags takes away the whole panel. Modes that merely leave less room are left
  // to HasRoom, which takes away the pet alone.
  const bool hidesDash = HasAny(mode, DisplayMode::HideBottomHud) || HasAny(mode, DisplayMode::InvisibleBottomHud);
  if (hidesDash) menus->HideAllMenus(false);
  SetActive(!hidesDash);
}

void PetDashController::DisableInteraction() {
  enabledState = false;
  if (menus) menus->Disable();
}

void PetDashController::EnableInteraction() {
  enabledState = true;
  if (std::exchange(queuedPetFeatureUnlocked, false)) GameLoadedHandler("");
  if (!menus) return;
  menus->Enable();
  // Lifts the hold that Buy has put on the menus, also when a checkout has ended without goods and
  // ProcessPetProductPurchase was not called.
  menus->PreventPurchaseMenusClosingOnClick(false);
  ActOnPurchase();
  const MachineState game = ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameState();
  const auto cabinet = ICabinetManager::Instance();
  // An offer that PowerUpHasEnded has put off keeps its flag through a bonus, a transition or free
  // play, and is tried again at the next call.
  if (!showPowerUpSelectMenuAtNextOpportunity || game.IsInBonus() || cabinet->Transitioning() ||
      cabinet->GetCurrentDashConfiguration().FreePlay) {
    return;
  }
  showPowerUpSelectMenuAtNextOpportunity = false;
  OfferPowerUps();
}

// Its menus

void PetDashController::ProcessShowPetDashMenuEvent(const ShowPetDashMenuEvent& event) {
  SetActive(true);
  // Sending the pet away and fetching it back open no menu, so both return before the event at the
  // end, which tells of the three menus.
  if (event.MenuType == ShowPetDashMenuEvent::HiddenDashPetAnimator) {
    dashModuleShowingState = false;
    return PlaceModule(true);
  }
  if (event.MenuType == ShowPetDashMenuEvent::DashPetAnimator) {
    // In free play the pet is not fetched back, and dashModuleShowingState keeps its value.
    if (ICabinetManager::Instance()->GetCurrentDashConfiguration().FreePlay) return;
    SynchronizePetAnimatorAwakeState();
    dashModuleShowingState = true;
    return PlaceModule(true);
  }
  if (!menus) return;
  if (event.MenuType == ShowPetDashMenuEvent::PurchaseFoodMenu) {
    menus->ShowPurchaseFoodMenu();
  } else if (event.MenuType == ShowPetDashMenuEvent::ToyMenu) {
    menus->ShowToyMenu();
  } else if (event.MenuType == ShowPetDashMenuEvent::TrickMenu) {
    menus->ShowTrickMenu();
  } else {
    return;
  }
  MenuShownStateChangedEvent(true);
}

bool PetDashController::CloseMenu() {
  if (!menus || !menus->AnyMenuOpen()) return false;
  menus->HideAllMenus(true);
  return true;
}

// Uses menus without a test, so callers must have made sure of it, as EnableInteraction and
// PowerUpHasEnded do.
void PetDashController::OfferPowerUps() {
  menus->UpdateCurrentPetData(Pets()->CurrentPetData());
  menus->ShowPowerUpMenu();
  Play("AskForPowerUp");
  MenuShownStateChangedEvent(true);
}

// The flag is set before the request goes out, because PowerUpStateChangedHandler reads it when
// the power-up has begun. While the pet still has a power-up, even a paused one, no request is
// sent.
void PetDashController::PowerUpSelectedHandler(const PetPowerUpData& powerUp) {
  powerUpActivatedFromDash = true;
  const PetData current = Pets()->CurrentPetData();
  if (current.CurrentPowerUp) return;
  INetworkManager::Send(Integration::PetPowerUpActivateRequest(current.Id, powerUp.PowerUpType));
}

// The pet shows it when the server has agreed.
void PetDashController::PlayItemHandler(const PetItemData& item) {
  // What is not a toy is asked for as a trick. The answer comes to ActionCompleteHandler, which
  // plays the animation named by the item's id.
  AskOfPet(Pets()->CurrentPetData(),
           item.ItemType == PetItemType::Toy ? PetActionType::UseToy : PetActionType::PerformTrick, item.Id);
}

// Purchases

void PetDashController::Buy(const ProductData& product) {
  // Buy is reached only through events of the menus, so menus needs no test here.
  IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(UIAnimationPoint::DiamondPurchaseButton,
                                                                    menus->BuyButtonBounds);
  menus->PreventPurchaseMenusClosingOnClick(true);
  Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product));
}

void PetDashController::BuyItemHandler(const std::string& petId, const PetItemData& item) {
  // Without a product for the item nothing is bought, and the menus are not held open.
  if (const auto product = Pets()->GetPetItemPurchaseProductData(petId, item)) Buy(*product);
}

void PetDashController::BuyPowerUpHandler(const ProductData& product, const PetPowerUpData& powerUp) {
  // Remembered through the checkout, so that ActOnPurchase begins the power-up when the goods are
  // there.
  powerUpActivatedFromDash = true;
  Buy(Pets()->GetPowerUpPurchaseProductData(product, powerUp.PowerUpType));
}

void PetDashController::ProcessPetProductPurchase(const TriggerAwardSequencePresentationEvent& purchase) {
  if (!menus) return;
  // Added at the end, so that two purchases before the next EnableInteraction are both kept, in
  // their order.
  queuedPurchase.insert(queuedPurchase.end(), purchase.Deliverables.begin(), purchase.Deliverables.end());
  menus->UpdateCurrentPetData(Pets()->CurrentPetData());
  menus->PreventPurchaseMenusClosingOnClick(false);
  menus->HidePurchaseMenus();
  menus->HidePowerUpMenus();
}

// A power-up that was bought here begins at once.
void PetDashController::ActOnPurchase() {
  using enum ProductDeliverableType;
  // The queue is emptied before the loop, so the same goods are not acted on twice.
  for (const ProductDeliverableData& goods : std::exchange(queuedPurchase, {})) {
    // The order of the goods counts. Diamonds ahead of a power-up clear the flag, and the power-up
    // is not begun; with the power-up first, its request is sent before the diamonds clear the
    // flag.
    if (goods.Type == Diamonds) powerUpActivatedFromDash = false;
    if (goods.Type != PetPowerUp) {
      if (const std::string greeting = GreetingFor(goods); !greeting.empty()) Play(greeting);
      continue;
    }
    menus->HidePurchaseMenus();
    menus->HidePowerUpMenus();
    const PetData current = Pets()->CurrentPetData();
    if (current.CurrentPowerUp || !powerUpActivatedFromDash) continue;
    INetworkManager::Send(
        Integration::PetPowerUpActivateRequest(current.Id, PetPowerUpTypes::ConvertTypeStringToEnum(goods.Id)));
  }
}

// Power-ups

void PetDashController::PowerUpStateChangedHandler(const PetPowerUpData&) {
  const PetData current = Pets()->CurrentPetData();
  // When the active pet has changed too, BuildModule drops the old one, and pet can be null from
  // here on until the new picture has arrived.
  if (pet && pet->PetId() != current.Id) BuildModule();
  if (!current.CurrentPowerUp) {
    PowerUpHasEnded();
  } else if (menus) {
    menus->HidePowerUpMenus();
    // The added time flies from the tile that was last chosen in these menus, so a power-up begun
    // elsewhere gets no stream.
    if (powerUpActivatedFromDash) {
      IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
          AnimationOverlayType::PetPowerUpAddTime, {.EmissionDuration = 1,
                                                    .EndPointId = UIAnimationPoint::PetPowerUpTimeAddedPanelTarget,
                                                    .StartBounds = menus->LastSelectedPowerUpBounds});
    }
  }
  // Cleared only after the stream has been decided on, so that the next change of state starts
  // without it.
  powerUpActivatedFromDash = false;
  if (menus) menus->UpdateCurrentPetData(current);
  PlaceModule(true);
  SynchronizePetAnimatorAwakeState();
}

// The player is asked at once, or when he has time, whether there shall be another one.
void PetDashController::PowerUpHasEnded() {
  const auto cabinet = ICabinetManager::Instance();
  const auto game = ICasinoModel::Instance()->ApplicationStateModel()->CurrentGameState();
  const auto dash = cabinet->GetCurrentDashConfiguration();
  PlayWhenAwake("AskForPowerUp");
  // Both scenes must be the base game. With the base game now and another scene next, automatic
  // play is not stopped.
  const bool isInBaseGame = game.CurrentScene == GameScene::BaseGame && game.NextScene == GameScene::BaseGame;
  if (isInBaseGame && dash.AutoPlayEnabled) cabinet->StopAutoPlay();
  if (enabledState && !dash.FreePlay && menus) {
    OfferPowerUps();
  } else {
    showPowerUpSelectMenuAtNextOpportunity = true;
  }
}

}  // namespace Vorq::Casino
