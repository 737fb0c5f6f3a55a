/*
 * Declares the controller that stands between the store's popup, its sections and the casino
 * models. The overrides are its ties to the popup system, which hands it the queue, closed dialogs
 * and child popups; the private handlers answer the models and the sections. Both meet in
 * OpenSection and Refill, which work on the popup and the map of sections.
 */
#pragma once

#include "CasinoStorePopup.h"
#include "CasinoStorePopupSection.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/widgets/IWidgetModel.h"
#include "casino/popups/PopupComponentController.h"

namespace Vorq::Casino {

// Runs the store while it is open: fills its sections, starts purchases, and presents over the shelves what they bring.
class CasinoStorePopupController final : public PurchasePopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override;
  void HandleEventQueue(IEventQueueModel& eventQueueModel) override;
  void HandleDialogClosed(DialogType dialogType) override;
  // The store stays open after a purchase, so what was bought has to be brought up to date in
  // place.
  bool OutlastsPurchases() const override { return true; }

 protected:
  std::vector<std::string> EventsProcessedAsChildPopups() const override;
  // Null until Init has found a popup of the right kind.
  Ref<SceneObject> OverlayContainer() const override { return popup ? popup->OverlayContainer() : nullptr; }
  void ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) override;
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& events) override;

 private:
  void ShowTabs();
  // What is said of the section's button while nobody can go there.
  void ShowTab(CasinoStoreSection section, WidgetType widget, bool unlocked, int unlockLevel);
  void OpenWishedSection();
  // Without a page the section's default is taken; the pet matters only to a section with a
  // keeper.
  void OpenSection(CasinoStoreSection section, std::optional<CasinoStorePage> page, const std::string& petId = {});
  Ref<CasinoStorePopupSection> CreateSection(const CasinoStoreSectionData& data);
  // Leaves alone a section that has not been opened.
  void Refill(CasinoStoreSection section, std::optional<CasinoStorePage> page);
  Ref<CasinoStorePopupSection> SectionView(CasinoStoreSection section) const;
  void CheckForAndShowSectionSpecificPresentation();
  void ShowStickerCardTooltip();

  void CasinoStoreSectionSelectedHandler(CasinoStoreSection section, std::optional<CasinoStorePage> page);
  // The tooltips wait for this, as Init opens the first section before the popup is on screen.
  void CasinoStorePopupComponentShownHandler(Foundation::IVisualComponent&) {
    CheckForAndShowSectionSpecificPresentation();
  }
  void PageChangedHandler(CasinoStoreSection section, CasinoStorePage page);
  void PurchaseProductHandler(const ProductData& product, CasinoStorePopupSection& section);
  void CasinoStoreSaleEndedHandler(CasinoStoreSection section);
  void StoreModelUpdateHandler();
  void EventQueueModelUpdateHandler();
  void ShowStickerCardProgressHandler();
  void StickerCardExpiredHandler();
  void StreamAnimationStartedHandler(AnimationOverlayType animationType);

  // What stands over the coins: a promotion, or else the sale.
  void CheckPromotionsForCoinStoreMarquee();
  void MarqueeClickedHandler();
  void PromotionEndedHandler();
  void PromoCardCollectStateChangedHandler();

  // Empty if Init was given another kind of component.
  Ref<CasinoStorePopup> popup;
  std::map<CasinoStoreSection, Ref<CasinoStorePopupSection>> sections;  // that have been open
  // Also held in the map; empty until a section could be opened.
  Ref<CasinoStorePopupSection> currentStoreSection;
};

}  // namespace Vorq::Casino
