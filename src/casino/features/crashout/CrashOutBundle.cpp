#include "CrashOutBundle.h"

#include "casino/model/ICasinoModel.h"
#include "casino/shelves/CasinoStoreSaleConfiguration.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

static const Registered<CrashOutBundle> registeredCrashOutBundle;

void CrashOutBundle::AddItems(const std::vector<ProductData>& products, CrashOutType crashOutType) {
  for (const auto& item : std::exchange(items, {})) item->Owner().Destroy();
  if (products.size() != bundles.size()) return;
  const auto coins =
      ICasinoModel::Instance()->CasinoStoreModel()->GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
  const auto pack =
      CasinoStoreSaleConfiguration::CrashOutTemplate(coins, CasinoStoreSaleConfiguration::CrashOutBundle::Popup);
  if (!pack) return;
  for (size_t i = 0; i < products.size(); ++i) {
    const Ref<CasinoStoreThumbnail> item = pack->Owner().Copy(*bundles[i]).Get<CasinoStoreThumbnail>();
    item->ClickEvent.Add(this, &CrashOutBundle::PurchaseHandler);
    item->SetData(products[i], {}, {});
    const auto analytic = item->Get<Integration::ClickAnalytic>();
    if (analytic && crashOutType != CrashOutType::Default) {
      analytic->parameters.Description += "|" + std::string(NameOf(crashOutType));
    }
    items.push_back(item);
  }
}

void CrashOutBundle::PurchaseHandler(Foundation::IAnalyticButton& button) {
  if (const auto item = dynamic_cast<CasinoStoreThumbnail*>(&button)) PurchaseEvent(ProductData(item->ProductData()));
}

}  // namespace Vorq::Casino
