#include "CrashOutBundle.h"
#include "casino/features/Feature.h"
#include "casino/toasts/ToastBase.h"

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
    if (!itemContainer) return;
    const auto pack = AddCrashOutPack(*itemContainer, CasinoStoreSaleConfiguration::CrashOutBundle::Toast,
                                      offer->ProductData, offer->CrashOutType);
    if (pack) pack->ClickEvent.Add(this, &CrashOutToast::PurchaseHandler);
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
