#include "CrashOutBundle.h"

#include "casino/model/ICasinoModel.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

static const Registered<CrashOutBundle> registeredCrashOutBundle;

Ref<CasinoStoreThumbnail> AddCrashOutPack(SceneObject& place, CasinoStoreSaleConfiguration::CrashOutBundle kind,
                                          const ProductData& product, CrashOutType crashOutType) {
  const auto coins =
      ICasinoModel::Instance()->CasinoStoreModel()->GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
  const auto original = CasinoStoreSaleConfiguration::CrashOutTemplate(coins, kind);
  if (!original) return {};
  const Ref<CasinoStoreThumbnail> pack = original->Owner().Copy(place).Get<CasinoStoreThumbnail>();
  pack->SetData(product, {}, {});
  const auto analytic = pack->Get<Integration::ClickAnalytic>();
  if (analytic && crashOutType != CrashOutType::Default) {
    analytic->parameters.Description += "|" + std::string(NameOf(crashOutType));
  }
  return pack;
}

void CrashOutBundle::AddItems(const std::vector<ProductData>& products, CrashOutType crashOutType) {
  for (const auto& item : std::exchange(items, {})) item->Owner().Destroy();
  if (products.size() != bundles.size()) return;
  for (size_t i = 0; i < products.size(); ++i) {
    const auto item =
        AddCrashOutPack(*bundles[i], CasinoStoreSaleConfiguration::CrashOutBundle::Popup, products[i], crashOutType);
    if (!item) return;
    item->ClickEvent.Add(this, &CrashOutBundle::PurchaseHandler);
    items.push_back(item);
  }
}

void CrashOutBundle::PurchaseHandler(Foundation::IAnalyticButton& button) {
  if (const auto item = dynamic_cast<CasinoStoreThumbnail*>(&button)) PurchaseEvent(ProductData(item->ProductData()));
}

}  // namespace Vorq::Casino
