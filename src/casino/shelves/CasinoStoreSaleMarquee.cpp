#include "CasinoStoreSaleMarquee.h"

#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<CasinoStoreSaleMarquee> registeredCasinoStoreSaleMarquee;
static const Registered<CasinoStorePromoMarquee> registeredCasinoStorePromoMarquee;
static const Registered<PromoBigWinnerBonusCasinoStoreMarquee> registeredPromoBigWinnerBonusCasinoStoreMarquee;

void CasinoStoreSaleMarquee::Describe(Fields& fields) {
  fields(NAMED(countdownClock, primaryPromoText, secondaryPromoText, ctaButton));
}

void CasinoStoreSaleMarquee::OnCreated() {
  if (ctaButton) ctaButton->ClickEvent.Add(this, &CasinoStoreSaleMarquee::CTAButtonClickedHandler);
}

void CasinoStoreSaleMarquee::SetData(const CasinoStoreSectionData& data) {
  if (data.SaleExpirationTime) UpdateCountdownTimer(*data.SaleExpirationTime);
  const auto write = [&](const Ref<PlaceholderText>& field, const char* key) {
    const auto text = data.SalePromoText.find(key);
    if (field && text != data.SalePromoText.end()) field->SetText(text->second);
  };
  write(primaryPromoText, "default");
  write(secondaryPromoText, "bonus");
}

void CasinoStoreSaleMarquee::UpdateCountdownTimer(std::int64_t expirationTime) {
  CountDown(countdownClock, expirationTime);
}

void CasinoStorePromoMarquee::Describe(Fields& fields) {
  CasinoStoreSaleMarquee::Describe(fields);
  fields(NAMED(stateAnimator));
}

void CasinoStorePromoMarquee::ShowState() {
  if (stateAnimator && Owner().ActiveInScene()) stateAnimator->Play(promotionActive ? "Activated" : "Deactivated");
}

void CasinoStorePromoMarquee::UpdatePromotionState(bool promoActive, std::optional<std::int64_t> expirationTime) {
  promotionActive = promoActive;
  ShowState();
  if (expirationTime) UpdateCountdownTimer(*expirationTime);
}

void PromoBigWinnerBonusCasinoStoreMarquee::Describe(Fields& fields) {
  CasinoStoreSaleMarquee::Describe(fields);
  fields(NAMED(coinAwardText, stateAnimator));
}

void PromoBigWinnerBonusCasinoStoreMarquee::UpdateActivePromotionValues(const IPromoBigWinnerBonusModel& promotion) {
  const std::int64_t coins = promotion.CurrentCoinValue();
  if (coinAwardText) coinAwardText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(coins));
  if (stateAnimator) stateAnimator->UpdateState(promotion);
  if (promotion.PromotionExpiryTime()) UpdateCountdownTimer(*promotion.PromotionExpiryTime());
}

}  // namespace Vorq::Casino
