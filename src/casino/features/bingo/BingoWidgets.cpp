/*
 * Shows one bingo model in two places: a button with a ball count and tooltips, and a panel with
 * both ball counts, the clock and hints on the bet. ListenTo hooks the model's events, and
 * ModelUpdateHandler writes everything from the model's present values, so event handlers need not
 * carry numbers over. Both views subtract the balls that an animation still has in flight, which
 * others report through WithholdBallsFromNotificationCount.
 */
#include "BingoEvents.h"
#include "BingoViews.h"
#include "casino/icons/NotificationCount.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/CasinoWidgetPanel.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// Counts the balls that the player may draw, or says at which level bingo opens.
class BingoWidgetButton final : public ModelWidget<CasinoWidgetButton, IBingoModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields(NAMED(bingoBallStreamAnimationTarget, lockIcon, unlockLevelTexts, notificationCount));
    fields(NAMED(lockTooltipState, maxBallsTooltipState, playNowTooltipState));
  }

  Rect AnimationTargetBounds() const override {
    // Without a target of its own the button offers the bounds of its base class.
    if (!bingoBallStreamAnimationTarget) return CasinoWidgetButton::AnimationTargetBounds();
    return bingoBallStreamAnimationTarget->EnsureRect().WorldRect();
  }
  void WithholdBallsFromNotificationCount(int balls) override {
    // The number replaces the last one and is not added to it, so a caller passes all that is
    // still to be held back, and 0 at the end.
    withheldBallsCount = balls;
    Refresh();
  }

  // Without a model the button counts as locked.
  bool OpensPanel() const override { return model && model->Unlocked(); }
  // News are that many balls wait, and soon none will fit in.
  void ShowTooltip() override {
    if (!model) return;
    const int balls = model->BingoBallCount();
    // A locked button may show its tooltip at any count, an open one from 40 balls on.
    if (model->Unlocked() && balls < manyBalls) return;
    // One of the three states is switched on. With a maximum of 50, an open button says "play now"
    // at 40 balls and "full" at 50. The states are set before the base class shows the tooltip.
    Switch(lockTooltipState, !model->Unlocked());
    const bool isFull = balls >= model->BingoBallMaximumCount();
    Switch(playNowTooltipState, model->Unlocked() && !isFull);
    Switch(maxBallsTooltipState, model->Unlocked() && isFull);
    CasinoWidgetButton::ShowTooltip();
  }

 protected:
  void ListenTo(IBingoModel& bingo) override {
    bingo.BingoBallRedeemed.AddUnique(this, &BingoWidgetButton::BingoBallRedeemedHandler);
    bingo.BingoLockedStateChanged.AddUnique(this, &BingoWidgetButton::Refresh);
  }
  void ModelUpdateHandler() override {
    // Pending balls count as soon as the model knows them, unless they are withheld. With 5 in
    // hand, 2 pending and 2 withheld the button says 5, and 7 once nothing is withheld.
    const int balls = model->BingoBallCount() + model->BingoBallsPending() - withheldBallsCount;
    // A locked button reports no balls, even if the model holds some.
    if (notificationCount) notificationCount->SetCount(model->Unlocked() ? balls : 0);
    for (const auto& text : unlockLevelTexts) text->SetText(std::to_string(model->UnlockLevel()));
    Switch(lockIcon, !model->Unlocked());
  }
  void OnInputClick() override {
    // A tap on a locked button explains the lock, unless a tooltip is up already. The base class
    // gets the click in either case.
    if (enabledState && model && !model->Unlocked() && !TooltipShowing()) ShowTooltip();
    CasinoWidgetButton::OnInputClick();
  }

 private:
  static constexpr int manyBalls = 40;  // as in BingoModel::AnnounceManyBalls

  void BingoBallRedeemedHandler(int, const BingoBallData&, const std::optional<BingoSquareData>&) { Refresh(); }

  Ref<SceneObject> bingoBallStreamAnimationTarget, lockIcon;
  std::vector<Ref<PlaceholderText>> unlockLevelTexts;
  Ref<NotificationCount> notificationCount;
  Ref<SceneObject> lockTooltipState, maxBallsTooltipState, playNowTooltipState;
  int withheldBallsCount = 0;  // on their way here
};
static const Registered<BingoWidgetButton> registeredBingoWidgetButton;

// The balls, the time that is left for the card, and whether the present bet brings any balls.
class BingoWidgetPanel final : public ModelWidget<CasinoWidgetPanel, IBingoModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetPanel::Describe(fields);
    fields(NAMED(bingoBallStreamAnimationTarget, powerUpBallStreamAnimationTarget, countdownClock));
    fields(NAMED(bingoBallCountText, blackoutBallCountText, addTimeButton, showPopupButton));
    fields(NAMED(betQualifiedAnimator, bestChance, betHigher, betTooLow));
  }

  std::map<UIAnimationPoint, Rect> AnimationPoints() const override {
    std::map<UIAnimationPoint, Rect> points;
    const auto add = [&](UIAnimationPoint point, const Ref<SceneObject>& target) {
      // A target that is not set leaves its point out of the map, so a caller has to look whether
      // the point is there.
      if (target) points[point] = target->EnsureRect().WorldRect();
    };
    add(UIAnimationPoint::BingoWidgetPanelBingoBall, bingoBallStreamAnimationTarget);
    add(UIAnimationPoint::BingoWidgetPanelPowerUpBall, powerUpBallStreamAnimationTarget);
    return points;
  }
  void WithholdBallsFromNotificationCount(int bingoBalls, int powerUpBalls) override {
    // Both numbers are replaced before the one refresh, so the texts do not show a mix of old and
    // new.
    withheldBallsCount = bingoBalls;
    withheldPowerUpBallsCount = powerUpBalls;
    Refresh();
  }

 protected:
  void OnCreated() override {
    CasinoWidgetPanel::OnCreated();
    if (addTimeButton) addTimeButton->ClickEvent.Add(this, &BingoWidgetPanel::AddTimeButtonClickHandler);
    if (showPopupButton) showPopupButton->ClickEvent.Add(this, &BingoWidgetPanel::ShowBingoPopupButtonClickHandler);
  }
  void ListenTo(IBingoModel& bingo) override {
    bingo.BingoBallRedeemed.AddUnique(this, &BingoWidgetPanel::BingoBallRedeemedHandler);
    // A change of odds touches the bet hints alone and needs no refresh of counts and clock.
    bingo.BingoBallRewardOddsChanged.AddUnique(this, &BingoWidgetPanel::BingoBallRewardOddsChangedHandler);
  }
  void ModelUpdateHandler() override {
    // The sum is that of the button, so both show the same number while the same balls are
    // withheld. The power-up balls below have no pending part.
    const int balls = model->BingoBallCount() + model->BingoBallsPending() - withheldBallsCount;
    if (bingoBallCountText) bingoBallCountText->SetText(std::to_string(balls));
    if (blackoutBallCountText)
      blackoutBallCountText->SetText(std::to_string(model->PowerUpBallCount() - withheldPowerUpBallsCount));
    if (countdownClock) ShowTimeOfCard(*countdownClock, *model);
    // A card in the dark begins when the player is ready, not when he buys time.
    if (addTimeButton) addTimeButton->SetActive(model->CurrentState() == BingoState::BaseGame);
    // The event tells of changes, so the present odds are written here as well. Without bet data
    // the hints stay as they are.
    if (const auto odds = model->CurrentBetStopData()) BingoBallRewardOddsChangedHandler(*odds);
  }

 private:
  void BingoBallRedeemedHandler(int, const BingoBallData&, const std::optional<BingoSquareData>&) { Refresh(); }
  void BingoBallRewardOddsChangedHandler(const BingoBetStopData& odds) {
    const float chance = odds.AwardChance;
    if (betQualifiedAnimator && Running()) betQualifiedAnimator->Play(chance > 0 ? "Qualify" : "NonQualify");
    // The three cases do not overlap: a chance of 1 shows bestChance, 0.25 shows betHigher and 0
    // shows betTooLow. The switches are set even when the animator is not played.
    Switch(bestChance, chance >= 1);
    Switch(betHigher, chance > 0 && chance < 1);
    Switch(betTooLow, chance <= 0);
  }
  void AddTimeButtonClickHandler(Foundation::IAnalyticButton&) {
    // The panel does not open the offer itself but queues an event that asks for it.
    Queue(MakeCounted<TriggerBingoExtraChanceOfferPopupEvent>(false));
  }
  void ShowBingoPopupButtonClickHandler(Foundation::IAnalyticButton&) {
    // The press is passed on as a click on the whole widget.
    if (enabledState) WidgetClickEvent(*this);
  }

  Ref<SceneObject> bingoBallStreamAnimationTarget, powerUpBallStreamAnimationTarget;
  Ref<CountdownClock> countdownClock;
  Ref<Foundation::TextFieldWrapper> bingoBallCountText, blackoutBallCountText;
  Ref<Foundation::AnalyticButton> addTimeButton, showPopupButton;
  Ref<Animator> betQualifiedAnimator;
  Ref<SceneObject> bestChance, betHigher, betTooLow;
  int withheldBallsCount = 0, withheldPowerUpBallsCount = 0;  // on their way here
};
static const Registered<BingoWidgetPanel> registeredBingoWidgetPanel;

}  // namespace Vorq::Casino
