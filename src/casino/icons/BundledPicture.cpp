#include "BundledPicture.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;

BundledPicture& BundledPicture::At(SceneObject& place) { return place.Ensure<BundledPicture>(); }

BundledPicture& BundledPicture::Show(SceneObject& place, const Ref<SceneObject>& picture) {
  BundledPicture& self = At(place);
  self.assetData = {};
  self.Replace(picture);
  return self;
}

BundledPicture& BundledPicture::Show(SceneObject& place, const Integration::AssetData& picture) {
  BundledPicture& self = At(place);
  if (self.assetData == picture && self.picture) return self;
  self.assetData = picture;
  self.Replace({});
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const auto status = bundles->CheckBundleLoadedStatus(picture.BundleId);
  if (status == Integration::AssetBundleStatus::Loaded) {
    self.ShowPicture();
  } else if (status != Integration::AssetBundleStatus::Unknown) {
    bundles->ImmediateAssetBundleLoadCompleteEvent.AddUnique(&self, &BundledPicture::LoadCompleteHandler);
    bundles->ImmediatelyLoadAssetBundle(picture.BundleId);
  }
  return self;
}

void BundledPicture::Replace(const Ref<SceneObject>& original) {
  if (picture) picture->Destroy();
  picture = original ? &original->Copy(Owner()) : nullptr;
  if (!picture) return;
  picture->SetActive(true);
  PictureShownEvent(*picture);
}

void BundledPicture::ShowPicture() { Replace(ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(assetData)); }

void BundledPicture::LoadCompleteHandler(const std::string& bundleId, bool loaded) {
  if (bundleId != assetData.BundleId) return;
  ICasinoAssetBundleManager::Instance()->ImmediateAssetBundleLoadCompleteEvent.Remove(
      this, &BundledPicture::LoadCompleteHandler);
  if (loaded) ShowPicture();
}

}  // namespace Vorq::Casino
