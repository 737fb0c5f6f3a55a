#include "DoubleXpZandorModel.h"
#include "base/commands/offers/DoubleXp.h"
#include "base/commands/offers/Store.h"
#include "foundation/formats/CasinoUtils.h"

namespace Vorq::Casino {

// What a purchase would bring on top of the goods: experience that counts double, for example.
class TriggerPromoSaleInfoPopupEvent : public ServerEventData {
 public:
  explicit TriggerPromoSaleInfoPopupEvent(const char* type = ServerCommands::TriggerPromoSaleInfoPopup)
      : ServerEventData(type, EventPriority::TriggerPromoSaleInfoPopup, Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    StartingDuration = ValueOr(data["upToMax"], 0);
    TakeValue(data["offerText"], OfferText);
    TakeValue(data["promoText"], SalePromoText);
    TakeValue(data["expiryTime"], ExpiryTime);
  }

  int StartingDuration = 0;  // of what it brings, at most
  std::string OfferText, SalePromoText;
};
static const ServerEvent<TriggerPromoSaleInfoPopupEvent> saleInfo(ServerCommands::TriggerPromoSaleInfoPopup);

class TriggerDoubleXpZandorSaleInfoPopupEvent final : public TriggerPromoSaleInfoPopupEvent {
 public:
  TriggerDoubleXpZandorSaleInfoPopupEvent()
      : TriggerPromoSaleInfoPopupEvent(ServerCommands::TriggerDoubleXpZandorSaleInfoPopup) {}
};
static const ServerEvent<TriggerDoubleXpZandorSaleInfoPopupEvent> doubleXpSale(
    ServerCommands::TriggerDoubleXpZandorSaleInfoPopup);

class TriggerDoubleXpZandorActivatedPopupEvent final : public ServerEventData {
 public:
  TriggerDoubleXpZandorActivatedPopupEvent()
      : ServerEventData(ServerCommands::TriggerDoubleXpZandorActivatedPopup,
                        EventPriority::TriggerPromoSaleActivatedPopup, Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetBundle("casino_onboarding_doublexpzandor");
    TakeValue(data["duration"], StartingDuration);
  }

  int StartingDuration = 0;
};
static const ServerEvent<TriggerDoubleXpZandorActivatedPopupEvent> doubleXp(
    ServerCommands::TriggerDoubleXpZandorActivatedPopup);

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
    // The server may say only later until when. As long as it has not, the model knows the end of the last time.
    const bool isKnown = model->CurrentState() == DoubleXpZandorState::Active && model->ExpiryTime();
    if (isKnown && !hideCountdown) SetExpirationTime(*model->ExpiryTime());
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
    ShowText("Duration", sale->StartingDuration > 0);  // the server may leave it open
    SetExpirationTime(sale->ExpiryTime);
  }

 private:
  Ref<Foundation::TextFieldWrapper> offerText, promoText;
};
static const Registered<PromoSaleInfoPopup> registeredPromoSaleInfoPopup;

}  // namespace Vorq::Casino
