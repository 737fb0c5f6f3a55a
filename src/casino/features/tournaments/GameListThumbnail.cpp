#include "GameListThumbnail.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static const Registered<GameListThumbnail> registeredGameListThumbnail;

void GameListThumbnail::Describe(Fields& fields) {
  SlotItem::Describe(fields);
  fields(NAMED(nativeThumbnailSize));
}

static void Complete(Ref<SceneObject>& prefab, const Integration::AssetData& view) {
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const bool exists = !prefab && bundles->CheckBundleForPrefabPresence(view.BundleId, view.PrefabName);
  if (exists) prefab = bundles->LoadPrefabFromBundle(view);
}

// What an advert does looks the same on all of them, so they need not name it.
void GameListThumbnail::ResetState() {
  Complete(watchAdIcon.prefab, {"casino_carousel", "Carousel_IntegratedRewardsAds_Popup"});
  Complete(specialAccessBorder.prefab, {"casino_tournaments", "Carousel_Frame_SpecialAccess_TIcon"});
  SlotItem::ResetState();
  FitMarks();  // there may be a new one
}

void GameListThumbnail::FitMarks() {
  if (nativeThumbnailSize.x > 0) ScaleMarks(Owner().EnsureRect().Size().x / nativeThumbnailSize.x);
}

void GameListThumbnail::Unlock() {
  const auto game = CarouselItemData().As<CarouselSlotItemData>();
  if (!game || game->State != game->StateLocked) return;
  game->State = game->StatePlayable;
  ShowUnlocking();
}

void GameListThumbnail::OnPointerClick(const PointerEvent&) {
  const auto game = CarouselItemData().As<CarouselSlotItemData>();
  if (!game || !CarouselItem::ReactsToPointer() || !OnItemClick()) return;
  if (game->State != game->StateLocked) ClickEvent(*game);
}

}  // namespace Vorq::Casino
