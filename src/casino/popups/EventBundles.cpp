#include "EventBundles.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

// That of the view comes first.
static std::vector<std::string> BundlesOf(const IEventData& event) {
  std::vector<std::string> bundles = event.AssetBundleDependencies();
  if (const auto view = event.AssetData()) bundles.insert(bundles.begin(), view->BundleId);
  return bundles;
}

std::vector<std::string> EventBundles::Missing(const IEventData& event) {
  std::vector<std::string> missing = BundlesOf(event);
  std::erase_if(missing, [](const std::string& bundle) {
    if (bundle == "application") return true;
    const auto status = Integration::ICasinoAssetBundleManager::Instance()->CheckBundleLoadedStatus(bundle);
    return status == Integration::AssetBundleStatus::Loaded || status == Integration::AssetBundleStatus::Unknown;
  });
  return missing;
}

bool EventBundles::Needs(const IEventData& event, const std::string& bundle) {
  const std::vector<std::string> bundles = BundlesOf(event);
  return std::ranges::find(bundles, bundle) != bundles.end();
}

}  // namespace Vorq::Casino
