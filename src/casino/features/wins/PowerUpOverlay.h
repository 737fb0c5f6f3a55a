#pragma once

#include "casino/features/Feature.h"

namespace Vorq::Casino {

// After a win, or by itself: so many coins more, for money.
class PowerUpOverlay final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override;
  void SetData(const Counted<IEventData>& eventData) override;
  void SetData(const Casino::ProductData& product);
  using PopupCTAComponent::Show;
  void Show(bool autoHide) override;

  Event<const Casino::ProductData&> Purchasing;

 protected:
  void OnCreated() override;
  void CTAClickHandler(Foundation::IAnalyticButton& button) override;

 private:
  Ref<Foundation::TextFieldWrapper> descriptionText;  // with "%DT1%" for the coins and "%DT2%" for the VIP points
  Ref<Foundation::AnalyticButton> dismissButton;
};

}  // namespace Vorq::Casino
