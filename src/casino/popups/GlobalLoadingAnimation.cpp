#include "GlobalLoadingAnimation.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static const Registered<GlobalLoadingAnimation> registeredGlobalLoadingAnimation;

void GlobalLoadingAnimation::OnCreated() {
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  if (const auto clear = bundles->LoadPrefabFromBundle({"casino_shared_prefabs", "Loader_ScreenClear"})) {
    background = clear->Copy(Owner()).Get<ScreenDim>();
  }
  if (const auto spinner = bundles->LoadPrefabFromBundle({"casino_shared_prefabs", "Loader_LoadingSpinner"})) {
    loadingAnimation = spinner->Copy(Owner()).Get<Foundation::AnimatedComponent>();
  }
}

void GlobalLoadingAnimation::Show() {
  if (background) background->Show();
  if (loadingAnimation) loadingAnimation->Show();
}

void GlobalLoadingAnimation::Hide() {
  if (background && background->ShownOrShowing()) background->Hide();
  if (loadingAnimation) loadingAnimation->Hide();
}

}  // namespace Vorq::Casino
