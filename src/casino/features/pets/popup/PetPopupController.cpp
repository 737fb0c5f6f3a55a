/*
 * Connects the pet popup with the pet model, the server and the popups that open over it. Init
 * fills the popup from the model, subscribes to both sides and then shows the first pet. Wishes of
 * the player arrive as popup events and go out as requests, purchases or queued popups. Model
 * events bring the results back, and Refresh hands the popup the pet list again. When the popups
 * over it have closed, ChildEventPopupQueueExhausted presents what was bought and lifts the hold
 * on tutorial tooltips that their launch put in place.
 */
#include "PetPopupController.h"

#include "base/commands/offers/Store.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/features/pets/common/PetCare.h"
#include "casino/features/pets/panel/PetWidgetPanel.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "casino/widgets/IWidgetControllers.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetActionUsePerkRequest.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;
using enum PopupLayerComponentType;

// Pet is the popup type, brought in by the using enum above; this object ties the controller to it
// at program start.
static const PopupControllerFor<PetPopupController> home(Pet);

static constexpr char superWhistle[] = "TriggerPetPurchaseSuperWhistlePopup";

// Fetched afresh on each call and never kept, which is what lets OnDestroyed notice that the model
// has already gone.
static Ref<ICasinoModel> Casino() { return ICasinoModel::Instance(); }
static Ref<IPetModel> Pets() { return Casino()->PetModel(); }

std::vector<std::string> PetPopupController::EventsProcessedAsChildPopups() const {
  return {"TriggerCasinoStorePopup",
          "TriggerPetProgressPopup",
          superWhistle,
          ServerCommands::TriggerAwardSequencePresentationEvent,
          ServerCommands::TriggerDiamondCrashout,
          ServerCommands::TriggerPetUnlockedPopup};
}

void PetPopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup,
                              Counted<IEventData> eventData) {
  PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
  popup = popupComponent.As<PetPopup>();
  // Nothing is subscribed in this case, so the handlers below may use popup unchecked. The
  // overrides called by the base class do not have that assurance and check it themselves.
  if (!popup) return LogIncompatibleComponentError();
  const auto wish = eventData.As<TriggerPetPopupEvent>();
  // The pet named in the event comes first. Without such an event, or when the model returns a pet
  // with an empty id, the current pet is shown instead.
  PetData first = wish ? Pets()->GetPetDataById(wish->PetId) : PetData();
  if (first.Id.empty()) first = Pets()->CurrentPetData();
  popup->Init(Pets()->PetDataList());
  popup->Menus().OfferProducts();
  popup->UpdateWhistleCountdown(Pets()->WhistleAvailableTime());
  popup->UpdateSettings(Pets()->Settings());
  ListenToPopup();
  ListenToPets();
  // Comes last, so the row is filled and the listeners are in place for anything that showing the
  // pet raises.
  popup->ShowPetCarouselItem(first, wish && wish->PlayUnlockAnimation);
}

// The pet beside the game goes on with the toy that it had at home.
static const auto bringToyAlong = [](Foundation::IVisualComponent&) {
  const auto side = ICasinoWidgetController::Instance();
  // The side panel may be absent or belong to another widget; the cast then gives null and nothing
  // is synchronized.
  const auto panel = side ? side->CurrentPanel().As<PetWidgetPanel>() : nullptr;
  if (panel) panel->SynchronizePetAnimator();
};

void PetPopupController::ListenToPopup() {
  popup->ComponentHidingEvent.Add({this, bringToyAlong});
  popup->ActivatePetEvent.Add(
      {this, [](const std::string& petId) { INetworkManager::Send(Integration::PetActionActivateRequest(petId)); }});
  popup->LaunchPetProgressPopupEvent.Add(this, &PetPopupController::LaunchPetProgressPopupHandler);
  popup->LaunchPetStorePopupEvent.Add(this, &PetPopupController::LaunchPetStorePopupHandler);
  popup->PerkAppliedEvent.Add({this, [this](const std::string& perk, bool on) {
                                 // The pet is looked up when the perk is clicked, so the request
                                 // goes to the one shown then.
                                 INetworkManager::Send(
                                     Integration::PetActionUsePerkRequest(popup->ShownPet().Id, perk, on));
                               }});
  popup->PetActionTriggeredEvent.Add(this, &PetPopupController::PetActionTriggeredHandler);
  popup->PetGestureTappedEvent.Add(this, &PetPopupController::PetGestureTappedHandler);
  popup->PurchasePerkMenuShownEvent.Add(
      {this, [](const std::string& perk) { Pets()->ClearExpiredPerkFromCurrentPet(perk); }});
  // The settings come back through PetSettingsStateChangedEvent or a later handler; this only
  // hands them to the model.
  popup->SettingsStateChangedEvent.Add(
      {this, [](const PetSettingsData& settings) { Pets()->UpdateSettingsData(settings); }});
  popup->TutorialStateChangedEvent.Add({this, [](const PetTutorialStateData& seen, bool writeToServer) {
                                          Pets()->UpdateTutorialStateData(seen, writeToServer);
                                        }});
  popup->UnlockPresentationCompleteEvent.Add({this, [] { Pets()->MarkPetUnlockPresentationAsComplete(); }});
  PetMenuBoard& menus = popup->Menus();
  menus.PetPowerUpSelectedEvent.Add(this, &PetPopupController::PetPowerUpSelectedHandler);
  menus.PurchasePetFoodEvent.Add(this, &PetPopupController::Buy);
  menus.PurchasePetItemEvent.Add(this, &PetPopupController::PurchasePetItemHandler);
  menus.PurchasePetPowerUpEvent.Add({this, [this](const ProductData& product, const PetPowerUpData& powerUp) {
                                       // The menu's product is exchanged for the one the model
                                       // gives for this kind of power-up before it is bought.
                                       Buy(Pets()->GetPowerUpPurchaseProductData(product, powerUp.PowerUpType));
                                     }});
}

void PetPopupController::ListenToPets() {
  const auto pets = Pets();
  pets->DataUpdateEvent.Add(this, &PetPopupController::Refresh);
  pets->PetSettingsStateChangedEvent.Add(this, &PetPopupController::Refresh);  // one that naps needs nothing
  pets->ActivePetChangedEvent.Add(this, &PetPopupController::ActivePetChangedHandler);
  pets->ActivePetPowerUpStateChangedEvent.Add(this, &PetPopupController::ActivePetPowerUpStateChangedHandler);
  pets->PetActionCompleteEvent.Add(this, &PetPopupController::PetActionCompleteHandler);
  // The refresh comes first so that the tutorial check sees the pet with its perk already changed.
  pets->PetPerkStateChangedEvent.Add({this, [this](const std::string&, const PetItemData&) {
                                        Refresh();
                                        popup->CheckTutorialStateAndShowPresentation();
                                      }});
  pets->PetPowerUpLevelIncreasedEvent.Add({this, [this](const std::string&) { Refresh(); }});
  pets->PetResourceWarningThresholdMetEvent.Add({this, [this] { popup->CheckTutorialStateAndShowPresentation(); }});
  // What the server refuses may be tried again, and what got lost with the line.
  Casino()->NetworkDataErrorEvent.Add({this, [this](const Integration::INetworkData&) { popup->EnableMeters(true); }});
  Casino()->PlayerModel()->UserAuthenticatedEvent.Add({this, [this] { popup->EnableMeters(true); }});
  Casino()->PlayerModel()->DataUpdateEvent.Add(this, &PetPopupController::PlayerModelUpdateHandler);
}

// The pictures of pets that stay at home are let go. In a game its panel shows the pet once.
void PetPopupController::OnDestroyed() {
  // The popup can outlive the model, for instance when everything is torn down, and there is then
  // nothing left to release.
  if (!Casino()) return;
  for (const PetData& pet : Pets()->PetDataList()) {
    // Locked and unlocked pets have different pictures in the row, so the bundle is chosen by the
    // pet's state at closing. The active pet's bundle is kept.
    const auto& view = pet.Unlocked ? pet.AssetList.UnlockedCarouselItem : pet.AssetList.LockedCarouselItem;
    if (!pet.Active) Integration::ICasinoAssetBundleManager::Instance()->UnloadAssetBundle(view.BundleId);
  }
  const bool isInGame = Casino()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game;
  if (isInGame && !Pets()->TutorialState().PetWidgetPanelShownAfterFeatureUnlocked) {
    Queue(MakeCounted<ShowCasinoWidgetPanelEvent>(WidgetType::Pet, false));
  }
}

// Popups over it

bool PetPopupController::IsChildShowing(std::initializer_list<PopupLayerComponentType> types) const {
  const auto& child = CurrentChildEventPopupComponent();
  // A child that is hiding or hidden does not count, even though it is still the current one.
  return child && child->ShownOrShowing() && std::ranges::count(types, child->PopupLayerComponentType()) > 0;
}

// What was bought may come after its purchase is over.
void PetPopupController::HandleEventQueue(IEventQueueModel& events) {
  PurchasePopupComponentController::HandleEventQueue(events);
  const auto has = [&](const char* type) { return events.CheckEventQueueForType(type); };
  const bool isWished = has("TriggerCasinoStorePopup") || has("TriggerPetProgressPopup") || has(superWhistle);
  const bool hasNews =
      has(ServerCommands::TriggerPetUnlockedPopup) || has(ServerCommands::TriggerAwardSequencePresentationEvent);
  // Opens the next popup only when none is current, so one already open is not disturbed; what
  // waits behind it stays in the queue.
  if (!CurrentChildEventPopupComponent() && (isWished || hasNews)) CheckForAndShowNextQueuedEvent();
}

void PetPopupController::HandleDialogClosed(DialogType dialogType) {
  PurchasePopupComponentController::HandleDialogClosed(dialogType);
  // The store or progress popup still covers this one after the purchase, so the pets underneath
  // are brought up to date without waiting for it to close.
  if (dialogType == DialogType::PurchaseSuccess && IsChildShowing({CasinoStore, PetProgress})) Refresh();
}

void PetPopupController::ChildEventPopupShowingHandler(Foundation::IVisualComponent& child) {
  PurchasePopupComponentController::ChildEventPopupShowingHandler(child);
  // Only the popup of an unlocked pet silences the music and closes the menus. The store and
  // progress popups mute the pet alone, when they are launched.
  if (!popup || !IsChildShowing({PetUnlocked})) return;
  popup->AdjustComponentMusicVolume(0, 0.25f);
  popup->MutePetAudio(true);
  popup->Menus().HideAllMenus(true);
}

void PetPopupController::ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) {
  PurchasePopupComponentController::ChildEventPopupHidingHandler(child);
  if (!popup) return;
  popup->AdjustComponentMusicVolume(1, 0.5f);
  popup->MutePetAudio(false);
  // The new pet is presented only after the last popup in the queue, so that no other one opens
  // over its unlock animation.
  if (!Pets()->PetUnlockPresentationQueued() || ChildEventsQueued()) return;
  // A waiting wish for this same popup would open it again, though it is about to show the new pet
  // itself.
  Casino()->EventQueueModel()->RemoveEventsOfType("TriggerPetPopup");
  // The list must hold the new pet as unlocked before the row is asked to show it.
  Refresh();
  popup->ShowPetCarouselItem(Pets()->NewPetData(), true);
}

void PetPopupController::ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& events) {
  PurchasePopupComponentController::ChildEventPopupQueueExhausted(events);
  if (!popup) return;
  // Runs before the goods are presented, so the animations play on a pet that already owns them.
  Refresh();
  for (const auto& event : events) {
    if (const auto award = event.As<TriggerAwardSequencePresentationEvent>()) {
      for (const ProductDeliverableData& goods : award->Deliverables) PresentGoods(goods);
    }
  }
  // Lifted for every kind of child popup, whether Whistle, a launch handler or
  // PetActionCompleteHandler set it.
  popup->PreventSecondaryTutorialTooltipsFromRendering(false);
  const bool isTour =
      Pets()->TutorialState().SessionPetPopupTutorialSequenceStarted && !Pets()->PetUnlockPresentationQueued();
  for (const auto& event : events) {
    const std::string type = event->Type();
    if (isTour && (type == "TriggerCasinoStorePopup" || type == "TriggerPetProgressPopup")) {
      popup->ExternalTutorialStepComplete();
    }
    if (type != superWhistle) continue;
    // The popup also closes when the player declines, so the pet's state tells whether it was
    // woken. The diamond meter that Whistle showed goes in both cases.
    if (Pets()->CurrentPetData().Awake) popup->PerformPetAnimation("WakeUp");
    popup->HideDiamondMeter();
  }
}

// The pet sees what was bought for it.
void PetPopupController::PresentGoods(const ProductDeliverableData& goods) {
  using enum ProductDeliverableType;
  popup->Menus().HidePurchaseMenus();
  // Toys and tricks join the shuffle before the greeting plays; other goods have only the
  // greeting, and an empty one means no animation.
  if (goods.Type == PetToy || goods.Type == PetTrick) popup->AddUnlockedItemToAnimatorShuffle(goods.Id);
  const std::string greeting = GreetingFor(goods);
  if (!greeting.empty()) popup->PerformPetAnimation(greeting);
}

// What the player wants

void PetPopupController::LaunchPetProgressPopupHandler(const std::string& petId) {
  Queue(MakeCounted<TriggerPetProgressPopupEvent>(petId));
  // Muted at once, before the queued popup appears; ChildEventPopupHidingHandler turns the sound
  // on again.
  popup->MutePetAudio(true);
  popup->PreventSecondaryTutorialTooltipsFromRendering(true);
}

void PetPopupController::LaunchPetStorePopupHandler(const std::string& petId, std::optional<CasinoStorePage> page) {
  Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::PetStore, page, petId));
  popup->MutePetAudio(true);
  popup->PreventSecondaryTutorialTooltipsFromRendering(true);
}

void PetPopupController::PetPowerUpSelectedHandler(const PetPowerUpData& chosen) {
  const PetData pet = Pets()->CurrentPetData();
  // Choosing while a power-up runs sends a pause with the chosen type. With none, or with one that
  // is paused, the same choice sends an activation.
  if (pet.CurrentPowerUp && !pet.CurrentPowerUp->Paused) {
    INetworkManager::Send(Integration::PetPowerUpPauseRequest(pet.Id, chosen.PowerUpType));
  } else {
    INetworkManager::Send(Integration::PetPowerUpActivateRequest(pet.Id, chosen.PowerUpType));
  }
}

void PetPopupController::Buy(const ProductData& product) {
  BuyForDiamonds(product, popup->DiamondBalanceBounds(), popup->Menus().BuyButtonBounds);
}

void PetPopupController::PurchasePetItemHandler(const std::string& petId, const PetItemData& item) {
  // When the model has no product for the item, nothing is bought and no dialog appears.
  if (const auto product = Pets()->GetPetItemPurchaseProductData(petId, item)) Buy(*product);
}

// What the pet cannot do now the player may try again.
void PetPopupController::PetActionTriggeredHandler(const std::string& petId, PetActionType action,
                                                   const std::string& itemId) {
  const PetData pet = Pets()->GetPetDataById(petId);
  // A whistle is only for the active pet; for another one the popup explains that with a tooltip.
  // It returns here, so AskOfPet never gets a whistle.
  if (action == PetActionType::Whistle) return pet.Active ? Whistle() : popup->ShowCompanionTooltip();
  // A false answer means that no result will follow from the model, so the popup is refreshed
  // right away.
  if (!AskOfPet(pet, action, itemId)) Refresh();
}

void PetPopupController::Whistle() {
  // True means that the plain whistle was enough. Otherwise the super whistle is offered, and the
  // meter is shown because it costs diamonds.
  if (WhistleForPet()) return;
  Queue(MakeCounted<LaunchPopupEvent>(superWhistle));
  popup->PreventSecondaryTutorialTooltipsFromRendering(true);
  // Gives the overlay the place of the diamond balance in this popup, for animations that run to
  // or from it.
  IAnimationOverlayController::Instance()->RegisterUiAnimationPoint(UIAnimationPoint::DiamondBalancePopup,
                                                                    popup->DiamondBalanceBounds());
  popup->ShowDiamondMeter();
}

void PetPopupController::PetGestureTappedHandler(const std::string& petId) {
  const PetData pet = Pets()->GetPetDataById(petId);
  if (!pet.Awake) return;
  // A tap ends in one of three ways: an action, which takes the same path as the buttons, an
  // animation named by ItemId, or the idle animation when both are empty.
  const PetTap tap(pet);
  if (tap.Action) {
    PetActionTriggeredHandler(pet.Id, *tap.Action, tap.ItemId);
  } else if (tap.ItemId.empty()) {
    popup->PlayIdleAnimation();
  } else {
    popup->PerformPetAnimation(tap.ItemId);
  }
}

// What has come of it

void PetPopupController::Refresh() { popup->UpdatePetData(Pets()->PetDataList()); }

void PetPopupController::ActivePetChangedHandler(const PetData&) {
  // The open menus belong to the pet that was active before, so they close before the new data
  // comes in.
  popup->Menus().HideAllMenus(true);
  Refresh();
  popup->UpdateSettings(Pets()->Settings());
  // With an unlock presentation waiting, ChildEventPopupHidingHandler will show the new pet with
  // its animation; showing it plainly now would give it away.
  if (!Pets()->PetUnlockPresentationQueued()) popup->ShowPetCarouselItem(Pets()->CurrentPetData(), false);
}

void PetPopupController::ActivePetPowerUpStateChangedHandler(const PetPowerUpData& powerUp) {
  Refresh();
  popup->UpdateSettings(Pets()->Settings());
  // The data above is updated in any case, but menus and animations are left alone while the store
  // or progress popup lies over them.
  if (IsChildShowing({CasinoStore, PetProgress})) return;
  const PetData pet = Pets()->CurrentPetData();
  if (pet.CurrentPowerUp) {
    popup->Menus().HidePowerUpMenus();
  } else if (pet.Awake) {
    popup->PlayPowerUpActivatedAnimation(powerUp.PowerUpType, false);
  }
}

void PetPopupController::PetActionCompleteHandler(PetActionType action, const std::string& itemId) {
  using enum PetActionType;
  if (action == Whistle) {
    // Comes first, because it may open a child popup, and the check at the end of this block must
    // see it to hold back the tooltips.
    CheckForAndShowNextQueuedEvent();
    popup->UpdateWhistleCountdown(Pets()->WhistleAvailableTime());
    popup->UpdateSettings(Pets()->Settings());
    if (CurrentChildEventPopupComponent()) popup->PreventSecondaryTutorialTooltipsFromRendering(true);
  }
  // The player may have moved on to another pet; FallAsleep plays only if the current pet is the
  // one in front.
  const bool isCompanionShown = popup->IsInFront(Pets()->CurrentPetData());
  if (action == FallAsleep && isCompanionShown) popup->PerformPetAnimation("FallAsleep");
  if (action == Feed) popup->PerformPetAnimation("EatFood");
  if (action == Love) popup->PerformPetAnimation("LoveReceived");
  if (action == PerformTrick || action == UseToy) {
    popup->PerformPetAnimation(itemId);
    popup->PlayHeartParticleBurst();
  }
  // Last for each action, so the reactions have been started before the popup gets the new data.
  Refresh();
}

// He may have spent or won diamonds here, or in what lies over it.
void PetPopupController::PlayerModelUpdateHandler() { ShowDiamonds(0.5f); }

}  // namespace Vorq::Casino
