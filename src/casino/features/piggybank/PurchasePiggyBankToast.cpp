#include "casino/features/Feature.h"
#include "casino/shelves/ProductDetails.h"
#include "casino/toasts/ToastBase.h"

namespace Vorq::Casino {

// The bank is full, or its time is nearly up. A tap buys it out.
class PurchasePiggyBankToast final : public ToastBase {
 public:
  void Describe(Fields& fields) override {
    ToastBase::Describe(fields);
    fields("ProductDetails", productDetails);
  }

  void SetDataModel(const ToastData& toastData) override {
    ToastBase::SetDataModel(toastData);
    const auto bank = toastData.Data.As<ProductToastData>();
    if (bank && productDetails) productDetails->SetData(bank->ProductData);
  }

 private:
  Ref<ProductDetails> productDetails;
};
static const Registered<PurchasePiggyBankToast> registeredPurchasePiggyBankToast;

}  // namespace Vorq::Casino
