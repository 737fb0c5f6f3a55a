/*
 * Links the pet section of the store with the pet model, the store model and the server. The first
 * opening subscribes to the section's events; later ones just show the pet and the tutorial state
 * again. A purchase leaves through the section's PurchaseProductEvent, and what was bought comes
 * back as an award in EventsPresented, which hands it to the pet and closes the menu. Tutorial
 * changes go from the section to the model, and the popup is locked while the first present is
 * still to be taken.
 */
#include "CasinoStorePopupSectionPet.h"
#include "base/commands/offers/Store.h"
#include "casino/features/Feature.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "casino/features/store/StoreKeeper.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetActionUseCosmeticRequest.h"

namespace Vorq::Casino {

// Sells what the pet store shows, and gives it to the pet.
class PetStoreKeeper final : public StoreKeeper {
 public:
  void OpenSection(CasinoStorePopup& store, const std::string& petId) override {
    // Has to come first, because it sets the section that the next lines use. The check keeps the
    // handlers from being added again at each opening.
    if (!popup) Listen(store);
    ShowPet(petId.empty() ? section->ShownPet() : petId);
    section->UpdateTutorialState(Pets().TutorialState());
    const auto data = Store().GetCasinoStoreSectionData(CasinoStoreSection::PetStore);
    LockDuringTutorial(CasinoStoreSection::PetStore, data.DefaultPage);
  }

  void EventsPresented(const std::vector<Counted<IEventData>>& events) override {
    // Returns before the menu is released, so a menu that is held open stays held while an unlock
    // presentation is queued.
    if (Pets().PetUnlockPresentationQueued()) return;
    for (const auto& event : events) {
      const auto award = event.As<TriggerAwardSequencePresentationEvent>();
      if (!award) continue;
      for (const ProductDeliverableData& goods : award->Deliverables) Deliver(goods);
    }
    // Also frees the menu when the events held nothing for a pet, in which case Deliver() has not
    // hidden it.
    section->AllowCurrentPurchaseMenuToCloseOnClick();
  }

 private:
  static IPetModel& Pets() { return *ICasinoModel::Instance()->PetModel(); }
  static ICasinoStoreModel& Store() { return *ICasinoModel::Instance()->CasinoStoreModel(); }

  void Listen(CasinoStorePopup& store) {
    popup = &store;
    section = Get<CasinoStorePopupSectionPet>();
    section->CosmeticsAppliedEvent.Add(this, &PetStoreKeeper::CosmeticsAppliedHandler);
    section->PurchasePetExperienceEvent.Add({this, [this](const std::string& petId, const ProductData& pattern) {
                                               // The section passes on the pack as a pattern; the
                                               // store model makes the product for this pet out of
                                               // it.
                                               Buy(Store().GetTemplatedPetProductData(pattern, petId));
                                             }});
    section->PurchasePetPowerUpEvent.Add({this, [this](const ProductData& pattern, PetPowerUpType type) {
                                            Buy(Store().GetTemplatedPetProductData(pattern, type));
                                          }});
    section->PurchasePetItemEvent.Add(this, &PetStoreKeeper::PurchasePetItemHandler);
    section->TutorialStateChangedEvent.Add(this, &PetStoreKeeper::TutorialStateChangedHandler);
    section->PageChangedEvent.Add(this, &PetStoreKeeper::LockDuringTutorial);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &PetStoreKeeper::RefusedHandler);
    Pets().PetActionCompleteEvent.Add({this, [this](PetActionType type, const std::string&) {
                                         if (type == PetActionType::ApplyCosmetic) Refresh();
                                       }});
    Pets().PetPerkStateChangedEvent.Add({this, [this](const std::string&, const PetItemData&) { Refresh(); }});
  }
  void Refresh() {
    // While the keeper is not running nothing is refreshed; OpenSection shows the pet with the
    // model's data anyway.
    if (Running()) ShowPet(section->ShownPet());
  }
  // Whoever shops for one of his pets stays with it, also when another one is his companion.
  void ShowPet(const std::string& petId) { section->UpdatePetData(Pets().PetDataList(), petId); }

  // Purchases

  void Buy(const ProductData& product) { section->PurchaseProductEvent(product, *section); }
  void PurchasePetItemHandler(const std::string& petId, const PetItemData& item) {
    const auto product = Pets().GetPetItemPurchaseProductData(petId, item);  // of today's prices
    // PetItemSelectedHandler has set PreventClose before raising the event. With no purchase under
    // way, nothing else here would release the menu.
    if (!product) return section->AllowCurrentPurchaseMenuToCloseOnClick();  // nobody sells it
    Buy(*product);
    PetTutorialStateData known = Pets().TutorialState();
    // The exchange is reached only at a price of "0". It sets the flag in the local copy and
    // returns the old value, so the model is updated for the first free item and not for later
    // ones.
    if (product->Price != "0" || std::exchange(known.FreeItemCollected, true)) return;
    Pets().UpdateTutorialStateData(known, true);
  }

  // The pet has it on, or shows at once what it can do with it.
  void Deliver(const ProductDeliverableData& goods) {
    using enum ProductDeliverableType;
    const bool isForPet =
        goods.Type == PetCosmetic || goods.Type == PetPerk || goods.Type == PetToy || goods.Type == PetTrick;
    if (!isForPet) return;
    // The part of the id before the bar is the pet: "p1|hat" gives "p1". If another pet is on
    // show, ApplyCosmetic does nothing.
    if (goods.Type == PetCosmetic) section->ApplyCosmetic(goods.Id.substr(0, goods.Id.find('|')), goods.Id);
    // Comes before the tutorial update, whose checks read the data of the pet on show through
    // HasPresent().
    ShowPet(section->ShownPet());
    section->UpdateTutorialState(Pets().TutorialState());
    // The true makes PurchaseMenuHidingHandler leave the outfit alone instead of taking off what
    // has just been bought.
    section->HidePurchaseMenu(true);
    if (goods.Type == PetToy || goods.Type == PetTrick) section->PerformPetAnimation(goods.Id);
    section->ShowProgressBar();
  }

  // A pet wears only what belongs to it.
  void CosmeticsAppliedHandler(const std::string& petId, const std::vector<std::string>& worn) {
    const PetData pet = Pets().GetPetDataById(petId);
    std::vector<std::string> owned;
    for (const std::string& id : worn) {
      // The worn ids come without their kind, so the kind is cut from the item's id before
      // comparing. If a hat and a scarf are worn and only the hat is Unlocked, the request holds
      // just the hat.
      const bool isOwned = std::ranges::any_of(pet.CosmeticItemsData, [&](const PetItemData& item) {
        return item.Unlocked && PetAnimator::ItemIdWithoutKind(item.Id) == id;
      });
      if (isOwned) owned.push_back(id);
    }
    Integration::INetworkManager::Send(Integration::PetActionUseCosmeticRequest(petId, owned));
  }

  // Whoever is led to his first present cannot run away.

  void LockDuringTutorial(CasinoStoreSection, CasinoStorePage page) {
    // The pet on show and the player's current pet must both be below unlock level 2, so looking
    // at another pet does not lock the popup by itself.
    const bool hasPresent = section->HasPresent() && Pets().CurrentPetData().UnlockLevel < 2;
    if (page == CasinoStorePage::PetCosmetics && hasPresent && !Pets().TutorialState().FreeItemCollected) {
      popup->Disable();
    }
  }
  // Unless the server does not give it to him.
  void RefusedHandler(const INetworkData& refusal) {
    // Other refused commands leave the lock as it is.
    if (TextOf(refusal["command"]) == ServerCommands::InGamePurchase) popup->Enable(true);
  }
  void TutorialStateChangedHandler(const PetTutorialStateData& state, bool writeToServer) {
    Pets().UpdateTutorialStateData(state, writeToServer);
    // Until the section reports the tutorial as finished, a change of its state does not open the
    // lock.
    if (state.SessionPetStoreTutorialFinished) popup->Enable(state.SessionPetPopupTutorialSequenceStarted);
  }

  Ref<CasinoStorePopup> popup;
  Ref<CasinoStorePopupSectionPet> section;
};

// The keeper sits on the section's own object, which is where Listen() finds the section.
StoreKeeper* CasinoStorePopupSectionPet::Keeper() { return &Owner().Ensure<PetStoreKeeper>(); }

}  // namespace Vorq::Casino
