/*
 * Declares the link between a PetPopup and the rest of the casino. The private handlers form two
 * groups: requests the player makes in the popup, such as an action on a pet or a purchase, and
 * results that come back from the pets, the goods and the player model. The overrides are the
 * hooks through which the base class reports dialogs, queued events and child popups. The popup
 * reference is shared state, and the overlay container is looked up through it.
 */
#pragma once

#include "PetPopup.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/popups/PopupComponentController.h"

namespace Vorq::Casino {

// Stands behind the home of the pets: takes to the server what the player wants, and brings back what comes of it.
// Store, power-ups and awards open over it.
class PetPopupController final : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleEventQueue(IEventQueueModel& eventQueueModel) override;
  void HandleDialogClosed(DialogType dialogType) override;
  bool OutlastsPurchases() const override { return true; }

 protected:
  std::vector<std::string> EventsProcessedAsChildPopups() const override;
  // Null is a regular answer: as long as no popup is held there is no container to give, so the
  // result has to be checked before use.
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  void ChildEventPopupShowingHandler(Foundation::IVisualComponent& child) override;
  void ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) override;
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& events) override;

  void OnDestroyed() override;

 private:
  void ListenToPopup();
  void ListenToPets();
  bool IsChildShowing(std::initializer_list<PopupLayerComponentType> types) const;

  // What the player wants
  void PetActionTriggeredHandler(const std::string& petId, PetActionType action, const std::string& itemId);
  void PetGestureTappedHandler(const std::string& petId);
  void Whistle();
  void PetPowerUpSelectedHandler(const PetPowerUpData& powerUp);
  void LaunchPetProgressPopupHandler(const std::string& petId);
  void LaunchPetStorePopupHandler(const std::string& petId, std::optional<CasinoStorePage> page);
  void PurchasePetItemHandler(const std::string& petId, const PetItemData& item);
  void Buy(const ProductData& product);

  // What has come of it
  void Refresh();
  void ActivePetChangedHandler(const PetData&);
  void ActivePetPowerUpStateChangedHandler(const PetPowerUpData& powerUp);
  void PetActionCompleteHandler(PetActionType action, const std::string& itemId);
  void PresentGoods(const ProductDeliverableData& goods);
  void PlayerModelUpdateHandler();

  Ref<PetPopup> popup;
};

}  // namespace Vorq::Casino
