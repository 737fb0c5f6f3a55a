#include "casino/events/server/OfferEvents.h"
#include "casino/events/server/PromotionEvents.h"
#include "casino/features/Feature.h"
#include "casino/texts/FilledText.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

// Everything in the store comes with more. The field's own text says where the words of the sale go.
class BonusSalePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("BonusPercentTextField", bonusPercentTextField);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto sale = eventData.As<TriggerSaleEvent>();
    if (!sale || !bonusPercentTextField) return;
    if (!authoredText) authoredText = bonusPercentTextField->GetText();
    const bool hasPlace = authoredText->find("%DT%") != std::string::npos;
    Write(bonusPercentTextField, hasPlace ? *authoredText : "%DT%", sale->PromoText);
  }

 private:
  Ref<Foundation::TextFieldWrapper> bonusPercentTextField;
  std::optional<std::string> authoredText;
};
static const Registered<BonusSalePopup> registeredBonusSalePopup;

// What the player has bought today he gets a second time tomorrow.
class BOGOPromoCongratsPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("CoinsTxt, InitialCoinsText", coinsText, initialCoinsText);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto purchase = eventData.As<TriggerBOGOCongratsPopupEvent>();
    if (purchase) Write(coinsText, initialCoinsText, CoinUtils::ConvertNumberToCoinString(purchase->CoinReward));
  }

 private:
  Ref<Foundation::TextFieldWrapper> coinsText;
  std::string initialCoinsText;
};
static const Registered<BOGOPromoCongratsPopup> registeredBOGOPromoCongratsPopup;

static const PopupContent<TriggerBOGORewardPopupEvent> secondTime(
    PopupLayerComponentType::BOGOReward, [](PopupCTAComponent& popup, const TriggerBOGORewardPopupEvent& reward) {
      const std::string coins = CoinUtils::ConvertNumberToCoinString(reward.TotalCoinsAwarded());
      popup.SetText("FreeCoinAmount", coins, true);
      popup.SetText("PurchasedCoinAmount", coins, true);
    });

}  // namespace Vorq::Casino
