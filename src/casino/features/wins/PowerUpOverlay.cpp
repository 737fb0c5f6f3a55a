#include "PowerUpOverlay.h"

#include "casino/events/server/PowerUpEvent.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<PowerUpOverlay> registeredPowerUpOverlay;

void PowerUpOverlay::Describe(Fields& fields) {
  PopupCTAComponent::Describe(fields);
  fields("DescriptionText, DismissButton", descriptionText, dismissButton);
}

void PowerUpOverlay::OnCreated() {
  PopupCTAComponent::OnCreated();
  if (dismissButton) dismissButton->ClickEvent.Add(this, &PowerUpOverlay::CloseClickHandler);
}

void PowerUpOverlay::SetData(const Counted<IEventData>& eventData) {
  PopupCTAComponent::SetData(eventData);
  if (const auto offer = eventData.As<PowerUpEvent>()) SetData(offer->PowerUpProductData);
}

void PowerUpOverlay::SetData(const Casino::ProductData& product) {
  SetProductData(product);
  const auto amount = [&](ProductDeliverableType type) {
    const auto goods = product.Deliverables.find(type);
    return goods == product.Deliverables.end() ? std::optional<std::int64_t>() : goods->second.Value;
  };
  const std::int64_t coins = amount(ProductDeliverableType::Coins).value_or(0);
  SetCoinAwardAmount(coins);
  const auto vip = amount(ProductDeliverableType::VipExperience);
  if (!descriptionText) return;
  // Without VIP points it has nothing to say of them. The coins stand in the meter.
  const std::string text = descriptionText->GetText();
  descriptionText->Owner().SetActive(vip || text.find("%DT2%") == text.npos);
  if (!vip) return;
  const std::string withCoins = ReplaceAll(text, "%DT1%", Integration::CoinUtils::ConvertNumberToCoinString(coins));
  descriptionText->SetText(ReplaceAll(withCoins, "%DT2%", std::to_string(*vip)));
}

// It counts each time that it comes.
void PowerUpOverlay::Show(bool autoHide) {
  PopupCTAComponent::Show(autoHide);
  if (!CountsCoins()) PlayCoinBalanceAnimation();
}

void PowerUpOverlay::CTAClickHandler(Foundation::IAnalyticButton&) {
  if (VisualState() == Foundation::ComponentState::Showing) return;  // he has tapped on what it covers
  SetExitCondition(Integration::AnalyticsManager::UIExitCondition::CTA);
  Purchasing(ProductData());
}

}  // namespace Vorq::Casino
