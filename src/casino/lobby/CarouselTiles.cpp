/*
 * Makes tiles out of the prefabs in asset bundles. CreateCarouselItem gives a placeholder the
 * record of the real tile and queues the missing bundle. When that has arrived, ReplaceLoadingItem
 * reads the record back from the placeholder and makes the real tile from it.
 */
#include "CarouselTiles.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;

static Ref<CarouselItem> MakeTile(const Integration::AssetData& view, const Counted<CarouselItemData>& data,
                                  SceneObject& below) {
  const auto prefab = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CarouselItem>(view);
  if (!prefab) return {};
  const Ref<CarouselItem> tile = prefab->Owner().Copy(below).Get<CarouselItem>();
  Guard(*tile, "SetDataModel", [&] { tile->SetDataModel(data); });  // the others have their place, too
  return tile;
}

Ref<CarouselItem> CreateCarouselItem(const Counted<CarouselItemData>& data, SceneObject& below,
                                     const std::string& placeholderSuffix, const std::string& placeholder) {
  const auto bundles = ICasinoAssetBundleManager::Instance();
  // The view and the record are passed separately, so that a placeholder can carry the record of
  // another view.
  if (bundles->IsAssetBundleLoaded(data->AssetData.BundleId)) return MakeTile(data->AssetData, data, below);
  bundles->AddAssetBundleToBackgroundLoadQueue(data->AssetData.BundleId);  // the game may have come only now
  return MakeTile(Integration::AssetData::FromId(placeholder + placeholderSuffix), data, below);
}

Ref<CarouselItem> ReplaceLoadingItem(const CarouselItem& loading, const std::string& bundleId) {
  const auto data = loading.CarouselItemData();
  if (data->AssetData.BundleId != bundleId) return {};
  SceneObject& old = loading.Owner();
  const Ref<CarouselItem> tile = MakeTile(data->AssetData, data, *old.Parent());
  // The placeholder goes only after its successor exists, so a missing prefab leaves it standing.
  if (!tile) return {};
  tile->Owner().localPosition = old.localPosition;
  tile->Owner().SetSiblingIndex(old.SiblingIndex());
  // A tile that is scrolled out of sight stays switched off.
  tile->Owner().SetActive(old.Active());
  old.Destroy();
  return tile;
}

}  // namespace Vorq::Casino
