/*
 * Shows what has been won and counts up to it. The owner fills currentSpin and announces a bet
 * with BeginBet or ReopenBet; TakeReply then keeps a tally of the whole bet, from which
 * PlayWinAnimation raises currentSpin where it leaves out earlier wins. The count, the fade and
 * the blinking are separate routines, and each is stopped before it is started anew. A count ends
 * in Complete, which writes the final amount and raises RollupCompleteEvent, whether it ran out or
 * was cut short.
 */
#include "DashWinMeter.h"

#include "engine/scenes/RectTransform.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Cabinet {

using Integration::CoinUtils;

static const Registered<DashWinMeter> registeredDashWinMeter;

void DashWinMeter::Describe(Fields& fields) {
  fields(NAMED(winText, winMeterContainer, winMeterAnimator, defaultWinThresholds));
}

void DashWinMeter::SetParts(Ref<Label> text, Ref<SceneObject> container, Ref<WinMeterAnimator> animator,
                            Ref<WinThresholds> thresholds) {
  winText = text;
  winMeterContainer = container;
  winMeterAnimator = animator;
  AddWinThresholds(thresholds);
}

void DashWinMeter::OnCreated() {
  AddWinThresholds(defaultWinThresholds);
  if (winText && Winnings() == 0) winText->text.clear();  // a machine may open with what it has paid
}

// A count cannot go on where nobody sees it.
void DashWinMeter::OnDisabled() {
  // Complete clears this flag, so a count that is already over doesn't report its end again here.
  if (!winAnimationActive) return;
  count.Stop();
  Complete(true);
}

std::int64_t DashWinMeter::Winnings() const {
  return static_cast<std::int64_t>(incrementScore ? currentSpin.TotalWinnings : currentSpin.SpinWinnings);
}

std::int64_t DashWinMeter::StartAmount() const {
  // With incrementScore the count goes on from the earlier winnings: a total of 500 with 120 from
  // this spin starts at 380. Otherwise both amounts are the same and it starts at 0.
  return std::max<std::int64_t>(0, Winnings() - static_cast<std::int64_t>(currentSpin.SpinWinnings));
}

int DashWinMeter::ThresholdOf(std::int64_t totalWager) const {
  // The reply's own threshold is the fallback: without a list, without a bet to measure the win
  // against, or when the list has no match.
  if (winThresholds.empty() || totalWager <= 0) return currentSpin.WinThreshold;
  const auto threshold =
      winThresholds.back()->GetWinThreshold(static_cast<double>(totalWager), currentSpin.SpinWinnings);
  return threshold ? threshold->winThresholdId : currentSpin.WinThreshold;
}

// A reply that says once more what came before brings no coins.
void DashWinMeter::TakeReply(std::int64_t win, std::int64_t coins, std::int64_t toldBefore) {
  // A negative balance means it is unknown: nothing counts as received and coinsBefore keeps the
  // last known value.
  const std::int64_t received = coins < 0 ? 0 : coins - std::exchange(coinsBefore, coins);
  // The win includes what a bonus has told before, so that part is taken out first. With 150
  // tallied, a win of 80 that includes 50 already told, and 80 coins received, the tally goes to
  // 100 and then to 180.
  if (received > 0 && !isNewBet) wonByBet -= toldBefore;
  wonBefore = wonByBet;
  // The first reply of a bet counts in full, whatever the balance did. Later ones count up to the
  // coins received, so a repeated reply with an unchanged balance adds 0.
  wonByBet += std::exchange(isNewBet, false) ? win : std::min(win, std::max<std::int64_t>(0, received));
  leftOut = 0;
}

// Not every server says with a bonus what the spin and other bonuses have won before. A bonus may count bit by bit, and
// one of them again when the player stops it.
void DashWinMeter::AddWhatCameBefore() {
  if (useMultiplierInWinMeter || currentSpin.IsPart) return;
  const std::int64_t told = Winnings();
  // With 100 won before and a reply that tells 50 as both spin and total, 100 is left out and the
  // total becomes 150. The largest gap is kept until the next reply, because a bonus that counts
  // in steps raises its own total and would make the gap look smaller. The tally of the bet is the
  // upper limit, so a second pass cannot add the same coins twice.
  leftOut = std::max(leftOut, wonBefore + static_cast<std::int64_t>(currentSpin.SpinWinnings) - told);
  const std::int64_t all = std::min(told + leftOut, wonByBet);
  if (all > told) (incrementScore ? currentSpin.TotalWinnings : currentSpin.SpinWinnings) = static_cast<double>(all);
}

float DashWinMeter::PlayWinAnimation(std::int64_t totalWager) {
  AddWhatCameBefore();
  // The flag is read first, so it is used up by this call even if the roll-up is skipped for
  // another reason.
  const bool isSkipped = std::exchange(ignoreNextRollup, false) || rollupDisabled || currentSpin.SpinWinnings <= 0;
  float duration = 0;
  if (!isSkipped && Running()) {
    duration = winMeterAnimator ? winMeterAnimator->PlayWinAnimation(ThresholdOf(totalWager)) : 0;
    winAnimationActive = true;
    fade.Stop();
    fade = StartRoutine(Fade(1, 0.15f, 0));
    count.Stop();
    count = StartRoutine(CoinUtils::IterateCoinChange(*winText, StartAmount(), Winnings(), duration,
                                                      {this, &DashWinMeter::CountedHandler}, CoinUtils::Ease::None, "",
                                                      "", useMultiplierInWinMeter));
    RollupStartedEvent(duration);
    return duration;
  }
  // A skipped roll-up leaves the label as it is; a meter that isn't running shows the amount at
  // once. Both still raise the start and the end, so listeners get the pair.
  if (!isSkipped) ShowWinnings();
  RollupStartedEvent(0);
  RollupCompleteEvent(false);
  return 0;
}

void DashWinMeter::Complete(bool interrupted) {
  winAnimationActive = false;
  ShowAmount(Winnings());
  RollupCompleteEvent(interrupted);
}

void DashWinMeter::InterruptRollup() {
  // The animator is stopped even when no count is active; the end is reported only for an active
  // one.
  if (winMeterAnimator) winMeterAnimator->StopWinAnimation();
  if (!winAnimationActive) return;
  count.Stop();
  Complete(true);
}

void DashWinMeter::SlamRollup() {
  fade.Stop();
  SetAlpha(Winnings() > 0 ? 1.0f : 0.0f);
  if (winMeterAnimator) winMeterAnimator->StopWinAnimation();
  count.Stop();
  // Unlike InterruptRollup this completes without asking whether a count is active, so
  // RollupCompleteEvent is raised on every call.
  Complete(true);
}

void DashWinMeter::ShowAmount(std::int64_t amount) {
  winText->text = CoinUtils::ConvertNumberToCoinString(amount) + (useMultiplierInWinMeter ? "x" : "");
}

void DashWinMeter::ShowWinnings() {
  fade.Stop();
  SetAlpha(1);
  ShowAmount(Winnings());
}

// Only makes the text transparent; the amount stays in the label.
void DashWinMeter::Clear() {
  fade.Stop();
  SetAlpha(0);
}

void DashWinMeter::SetAlpha(float alpha) { winText->color.a = alpha; }

void DashWinMeter::FadeOut() {
  fade.Stop();
  if (Running()) {
    fade = StartRoutine(Fade(0, 0.5f, 0.5f));
  } else {
    SetAlpha(0);
  }
}

Routine DashWinMeter::Fade(float alpha, float duration, float delay) {
  // The starting alpha is taken before the delay. The last step sets the target itself, since the
  // loop ends before it gets there.
  const float before = winText->color.a;
  if (delay > 0) co_await Seconds(delay);
  for (float elapsed = 0; elapsed < duration; elapsed += Clock::FrameTime()) {
    SetAlpha(std::lerp(before, alpha, elapsed / duration));
    co_await NextFrame();
  }
  SetAlpha(alpha);
}

// Without a duration it blinks until it is told to stop.
void DashWinMeter::Flash(bool flash, float interval, float flashDuration) {
  // Blinking may be stopped while the label is switched off, so it is switched on again in any
  // case.
  blink.Stop();
  winText->Owner().SetActive(true);
  if (flash) blink = StartRoutine(Blink(interval, flashDuration));
}

Routine DashWinMeter::Blink(float interval, float flashDuration) {
  const double end = flashDuration > 0 ? Clock::Now() + flashDuration : HUGE_VAL;
  while (Clock::Now() < end) {
    // The end is checked between intervals, so blinking can run over: with 0.5 s and a duration of
    // 1.2 s it switches at 0.5, 1.0 and 1.5 s, then stays on.
    co_await Seconds(interval);
    winText->Owner().SetActive(!winText->Owner().Active());
  }
  winText->Owner().SetActive(true);
}

Rect DashWinMeter::Bounds() const {
  return winMeterContainer && winMeterContainer->Rect() ? winMeterContainer->Rect()->WorldRect() : Rect();
}

void DashWinMeter::AddWinThresholds(Ref<WinThresholds> thresholds) {
  if (!thresholds || std::find(winThresholds.begin(), winThresholds.end(), thresholds) != winThresholds.end()) return;
  // Goes before the first entry of higher priority and so behind its equals: of two with priority
  // 5, the one added later is last and is the one ThresholdOf uses.
  const auto place = std::find_if(winThresholds.begin(), winThresholds.end(),
                                  [&](const auto& each) { return each->priority > thresholds->priority; });
  winThresholds.insert(place, thresholds);
}

}  // namespace Vorq::Cabinet
