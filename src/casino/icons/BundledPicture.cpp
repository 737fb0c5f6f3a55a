#include "BundledPicture.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Integration::ICasinoAssetBundleManager;

void BundledPicture::Show(SceneObject& place, const Integration::AssetData& picture) {
  const Ref<BundledPicture> known = place.Get<BundledPicture>();
  BundledPicture& self = known ? *known : place.Add<BundledPicture>();
  self.assetData = picture;
  const auto bundles = ICasinoAssetBundleManager::Instance();
  const auto status = bundles->CheckBundleLoadedStatus(picture.BundleId);
  if (status == Integration::AssetBundleStatus::Unknown) return;
  if (status == Integration::AssetBundleStatus::Loaded) return self.ShowPicture();
  bundles->ImmediateAssetBundleLoadCompleteEvent.AddUnique(&self, &BundledPicture::LoadCompleteHandler);
  bundles->ImmediatelyLoadAssetBundle(picture.BundleId);
}

void BundledPicture::ShowPicture() {
  if (const auto picture = ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle(assetData)) {
    picture->Copy(Owner());
  }
}

void BundledPicture::LoadCompleteHandler(const std::string& bundleId, bool loaded) {
  if (bundleId != assetData.BundleId) return;
  ICasinoAssetBundleManager::Instance()->ImmediateAssetBundleLoadCompleteEvent.Remove(
      this, &BundledPicture::LoadCompleteHandler);
  if (loaded) ShowPicture();
}

}  // namespace Vorq::Casino
