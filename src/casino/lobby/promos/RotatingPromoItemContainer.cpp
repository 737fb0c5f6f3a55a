/*
 * Lets promotions take turns on one place of the lobby. A promotion waits in loadingList for its
 * bundle, moves to promoList, and gets a tile in promoItems when its turn first comes. The front
 * of promoList is normally the one on show, with currentItem as its tile. ShowNextItem starts a
 * change, the end of the new tile's animation starts the routine that waits, and the routine calls
 * ShowNextItem again. A tile that is removed while on show stays in discardedItems until it can
 * go.
 */
#include "RotatingPromoItemContainer.h"

#include "base/TakeValue.h"
#include "casino/model/ICasinoModel.h"
#include "engine/input/Input.h"
#include "engine/input/PointerDispatcher.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using Integration::AssetBundleStatus;
using Integration::ICasinoAssetBundleManager;

static const Registered<RotatingPromoItemContainer> registeredRotatingPromoItemContainer;

void RotatingPromoItemContainer::Describe(Fields& fields) {
  CarouselItem::Describe(fields);
  fields("Container", container);
}

// Which promotions there are

void RotatingPromoItemContainer::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  CarouselItem::SetDataModel(dataModel);
  ClearItems();
  const auto panel = dataModel.As<CarouselPromoPanelData>();
  if (!panel || !container) return;
  loadingList = panel->PromoItems;
  // Comes before the queueing, so that only bundles that are still missing are asked for.
  TakeLoaded();
  const auto bundles = ICasinoAssetBundleManager::Instance();
  for (const Promo& promo : loadingList) bundles->AddAssetBundleToBackgroundLoadQueue(promo->AssetData.BundleId);
  bundles->BackgroundAssetBundleLoadCompleteEvent.AddUnique(this, &RotatingPromoItemContainer::BundleLoadedHandler);
  ShowFirst();
  RestartItemCycling();  // the lobby may be on the screen already
}

void RotatingPromoItemContainer::ClearItems() {
  // Comes first, so that the routine cannot wake up among destroyed tiles.
  cycling.Stop();
  for (const auto& [name, item] : promoItems) item->Owner().Destroy();
  promoItems.clear();
  // Discarded tiles are no longer in promoItems, so the loop above misses them.
  DestroyDiscarded();
  loadingList.clear();
  promoList.clear();
  currentItem = nullptr;
}

// Moves on those whose bundles have come. What has no template there is never shown.
bool RotatingPromoItemContainer::TakeLoaded() {
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const size_t before = promoList.size();
  // Say A is loaded with its template, B loaded without it, C unknown and D still on its way:
  // promoList gains A, and loadingList keeps D alone.
  std::erase_if(loadingList, [&](const Promo& promo) {
    const auto& [bundleId, prefabName] = promo->AssetData;
    const AssetBundleStatus status = bundles->CheckBundleLoadedStatus(bundleId);
    if (status == AssetBundleStatus::Loaded && bundles->CheckBundleForPrefabPresence(bundleId, prefabName))
      promoList.push_back(promo);
    return status == AssetBundleStatus::Loaded || status == AssetBundleStatus::Unknown;
  });
  return promoList.size() > before;
}

void RotatingPromoItemContainer::BundleLoadedHandler(const std::string&, bool) {
  if (!TakeLoaded()) return;
  if (!currentItem) ShowFirst();
  // A single promotion has no routine running, so the second one starts it. A routine under way
  // keeps its remaining time.
  if (!cycling) RestartItemCycling();
}

Ref<PromoItem> RotatingPromoItemContainer::Find(const Promo& promo) const {
  const auto known = promoItems.find(promo->AssetData.PrefabName);
  return known == promoItems.end() ? nullptr : known->second;
}

Ref<PromoItem> RotatingPromoItemContainer::CreateItem(const Promo& promo) {
  if (const auto known = Find(promo)) return known;
  const auto original = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<PromoItem>(promo->AssetData);
  if (!original) {
    Platform::Log::Error("Unable to find the promotion " + promo->AssetData.AssetId());
    return {};
  }
  const Ref<PromoItem> item = original->Owner().Copy(*container).Get<PromoItem>();
  item->SetDataModel(promo);
  item->PromoTimeExpiredEvent.Add(this, &RotatingPromoItemContainer::PromoTimeExpiredHandler);
  item->ShowAnimationCompleteEvent.Add(this, &RotatingPromoItemContainer::ShowAnimationCompleteHandler);
  // Comes after SetDataModel, so that an end stored here prevails over the record's. The values
  // may have arrived before this tile existed.
  if (const auto timed = item.As<PromoTimedActivatedItem>()) timed->UpdateValues(cardCollectIsActive, cardCollectEnd);
  return promoItems[promo->AssetData.PrefabName] = item;
}

void RotatingPromoItemContainer::RemoveItem(const std::string& id) {
  const auto isIt = [&](const Promo& promo) { return promo->Id == id; };
  std::erase_if(loadingList, isIt);
  // Nor does it come back when the room's tiles are built again.
  if (const auto panel = CarouselItemData().As<CarouselPromoPanelData>()) std::erase_if(panel->PromoItems, isIt);
  const auto promo = std::find_if(promoList.begin(), promoList.end(), isIt);
  if (promo == promoList.end()) return;
  const Ref<PromoItem> item = Find(*promo);
  promoItems.erase((*promo)->AssetData.PrefabName);
  std::erase_if(promoList, isIt);
  if (!item) return;
  item->PromoTimeExpiredEvent.Remove(this, &RotatingPromoItemContainer::PromoTimeExpiredHandler);
  item->ShowAnimationCompleteEvent.Remove(this, &RotatingPromoItemContainer::ShowAnimationCompleteHandler);
  // A tile on show must stay until its successor has come, so it is only set aside. If the
  // container is not running, OnEnabled clears it away later.
  if (item != currentItem) return item->Owner().Destroy();
  discardedItems.push_back(item);
  if (Running()) ShowNextItem();
}

void RotatingPromoItemContainer::DestroyDiscarded() {
  // The list is emptied before anything is destroyed, and currentItem is cleared if it is among
  // the tiles, so that it does not point at a destroyed one.
  for (const auto& item : std::exchange(discardedItems, {})) {
    if (item == currentItem) currentItem = nullptr;
    item->Owner().Destroy();
  }
}

// Whose turn it is

void RotatingPromoItemContainer::ShowFirst() {
  while (!currentItem && !promoList.empty()) {
    currentItem = CreateItem(promoList.front());
    // A promotion whose tile cannot be made leaves the list, and the next one moves to the front.
    if (!currentItem) promoList.erase(promoList.begin());
  }
  // Idle also switches the tile on again after OnDisabled has hidden it.
  if (currentItem) currentItem->Idle();
}

void RotatingPromoItemContainer::ShowNextItem() {
  TakeLoaded();
  // False after RemoveItem has taken out the promotion on show: the front is then the next one
  // already. Otherwise [A, B, C] becomes [B, C, A], and B follows A.
  const bool staysInTurn = !promoList.empty() && Find(promoList.front()) == currentItem;
  if (staysInTurn) std::rotate(promoList.begin(), promoList.begin() + 1, promoList.end());
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  Ref<PromoItem> next;
  while (!next && !promoList.empty()) {
    const Promo promo = promoList.front();
    // An end of 1000 is over at 1001, but not yet at 1000.
    const bool isOver = promo->ExpiryTime && *promo->ExpiryTime < now;
    if (!isOver) next = CreateItem(promo);
    if (!next) promoList.erase(promoList.begin());
  }
  if (!next) return;
  if (next == currentItem) return RestartItemCycling();
  if (const auto previous = std::exchange(currentItem, next)) previous->Hide();
  next->Show();
  PointerDispatcher::Renew(next);  // who taps now has seen the last one
}

void RotatingPromoItemContainer::ShowAnimationCompleteHandler(PromoItem&) {
  DestroyDiscarded();
  // Starting the wait here and not in ShowNextItem gives the tile its full DisplayTime after the
  // animation.
  RestartItemCycling();
}

void RotatingPromoItemContainer::RestartItemCycling() {
  cycling.Stop();
  if (promoList.size() > 1 && currentItem && Running())
    cycling = StartRoutine(ShowNextAfter(currentItem->DisplayTime()));
}

Routine RotatingPromoItemContainer::ShowNextAfter(float seconds) {
  co_await Seconds(seconds);
  while (Input::Held()) co_await NextFrame();  // a finger that is down may mean what it sees
  ShowNextItem();
}

void RotatingPromoItemContainer::ForceShowFirstItem() {
  const auto first = std::find_if(promoList.begin(), promoList.end(), [](const Promo& promo) {
    return Integration::ValueOr(promo->Data["default"], false);
  });
  if (first == promoList.end()) return;
  // Rotating keeps the order of turns: with C as the default, [A, B, C] becomes [C, A, B].
  std::rotate(promoList.begin(), first, promoList.end());
  if (currentItem) currentItem->Owner().SetActive(false);
  // ShowFirst picks a tile only if there is no current one.
  currentItem = nullptr;
  ShowFirst();
  RestartItemCycling();
}

void RotatingPromoItemContainer::Activate() {
  CarouselItem::Activate();
  RestartItemCycling();
}

void RotatingPromoItemContainer::Deactivate() {
  CarouselItem::Deactivate();
  cycling.Stop();
}

void RotatingPromoItemContainer::OnEnabled() {
  CarouselItem::OnEnabled();
  // Clears currentItem if it was discarded, so that ShowFirst can choose another.
  DestroyDiscarded();
  ShowFirst();
  RestartItemCycling();
}

void RotatingPromoItemContainer::OnDisabled() {
  CarouselItem::OnDisabled();
  cycling.Stop();
  for (const auto& [name, item] : promoItems) item->Owner().SetActive(false);
}

void RotatingPromoItemContainer::UpdatePromotionExpiryTime(CarouselItemType promoType, std::int64_t expirationTime) {
  for (const Promo& promo : promoList) {
    if (promo->Type != promoType) continue;
    // Goes into the record even if there is no tile yet: ShowNextItem tests it, and a tile made
    // later sets its clock by it.
    promo->ExpiryTime = expirationTime;
    if (const auto item = Find(promo)) item->UpdateExpirationTime(expirationTime);
  }
}

void RotatingPromoItemContainer::UpdateActiveCardCollectValues(bool isActive,
                                                               std::optional<std::int64_t> expirationTime) {
  // Kept for CreateItem, which hands both values to tiles made later.
  cardCollectIsActive = isActive;
  cardCollectEnd = expirationTime;
  for (const Promo& promo : promoList) {
    if (promo->Type != CarouselItemType::PromoCardCollect) continue;
    if (const auto item = Find(promo).As<PromoTimedActivatedItem>()) item->UpdateValues(isActive, expirationTime);
  }
}

}  // namespace Vorq::Casino
