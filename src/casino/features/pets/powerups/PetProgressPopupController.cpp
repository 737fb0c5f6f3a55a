/*
 * Joins the pet power-up popup to the pet model, the store model and the server. Init fills the
 * popup and then subscribes to its events and to those of the models. From there a tap becomes a
 * queued event, a purchase or a request, and what a request leads to is drawn when the model
 * reports the change, mostly through Refresh. Two flags carry what the player meant from the
 * request to that report, and GiveUp clears both when it is no longer to be expected. Other
 * popups, such as the store or an award, open as children of this one, and it refreshes after
 * them.
 */
#include "PetProgressPopup.h"
#include "base/commands/offers/Stickers.h"
#include "base/commands/offers/Store.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "casino/model/features/ICasinoStoreModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

using Integration::INetworkManager;

// Asks the server for what the player does with power-ups, and shows him what it answers.
class PetProgressPopupController final : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PurchasePopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<PetProgressPopup>();
    // With a popup of another type it ends here, before Listen, so the handlers that use popup
    // without a check are not subscribed.
    if (!popup) return LogIncompatibleComponentError();
    OfferProducts();
    const auto event = eventData.As<TriggerPetProgressPopupEvent>();
    popup->UpdatePetData(Pets().PetDataList(), event ? event->PetId : "");
    popup->UpdateTutorialState(Pets().TutorialState());
    const auto current = Pets().CurrentPetData().CurrentPowerUp;
    // Opens on the page of the power-up that the pet has now, even if that is paused. A pet
    // without one opens on IncreasedWins.
    popup->ShowPowerUpPage(current ? current->PowerUpType : PetPowerUpType::IncreasedWins);
    if (!rootLevelPopup) popup->AdjustComponentMusicVolume(0, 0);
    // Comes last, since Refresh asks the popup which pet it shows, and so the popup needs its data
    // before an event can arrive.
    Listen();
  }
  // As the popup stays open through a purchase, it has to catch up afterwards: HandleDialogClosed
  // sees to that after PurchaseSuccess, and ChildEventPopupQueueExhausted after the children.
  bool OutlastsPurchases() const override { return true; }

  void HandleEventQueue(IEventQueueModel& queue) override {
    PurchasePopupComponentController::HandleEventQueue(queue);
    const auto has = [&](const char* type) { return queue.CheckEventQueueForType(type); };
    const bool hasNews =
        has(ServerCommands::TriggerPetUnlockedPopup) || has(ServerCommands::TriggerAwardSequencePresentationEvent);
    // While a child is open the queue is left alone. TriggerDiamondCrashout and
    // TriggerStickerCardPopup may be shown as children too, but don't set this off by themselves.
    if (!CurrentChildEventPopupComponent() && (hasNews || has("TriggerCasinoStorePopup"))) {
      CheckForAndShowNextQueuedEvent();
    }
  }
  void HandleDialogClosed(DialogType dialogType) override {
    PurchasePopupComponentController::HandleDialogClosed(dialogType);
    if (dialogType == DialogType::PurchaseSuccess) Refresh();
  }

 protected:
  std::vector<std::string> EventsProcessedAsChildPopups() const override {
    return {"TriggerCasinoStorePopup", ServerCommands::TriggerAwardSequencePresentationEvent,
            ServerCommands::TriggerDiamondCrashout, ServerCommands::TriggerPetUnlockedPopup,
            ServerCommands::TriggerStickerCardPopup};
  }
  // popup is null until Init has run, and stays so if the type didn't match.
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }

  // A new pet is presented alone.
  void ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) override {
    PurchasePopupComponentController::ChildEventPopupHidingHandler(child);
    const auto current = CurrentChildEventPopupComponent();
    if (!current || !Pets().PetUnlockPresentationQueued()) return;
    using enum PopupLayerComponentType;
    const PopupLayerComponentType type = current->PopupLayerComponentType();
    // With an unlock queued, the popup makes way only if the current child is one of these three.
    // With a child of another type, such as an award, it stays open.
    if (type == CasinoStore || type == DiamondQuickPurchase || type == PetUnlocked) popup->Hide();
  }
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& events) override {
    PurchasePopupComponentController::ChildEventPopupQueueExhausted(events);
    // Another child may be up already. Then the menus and the refresh wait for a call that finds
    // none.
    if (CurrentChildEventPopupComponent()) return;
    popup->AllowPurchaseMenuAutoClose();
    // One award with pet goods among the events is enough. Diamonds followed by PetExperience
    // close the menus, diamonds alone leave them open.
    if (std::ranges::any_of(events, IsForPet)) popup->HidePurchaseMenus();
    Refresh();
  }

 private:
  static IPetModel& Pets() { return *ICasinoModel::Instance()->PetModel(); }
  // Whoever has only bought diamonds goes on where he needs them.
  static bool IsForPet(const Counted<IEventData>& event) {
    using enum ProductDeliverableType;
    // An event of another type gives null here and so doesn't count as one for the pet.
    const auto award = event.As<TriggerAwardSequencePresentationEvent>();
    return award && std::ranges::any_of(award->Deliverables, [](const ProductDeliverableData& goods) {
             return goods.Type == PetExperience || goods.Type == PetPowerUp;
           });
  }
  void OfferProducts() {
    const auto store = ICasinoModel::Instance()->CasinoStoreModel();
    const auto products = [&](CasinoStorePage page) {
      return store->GetCasinoStorePageData(CasinoStoreSection::PetStore, page).Products;
    };
    std::vector<ProductData> experience = products(CasinoStorePage::PetExperience);
    // Without the minimum, resize would fill a short list up with blank products. Of 5 products
    // the first 3 stay, of 2 both do. The power-up packs are not cut.
    experience.resize(std::min<size_t>(experience.size(), 3));
    popup->UpdatePetExperienceProductList(experience);
    popup->UpdatePetPowerUpProductList(products(CasinoStorePage::PetPowerUps));
  }
  // The player goes on with the pet that he looks at. What he buys next is for that one, too.
  void Refresh() { popup->UpdatePetData(Pets().PetDataList(), popup->ShownPet()); }

  void Listen() {
    // The store isn't opened from here. The event goes into the queue, where HandleEventQueue
    // looks for it and shows it as a child.
    popup->LaunchPetStorePopupEvent.Add(
        {this, [](const std::string& petId, CasinoStorePage page) {
           Queue(MakeCounted<TriggerCasinoStorePopupEvent>(CasinoStoreSection::PetStore, page, petId));
         }});
    popup->PetPowerUpLevelUpEvent.Add({this, [](const std::string& petId, PetPowerUpType type) {
                                         // The new level is shown by LevelIncreasedHandler, once
                                         // the model reports it.
                                         INetworkManager::Send(Integration::PetPowerUpLevelUpRequest(petId, type));
                                       }});
    popup->PetPowerUpSelectedEvent.Add(this, &PetProgressPopupController::PetPowerUpSelectedHandler);
    popup->PurchasePetExperienceEvent.Add({this, [this](const std::string& petId, const ProductData& product) {
                                             Buy(Pets().GetPetExperiencePurchaseProductData(product, petId));
                                           }});
    popup->PurchasePetPowerUpEvent.Add({this, [this](const ProductData& product, const PetPowerUpData& powerUp) {
                                          Buy(Pets().GetPowerUpPurchaseProductData(product, powerUp.PowerUpType));
                                        }});
    popup->ReturnToGameEvent.Add(this, &PetProgressPopupController::ReturnToGameHandler);
    popup->TutorialStateChangedEvent.Add({this, [](const PetTutorialStateData& state, bool writeToServer) {
                                            Pets().UpdateTutorialStateData(state, writeToServer);
                                          }});
    ICasinoModel::Instance()->CasinoStoreModel()->DataUpdateEvent.Add(this, &PetProgressPopupController::OfferProducts);
    Pets().ActivePetChangedEvent.Add(this, &PetProgressPopupController::ActivePetChangedHandler);
    Pets().ActivePetPowerUpStateChangedEvent.Add(this, &PetProgressPopupController::PowerUpStateChangedHandler);
    Pets().PetPowerUpLevelIncreasedEvent.Add(this, &PetProgressPopupController::LevelIncreasedHandler);
    popup->AnswerMissingEvent.Add(this, &PetProgressPopupController::GiveUp);
    Pets().DataUpdateEvent.Add(this, &PetProgressPopupController::Refresh);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &PetProgressPopupController::RefusedHandler);
    ICasinoModel::Instance()->PlayerModel()->UserAuthenticatedEvent.Add(this, &PetProgressPopupController::GiveUp);
  }

  void Buy(const ProductData& product) {
    BuyForDiamonds(product, popup->DiamondBalanceBounds(), popup->BuyButtonBounds);
  }

  // The button of the one that runs lets it rest.
  void PetPowerUpSelectedHandler(const std::string& petId, PetPowerUpType type) {
    // A running power-up of this type is paused. The same one when paused, or one of another type,
    // is activated. The pet asked about is the one tapped for, which need not be the active one.
    const auto current = Pets().GetPetDataById(petId).CurrentPowerUp;
    if (current && current->PowerUpType == type && !current->Paused) {
      return INetworkManager::Send(Integration::PetPowerUpPauseRequest(petId, type));
    }
    // With |= the mark stays once it is set: a tap for another pet, followed by one for the active
    // pet before the answer, still brings the tooltip.
    petSwitchingOnPowerUp |= petId != Pets().CurrentPetData().Id;
    INetworkManager::Send(Integration::PetPowerUpActivateRequest(petId, type));
  }

  // With the pet that the player has looked at.
  void ReturnToGameHandler(const std::string& petId) {
    // For the active pet there is nothing to ask the server, so the popup closes at once. For
    // another it closes in ActivePetChangedHandler, and the flag is up before the request leaves,
    // so that the answer can't come too early.
    if (petId == Pets().CurrentPetData().Id) return Queue(MakeCounted<ForceCloseCurrentPopupEvent>());
    forceClosePopupOnActivePetChange = true;
    INetworkManager::Send(Integration::PetActionActivateRequest(petId));
  }

  void ActivePetChangedHandler(const PetData&) {
    // Reads and clears the flag in one step, so a later change of pet only refreshes the popup.
    if (std::exchange(forceClosePopupOnActivePetChange, false)) {
      Queue(MakeCounted<ForceCloseCurrentPopupEvent>());
    } else {
      Refresh();
    }
  }
  void PowerUpStateChangedHandler(const PetPowerUpData&) {
    // Leaves before the flag is read, so the mark for the tooltip outlives a change that comes
    // while an unlock is queued.
    if (Pets().PetUnlockPresentationQueued()) return;
    Refresh();
    if (std::exchange(petSwitchingOnPowerUp, false)) popup->ShowPetSwitchedTooltip();
  }
  void LevelIncreasedHandler(const std::string& petId) {
    if (!Pets().PetUnlockPresentationQueued()) popup->ShowPowerUpLevelUpSequence(Pets().GetPetDataById(petId));
  }
  void RefusedHandler(const INetworkData& refusal) {
    // A refusal of some other command leaves the lesson and both flags as they are.
    if (Integration::TextOf(refusal["command"]).starts_with("pet/action/")) GiveUp();
  }
  // The buttons wait for an answer, and so does the lesson. With the line it may be lost.
  void GiveUp() {
    popup->EndTutorial();
    // A flag left up would act on a later change that has nothing to do with it, and close the
    // popup or show the tooltip unasked.
    forceClosePopupOnActivePetChange = petSwitchingOnPowerUp = false;
    Refresh();
  }

  Ref<PetProgressPopup> popup;
  // Up from the request for another pet until that pet is active or GiveUp runs.
  bool forceClosePopupOnActivePetChange = false;
  // Up from the activation of a power-up for a pet that isn't active until the tooltip is shown or
  // GiveUp runs.
  bool petSwitchingOnPowerUp = false;
};

static const PopupControllerFor<PetProgressPopupController> progress(PopupLayerComponentType::PetProgress);

}  // namespace Vorq::Casino
