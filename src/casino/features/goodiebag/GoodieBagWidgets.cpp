#include <fmt/format.h>

#include "casino/features/Feature.h"
#include "casino/model/features/IPromoGoodieBagModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/CasinoWidgetPanel.h"
#include "casino/widgets/ModelWidget.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

// Tells what the player's bag holds by now.
class PromoGoodieBagWidgetButton final : public ModelWidget<CasinoWidgetButton, IPromoGoodieBagModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(stateAnimator, coinAmountText, tooltipCountdownClock));
  }

  void ShowTooltip() override {
    if (!model) return;
    CountDown(tooltipCountdownClock, model->ActivePromotionExpiryTime());
    ShowCoins();
    CasinoWidgetButton::ShowTooltip();
  }
  bool AnswerClick() override {
    const bool isActive = model && model->CurrentState() == GoodieBagState::Active;
    if (isActive) ShowTooltip();
    return isActive;
  }

 protected:
  void ModelUpdateHandler() override {
    const bool isActive = model->CurrentState() == GoodieBagState::Active;
    if (isActive && model->ActivePromotionExpiryTime()) SetCountdownTime(*model->ActivePromotionExpiryTime());
    stateAnimator->Play(isActive ? "State_Active" : "State_InActive");
    ShowCoins();
  }

 private:
  void ShowCoins() {
    if (coinAmountText) coinAmountText->SetText("*" + CoinUtils::ConvertNumberToCoinString(model->CoinsEarned()));
  }

  Ref<Animator> stateAnimator;
  Ref<Foundation::TextFieldWrapper> coinAmountText;
  Ref<CountdownClock> tooltipCountdownClock;
};
static const Registered<PromoGoodieBagWidgetButton> registeredPromoGoodieBagWidgetButton;

// Which share of each win goes into the bag, and for how long. A tap on it tells what is in it, or, while the player
// has none, how he gets one.
class PromoGoodieBagWidgetPanel final : public ModelWidget<CasinoWidgetPanel, IPromoGoodieBagModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetPanel::Describe(fields);
    fields(NAMED(stateAnimator, activeStateCountdownClock, bonusPercentText, tooltipText));
  }

  // The spin is over.
  void Enable() override {
    CasinoWidgetPanel::Enable();
    if (std::exchange(winningSpinQueued, false) && Running()) stateAnimator->Play("WinningSpin");
  }

 protected:
  void ModelUpdateHandler() override {
    const GoodieBagState state = model->CurrentState();
    const auto expiry = model->ActivePromotionExpiryTime();
    if (state == GoodieBagState::Active && expiry) {
      bonusPercentText->SetText(fmt::format("{:g}%", model->CurrentBonusPercentage()));
      winningSpinQueued |= currentVisualBalance != model->CoinsEarned();
      currentVisualBalance = model->CoinsEarned();
      tooltipText->SetText(CoinUtils::ConvertNumberToCoinString(currentVisualBalance));
      CountDown(activeStateCountdownClock, expiry);
    }
    if (state != GoodieBagState::Active && state != GoodieBagState::Enabled) return;
    const char* const look = state == GoodieBagState::Active ? "Enabled" : "Disabled";
    if (stateAnimator->CurrentState().name == NameHash(look)) return;
    stateAnimator->Play(look);
    if (state == GoodieBagState::Enabled && tooltip) tooltip->Hide();
  }
  void OnPointerClick(const PointerEvent& event) override {
    if (!model || !enabledState) return;
    if (model->CurrentState() != GoodieBagState::Active) return CasinoWidgetPanel::OnPointerClick(event);
    if (tooltip) tooltip->Show();
  }

 private:
  Ref<Animator> stateAnimator;
  Ref<CountdownClock> activeStateCountdownClock;
  Ref<Foundation::TextFieldWrapper> bonusPercentText, tooltipText;
  double currentVisualBalance = 0;
  bool winningSpinQueued = false;
};
static const Registered<PromoGoodieBagWidgetPanel> registeredPromoGoodieBagWidgetPanel;

}  // namespace Vorq::Casino
