#include "casino/features/Feature.h"
#include "casino/shelves/CasinoStoreSaleConfiguration.h"
#include "casino/toasts/ToastBase.h"
#include "network/analytics/ClickAnalytic.h"

namespace Vorq::Casino {

// One pack of coins for somebody who runs out of them. Only its own button buys it.
class CrashOutToast final : public ToastBase {
 public:
  void Describe(Fields& fields) override {
    ToastBase::Describe(fields);
    fields("CloseButton, FirstTimeOffer, QuickReload, ItemContainer", closeButton, firstTimeOffer, quickReload,
           itemContainer);
  }

  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    const auto offer = toastData.Data.As<CrashOutToastData>();
    if (!offer) return;
    if (firstTimeOffer) firstTimeOffer->SetActive(offer->CrashOutType == CrashOutType::FirstTimeOffer);
    if (quickReload) quickReload->SetActive(offer->CrashOutType == CrashOutType::QuickReload);
    const auto coins =
        ICasinoModel::Instance()->CasinoStoreModel()->GetCasinoStoreSectionData(CasinoStoreSection::CoinStore);
    const auto pack =
        CasinoStoreSaleConfiguration::CrashOutTemplate(coins, CasinoStoreSaleConfiguration::CrashOutBundle::Toast);
    if (!pack || !itemContainer) return;
    const Ref<CasinoStoreThumbnail> item = pack->Owner().Copy(*itemContainer).Get<CasinoStoreThumbnail>();
    item->ClickEvent.Add(this, &CrashOutToast::PurchaseHandler);
    item->SetData(offer->ProductData, {}, {});
    const auto analytic = item->Get<Integration::ClickAnalytic>();
    if (analytic && offer->CrashOutType != CrashOutType::Default)
      analytic->parameters.Description += "|" + std::string(NameOf(offer->CrashOutType));
  }

 protected:
  void OnCreated() override {
    ToastBase::OnCreated();
    if (closeButton) closeButton->ClickEvent.Add(this, &CrashOutToast::CloseHandler);
  }
  void OnInputClick() override {}

 private:
  void PurchaseHandler(Foundation::IAnalyticButton&) { ToastBase::OnInputClick(); }
  void CloseHandler(Foundation::IAnalyticButton&) { Hide(); }

  Ref<Foundation::AnalyticButton> closeButton;
  Ref<SceneObject> firstTimeOffer, quickReload, itemContainer;
};
static const Registered<CrashOutToast> registeredCrashOutToast;

}  // namespace Vorq::Casino
