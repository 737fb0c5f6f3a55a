#include "DoubleXpZandorModel.h"
#include "casino/events/server/PromotionEvents.h"
#include "foundation/formats/CasinoUtils.h"

namespace Vorq::Casino {

// From now on experience counts double, for so many minutes.
class DoubleXpZandorActivatedPopup : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("HideCountdown, TimeAddedText", hideCountdown, timeAddedText);
  }

 protected:
  void OnEnabled() override {
    PopupCTAComponent::OnEnabled();
    ICasinoModel::Instance()->DoubleXpZandorModel()->DataUpdateEvent.AddUnique(
        this, &DoubleXpZandorActivatedPopup::ModelUpdateHandler);
    ModelUpdateHandler();
  }

 private:
  void ModelUpdateHandler() {
    const auto model = ICasinoModel::Instance()->DoubleXpZandorModel().As<DoubleXpZandorModel>();
    if (model->ExpiryTime() && !hideCountdown) SetExpirationTime(*model->ExpiryTime());
    const auto duration = model->StartingDuration();
    if (duration && timeAddedText) timeAddedText->SetText(std::to_string(*duration / 60000));
  }

  bool hideCountdown = false;
  Ref<PlaceholderText> timeAddedText;
};
static const Registered<DoubleXpZandorActivatedPopup> registeredDoubleXpZandorActivatedPopup;

// A purchase brings more than the goods, as long as the sale lasts.
class PromoSaleInfoPopup : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("OfferText, PromoText", offerText, promoText);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto sale = eventData.As<TriggerPromoSaleInfoPopupEvent>();
    if (!sale) return;
    if (promoText) promoText->SetText(sale->SalePromoText);
    if (offerText) offerText->SetText(sale->OfferText);
    SetText("Duration", CasinoUtils::AbbreviateTime(sale->StartingDuration / 1000));
    SetExpirationTime(sale->SaleExpiryTime);
  }

 private:
  Ref<Foundation::TextFieldWrapper> offerText, promoText;
};
static const Registered<PromoSaleInfoPopup> registeredPromoSaleInfoPopup;

}  // namespace Vorq::Casino
