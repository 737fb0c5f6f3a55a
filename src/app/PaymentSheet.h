#pragma once

#include "foundation/buttons/AnalyticButton.h"

namespace App {

// Stands in for the sheet on which the app store of a device asks its customer to pay. Here nobody pays with more than
// a tap.
class PaymentSheet final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(product, price, payButton, cancelButton)); }

  using Answer = std::function<void(bool pays)>;
  void Ask(const std::string& storeId, Answer answer);

 protected:
  void OnCreated() override;
  void LateUpdate() override;

 private:
  void PayHandler(Foundation::IAnalyticButton&) { Close(true); }
  void CancelHandler(Foundation::IAnalyticButton&) { Close(false); }
  void Close(bool pays);

  Ref<Label> product, price;
  Ref<Foundation::AnalyticButton> payButton, cancelButton;
  Answer answer;
};

}  // namespace App
