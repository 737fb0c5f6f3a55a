#pragma once

#include "PromoItem.h"

namespace Vorq::Casino {

// One place of the lobby on which promotions take turns. Those whose pictures are still on their way join the others
// later, and those that have run out leave.
class RotatingPromoItemContainer final : public CarouselItem {
 public:
  void Describe(Fields& fields) override;

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override;
  void Activate() override;
  void Deactivate() override;
  // Taps land on the promotion that is shown.
  bool OnItemClick() override { return false; }

  void RemoveItem(const std::string& id);
  // The promotion that the server wants to be seen first.
  void ForceShowFirstItem();

  // Until when promotions of that kind last now, in milliseconds of the server's clock.
  void UpdatePromotionExpiryTime(CarouselItemType promoType, std::int64_t expirationTime);
  // The end of the cards' promotion, by the server's clock, while there is one.
  void UpdateActiveCardCollectValues(bool isActive, std::optional<std::int64_t> expirationTime);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  using Promo = Counted<CarouselPromoItemData>;

  void ClearItems();
  bool TakeLoaded();
  void ShowFirst();
  void ShowNextItem();
  Ref<PromoItem> Find(const Promo& promo) const;
  Ref<PromoItem> CreateItem(const Promo& promo);
  void DestroyDiscarded();
  void RestartItemCycling();
  Routine ShowNextAfter(float seconds);
  void BundleLoadedHandler(const std::string& bundleId, bool success);
  void PromoTimeExpiredHandler(PromoItem& item) { RemoveItem(std::string(item.Id())); }
  void ShowAnimationCompleteHandler(PromoItem&);

  Ref<SceneObject> container;
  std::vector<Promo> promoList;                      // in the order of their turns; the first one is shown
  std::vector<Promo> loadingList;                    // whose bundles are not there yet
  std::map<std::string, Ref<PromoItem>> promoItems;  // by the names of their templates, which two may share
  std::vector<Ref<PromoItem>> discardedItems;        // removed, and seen until the next one has come
  Ref<PromoItem> currentItem;
  bool cardCollectIsActive = false;  // for tiles whose turn has yet to come
  std::optional<std::int64_t> cardCollectEnd;
  RoutineHandle cycling;
};

}  // namespace Vorq::Casino
