#include "CasinoStoreSaleConfiguration.h"

#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

static const Registered<CasinoStoreSaleConfiguration> registeredCasinoStoreSaleConfiguration;

void CasinoStorePageLook::Describe(Fields& fields) {
  fields(NAMED(PageIdString, PrimaryThumbnailTemplate, PrimaryThumbnailBackgroundTemplate));
  fields(NAMED(SecondaryThumbnailTemplate, SecondaryThumbnailBackgroundTemplate));
  fields(NAMED(ListThumbnailTemplates, ListThumbnailBackgroundTemplates));
}

void CasinoStoreSaleConfiguration::Describe(Fields& fields) {
  fields(NAMED(saleMarqueeTemplate, secondaryDeliverableModuleOverride, crashOutPopupBundleTemplate));
  fields(NAMED(crashOutToastBundleTemplate, pageConfigurations));
}

const CasinoStorePageLook* CasinoStoreSaleConfiguration::FindPage(CasinoStorePage page) const {
  const auto found = std::ranges::find(pageConfigurations, page, &CasinoStorePageLook::CasinoStorePage);
  return found == pageConfigurations.end() ? nullptr : &*found;
}

Ref<CasinoStoreThumbnail> CasinoStoreSaleConfiguration::CrashOutTemplate(const CasinoStoreSectionData& coinStore,
                                                                         CrashOutBundle place) {
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const bool isSale = coinStore.SaleActive && coinStore.SaleConfigurationAssetData;
  if (isSale) {
    const auto sale =
        bundles->LoadPrefabFromBundle<CasinoStoreSaleConfiguration>(*coinStore.SaleConfigurationAssetData);
    const auto own = !sale                            ? Ref<CasinoStoreThumbnail>()
                     : place == CrashOutBundle::Popup ? sale->crashOutPopupBundleTemplate
                                                      : sale->crashOutToastBundleTemplate;
    if (own) return own;
  }
  return bundles->LoadPrefabFromBundle<CasinoStoreThumbnail>(
      {"casino_crashoutpopup", isSale ? "Crashout_CoinBundle_Sale" : "Crashout_CoinBundle_Default"});
}

}  // namespace Vorq::Casino
