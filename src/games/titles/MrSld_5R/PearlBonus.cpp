/*
 * Runs the pearl pick from laying out the buttons to judging the total win. Moving the buttons
 * gives each pearl button its row, and the arrow step later reads that row, so the move has to
 * come first. Pick values go from the display to the rollup steps, which must have them before
 * they perform. The threshold conditional stands apart: it listens to the total win and the bet,
 * and reports when its answer changes.
 */
#include "PearlBonus.h"

#include "games/core/data/ShortCoins.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::MrSld_5R {

static const Registered<PearlSymbolLocationsController> registeredPearlSymbolLocationsController;
static const Registered<PearlPickButton> registeredPearlPickButton;
static const Registered<PearlBonusDelayedMovePickButtons> registeredPearlBonusDelayedMovePickButtons;
static const Registered<DelayedEnablePickButtonArrows> registeredDelayedEnablePickButtonArrows;
static const Registered<DelayedRollupWinAmount> registeredDelayedRollupWinAmount;
static const Registered<PearlBonusPickValueDisplay> registeredPearlBonusPickValueDisplay;
static const Registered<PearlBonusWinThresholdConditional> registeredPearlBonusWinThresholdConditional;
static const Registered<PearlBonusPickValueDataHolder> registeredPearlBonusPickValueDataHolder;

// The shells

void PearlBonusDelayedMovePickButtons::Perform() {
  // Rows from the last layout are forgotten before the base class assigns new ones. A button that
  // gets no place keeps -1, and EnableArrow then shows no arrow on it.
  for (const auto& button : pickButtonContainer->PickButtons()) {
    if (const auto pearl = button.As<PearlPickButton>()) pearl->SetPosition(-1);
  }
  DelayedMovePickButtons::Perform();
}

// Needs an index within PickButtons(), as it is not checked here. Buttons of another type are
// moved by the base class but have no row to remember.
void PearlBonusDelayedMovePickButtons::SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) {
  DelayedMovePickButtons::SetButtonPosition(buttonIndex, symbolLocation);
  const auto button = pickButtonContainer->PickButtons()[static_cast<size_t>(buttonIndex)];
  if (const auto pearl = button.As<PearlPickButton>()) pearl->SetPosition(symbolLocation.row);
}

// Their arrows

void PearlPickButton::Describe(Fields& fields) {
  PickButtonPresentation::Describe(fields);
  fields(NAMED(upArrow, downArrow, arrowIdleAnimation));
}

void PearlPickButton::EnableArrow() {
  // Row 0 takes the up arrow and row 2 the down arrow. In the middle row chance decides: Range
  // leaves out its upper end, so it gives 0 or 1, and doubled that is row 0 or 2.
  const int anyway = rowPositionIndex == 1 ? 2 * Random::Shared().Range(0, 2) : rowPositionIndex;
  // With -1 neither comparison below holds, so both arrows are switched off.
  const int row = Picked() ? -1 : anyway;  // it is open already
  EnableAndStartAnimation(upArrow, row == 0);
  EnableAndStartAnimation(downArrow, row == 2);
}

void PearlPickButton::DisableArrow() {
  EnableAndStartAnimation(upArrow, false);
  EnableAndStartAnimation(downArrow, false);
}

// Without the arrow or the clip it logs which references are there and changes nothing. Without a
// usable clip on the player, the arrow is still switched on or off but does not move.
void PearlPickButton::EnableAndStartAnimation(const Ref<SceneObject>& arrow, bool enable) const {
  if (!arrow || !arrowIdleAnimation) {
    const auto exists = [](bool is) { return is ? "True" : "False"; };
    return Platform::Log::Error(std::string("Mari Solde - Null reference. obj -") + exists(bool(arrow)) +
                                " upArrow - " + exists(bool(upArrow)) + " downArrow - " + exists(bool(downArrow)) +
                                " arrowIdleAnimation - " + exists(bool(arrowIdleAnimation)));
  }
  arrow->SetActive(enable);
  const Ref<ClipPlayer> animation = arrow->Get<ClipPlayer>();
  if (!AnimationExtensions::EnsureClip(animation, arrowIdleAnimation)) return;
  if (enable) {
    animation->Play(arrowIdleAnimation->name);
  } else {
    // Puts the arrow back to the start of its clip, so that it does not keep a pose from the
    // middle of the movement.
    AnimationExtensions::SampleAnimationWithoutPlaying(animation, arrowIdleAnimation, 0);
  }
}

void DelayedEnablePickButtonArrows::Perform() {
  for (const auto& button : pickButtons->PickButtons()) {
    const auto pearl = button.As<PearlPickButton>();
    if (pearl) enableArrows ? pearl->EnableArrow() : pearl->DisableArrow();
  }
  Finish();
}

// What the pearls pay

void PearlBonusPickValueDisplay::UpdatePickValueData(const Picks& picksData) {
  // A pick without a display is passed over. Where two displays share an index, the first one gets
  // the value.
  for (const auto& [index, value] : picksData) {
    const auto display = std::ranges::find(pickDisplays, index, &TextAreaPickDisplay::pickIndex);
    if (display != pickDisplays.end() && display->rollupWinAmount) display->rollupWinAmount->SetPickValue(value);
  }
}

void DelayedRollupWinAmount::Describe(Fields& fields) {
  fields(NAMED(meter, dimMeter, buttonPickedCondition, rollupDuration, timeBetweenRollupSteps, rollupStepDelays));
}

// The dim text is written right away, but this does not make it visible: Rest switches its owner
// on.
void DelayedRollupWinAmount::SetPickValue(std::int64_t value) {
  pickValue = value;
  if (!dimMeter) return;
  dimMeter->text = ShortCoins(value);
}

void DelayedRollupWinAmount::Perform() {
  // A shell that was left, or a value below 1, has nothing to count, so the step ends without the
  // timed part.
  const bool isLeft = buttonPickedCondition && !buttonPickedCondition->Passes();
  if (pickValue < 1 || isLeft) return Finish();
  TimedStep::Perform();
}

Routine DelayedRollupWinAmount::DelayForTime() {
  // The upper end is left out, so there are 1 to 4 steps. With the default times each takes 2 + 1
  // seconds, which makes 3 to 12 seconds in all.
  const int steps = Random::Shared().Range(1, 5);
  if (!meter) co_return;
  // Zero is set a frame before the meter is switched on, so that the count starts from there.
  meter->SetValue(0);
  co_await NextFrame();
  meter->Owner().SetActive(true);
  for (int i = 0; i < steps; ++i) {
    // The list may be shorter than the number of steps: the later steps then count without an
    // extra flow.
    if (i < static_cast<int>(rollupStepDelays.size())) rollupStepDelays[i]->PerformDelayAction({});
    // The division drops the remainder, so the last step takes the value itself. With 1000 in 3
    // steps the meter goes to 333, 666 and then 1000.
    meter->ChangeValue(i == steps - 1 ? pickValue : pickValue / steps * (i + 1));
    meter->RollupToChangedValue(rollupDuration);
    co_await Seconds(rollupDuration + timeBetweenRollupSteps);
  }
}

// Sets the whole value at once, however far the count had come, so a picked shell ends on its full
// amount. A shell whose condition fails gets its dim label instead.
void DelayedRollupWinAmount::Rest() {
  TimedStep::Rest();
  if (buttonPickedCondition && buttonPickedCondition->Passes()) {
    if (!meter) return;
    meter->SetValue(pickValue);
    meter->Owner().SetActive(true);
  } else if (dimMeter) {
    dimMeter->Owner().SetActive(true);
  }
}

// Whether they were worth it

void PearlBonusWinThresholdConditional::Describe(Fields& fields) {
  fields(NAMED(betForwarder, thresholdValue, thresholdType, bonusBetPremium, bonusBetActiveCondition));
}

void PearlBonusWinThresholdConditional::OnCreated() {
  if (betForwarder) betForwarder->ForwardBetInfo.Add(this, &PearlBonusWinThresholdConditional::OnBetInfoReceived);
}

// Divides the win by the bet and compares the result with the threshold. Until a bet is known no
// comparison passes, not even LessThan, and nothing is divided by zero. For a threshold of 10 and
// a premium of 1.5, the limit is 15 while the premium counts: a win of 1200 on a bet of 100 gives
// 12, which is LessThan 15 but not LessThan 10. A premium without a condition counts at all times.
bool PearlBonusWinThresholdConditional::Passes() const {
  if (betAmount <= 0) return false;
  const bool countsMore = bonusBetPremium > 0 && (!bonusBetActiveCondition || bonusBetActiveCondition->Passes());
  const double threshold = countsMore ? thresholdValue * bonusBetPremium : thresholdValue;
  const double ratio = static_cast<double>(pickBonusWin) / static_cast<double>(betAmount);
  switch (thresholdType) {
    case ThresholdType::LessThan:
      return ratio < threshold;
    case ThresholdType::GreaterThen:
      return ratio > threshold;
    case ThresholdType::Equal:
      return ratio == threshold;
    case ThresholdType::NotEqual:
      return ratio != threshold;
    case ThresholdType::LessThenOrEqual:
      return ratio <= threshold;
    case ThresholdType::GreaterThenOrEqual:
      return ratio >= threshold;
  }
  return false;
}

// Takes either of the two amounts by reference, so that a new win and a new bet share one check.
// The event goes out only if the answer flips. With a bet of 100 and LessThan 10, a win that grows
// from 900 to 1100 reports false, and one from 1100 to 1200 reports nothing.
void PearlBonusWinThresholdConditional::Change(std::int64_t& value, std::int64_t newValue) {
  const bool before = Passes();
  value = newValue;
  if (Passes() != before) ConditionChangedEvent(!before);
}

void PearlBonusWinThresholdConditional::UpdateTotalPickWin(std::int64_t win) { Change(pickBonusWin, win); }

void PearlBonusWinThresholdConditional::OnBetInfoReceived(const IBetInfo& betInfo) {
  Change(betAmount, betInfo.TotalWager);
}

}  // namespace Games::MrSld_5R
