#include "casino/features/Feature.h"
#include "casino/views/PromoBigWinnerBonusStateAnimator.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/CasinoWidgetPanel.h"
#include "casino/widgets/ModelWidget.h"
#include "foundation/texts/TallyMeter.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

// Shows the coins that the player's largest win will bring him once more. The tooltip counts them up.
class PromoBigWinnerBonusWidgetButton final : public ModelWidget<CasinoWidgetButton, IPromoBigWinnerBonusModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(coinMeter, lockIcon, stateAnimator));
  }

  void ShowTooltip() override {
    CasinoWidgetButton::ShowTooltip();
    if (coinMeter) coinMeter->SetBalance(coinRollupStartValue, false, false);
    const bool wasFull = std::exchange(playMaximumReachedAnimation, false);
    if (!stateAnimator) return;
    if (wasFull) return stateAnimator->PlayMaximumReachedAnimation(false);
    stateAnimator->PlayCelebrateAnimation(false);
    if (model) stateAnimator->UpdateState(*model);
  }

 protected:
  void OnCreated() override {
    CasinoWidgetButton::OnCreated();
    if (tooltip) tooltip->ComponentShownEvent.Add(this, &PromoBigWinnerBonusWidgetButton::TooltipShownHandler);
  }
  void ListenTo(IPromoBigWinnerBonusModel& promotion) override {
    promotion.CurrentCoinValueIncreasedEvent.AddUnique(
        this, &PromoBigWinnerBonusWidgetButton::CurrentCoinValueIncreasedHandler);
    promotion.PromotionActivatedEvent.AddUnique(this, &PromoBigWinnerBonusWidgetButton::Refresh);
  }
  void ModelUpdateHandler() override {
    Switch(lockIcon, !model->PromotionActive());
    if (stateAnimator) stateAnimator->UpdateState(*model);
    if (coinMeter && !TooltipShowing()) coinMeter->SetBalance(model->CurrentCoinValue(), false, false);
  }

 private:
  void CurrentCoinValueIncreasedHandler(std::int64_t before, std::int64_t) {
    coinRollupStartValue = before;
    playMaximumReachedAnimation = before >= model->MaximumCoinValue();
  }
  void TooltipShownHandler(Foundation::IVisualComponent&) {
    if (model && coinMeter) coinMeter->SetBalance(model->CurrentCoinValue(), true, false);
  }

  Ref<TallyMeter> coinMeter;
  Ref<SceneObject> lockIcon;
  Ref<PromoBigWinnerBonusStateAnimator> stateAnimator;
  std::int64_t coinRollupStartValue = 0;
  bool playMaximumReachedAnimation = false;
};
static const Registered<PromoBigWinnerBonusWidgetButton> registeredPromoBigWinnerBonusWidgetButton;

// The same coins at large. Those of a larger win come flying, and now and then the panel encourages the player.
class PromoBigWinnerBonusWidgetPanel final : public ModelWidget<CasinoWidgetPanel, IPromoBigWinnerBonusModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetPanel::Describe(fields);
    fields(NAMED(activeStateCountdownClock, coinMeter, showInfoPopupButton, stateAnimator));
  }

  bool FocusedState() const override { return focusedState; }
  std::map<UIAnimationPoint, Rect> AnimationPoints() const override {
    return {{UIAnimationPoint::PromoBigWinnerBonusPanelCoinBalance, coinMeter->Owner().EnsureRect().WorldRect()}};
  }

  bool WinningSpinQueued() const override { return winningSpinQueued; }
  void PlayWinningSpinAnimation(float duration) override {
    const bool isQueued = std::exchange(winningSpinQueued, false);
    const bool wasFull = std::exchange(playMaximumReachedAnimation, false);
    coinMeter->SetTallyDuration(duration);
    if (!isQueued || !model || !Running()) return;
    motivateMessage.Stop();
    coinMeter->SetBalance(model->CurrentCoinValue(), !wasFull, false);
    if (wasFull) {
      stateAnimator->PlayMaximumReachedAnimation(false);
    } else {
      stateAnimator->PlayCelebrateAnimation(false);
    }
    stateAnimator->UpdateState(*model);
    focusedState = stateAnimator->TriggeredAnimationPlaying();
    if (!focusedState) MotivateSoon();
  }

 protected:
  void OnCreated() override {
    CasinoWidgetPanel::OnCreated();
    stateAnimator->TriggeredAnimationCompleteEvent.Add(
        this, &PromoBigWinnerBonusWidgetPanel::TriggeredAnimationCompleteHandler);
    if (showInfoPopupButton) {
      showInfoPopupButton->ClickEvent.Add(this, &PromoBigWinnerBonusWidgetPanel::ShowInfoPopupButtonClickHandler);
    }
  }
  // For a win that came while the panel was away no coins will fly any more.
  void OnEnabled() override {
    winningSpinQueued &= IsSpinning();
    ModelWidget::OnEnabled();
  }
  void OnDisabled() override {
    CasinoWidgetPanel::OnDisabled();
    motivateMessage.Stop();
    focusedState = false;
  }
  void ListenTo(IPromoBigWinnerBonusModel& promotion) override {
    promotion.CurrentCoinValueIncreasedEvent.AddUnique(
        this, &PromoBigWinnerBonusWidgetPanel::CurrentCoinValueIncreasedHandler);
    coinMeter->SetBalance(promotion.CurrentCoinValue(), false, false);
  }
  // The last win is shown when its coins arrive. The reels may still turn.
  void ModelUpdateHandler() override {
    CountDown(activeStateCountdownClock, model->PromotionExpiryTime());
    winningSpinQueued &= model->PromotionActive();
    if (!winningSpinQueued) {
      stateAnimator->UpdateState(*model);
      coinMeter->SetBalance(model->CurrentCoinValue(), false, false);
    }
    MotivateSoon();
  }

 private:
  static constexpr float motivateDelay = 20;  // in seconds

  // Or in a bonus: the server tells what that pays before the wheel has stopped.
  static bool IsSpinning() {
    const auto state = ICasinoModel::Instance()->ApplicationStateModel();
    const bool isInBonus =
        state->CurrentGameState().IsInBonus() && !Integration::IGameLayer::Instance()->AllowGameExit();
    return state->SpinActive() || isInBonus;
  }
  // The server may tell of it by itself, or late. The coins of the next spin are others.
  void CurrentCoinValueIncreasedHandler(std::int64_t before, std::int64_t) {
    winningSpinQueued = IsSpinning();
    playMaximumReachedAnimation = before >= model->MaximumCoinValue();
  }
  void TriggeredAnimationCompleteHandler() {
    motivateMessage.Stop();
    focusedState = false;
    FocusedStateChangedEvent(*this);
    MotivateSoon();
  }
  void MotivateSoon() {
    const bool canWinMore = model && model->PromotionActive() && !model->MaximumCoinsReached();
    if (canWinMore && !motivateMessage && Running()) motivateMessage = StartRoutine(ShowMotivateMessageAfterDelay());
  }
  Routine ShowMotivateMessageAfterDelay() {
    co_await Seconds(motivateDelay);
    stateAnimator->PlayMotivateAnimation(true);
  }
  void ShowInfoPopupButtonClickHandler(Foundation::IAnalyticButton&) {
    if (enabledState) WidgetClickEvent(*this);
  }

  Ref<CountdownClock> activeStateCountdownClock;
  Ref<TallyMeter> coinMeter;
  Ref<Foundation::AnalyticButton> showInfoPopupButton;
  Ref<PromoBigWinnerBonusStateAnimator> stateAnimator;
  RoutineHandle motivateMessage;
  bool winningSpinQueued = false, focusedState = false, playMaximumReachedAnimation = false;
};
static const Registered<PromoBigWinnerBonusWidgetPanel> registeredPromoBigWinnerBonusWidgetPanel;

}  // namespace Vorq::Casino
