/*
 * Turns the values behind picks into text, pictures or climbing coin counts. The display receives
 * the picks and, depending on its pick type, writes multiplied amounts or switches on a picture.
 * For the wheel sub-bonus it also hands the plain base value and both multipliers to the meter on
 * the same label. The meter multiplies them itself and climbs to the result in one to four stages,
 * so its values have to be set before its rollup starts.
 */
#include "FWKPickValues.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::FernoWhisk_5R {

static const Registered<FWKSheet> registeredFWKSheet;
static const Registered<FWKPauseTeaseRollupMeter> registeredFWKPauseTeaseRollupMeter;
static const Registered<FWKLongPickValueDisplay> registeredFWKLongPickValueDisplay;

// The meter

void FWKPauseTeaseRollupMeter::Describe(Fields& fields) {
  TextRollupMeter::Describe(fields);
  fields(NAMED(timeBetweenRollups, rollupSound, rollupTerminator));
}

// Only stores the three factors. The next rollup or reset multiplies them, and nothing on screen
// changes here.
void FWKPauseTeaseRollupMeter::SetFinalDisplayValue(std::int64_t finalBaseValue, std::int64_t betMultiplier,
                                                    int initiations) {
  finalWinBaseValue = finalBaseValue;
  creditsPerLine = betMultiplier;
  bonusInitiations = initiations;
}

// The number of stages hangs on the base value before it is multiplied, so a higher bet doesn't
// change the rhythm. A base value that isn't listed climbs in one go.
int FWKPauseTeaseRollupMeter::Steps() const {
  switch (finalWinBaseValue) {
    case 500:
      return 2;
    case 750:
      return 3;
    case 1000:
    case 1250:
      return 4;
    default:
      return 1;
  }
}

// On the way only the first digits count.
static std::int64_t KeepLeadingDigits(std::int64_t value, int digits) {
  // Widens the unit until no more than the wanted digits are left, then cuts off the rest: 12345
  // with three digits gives unit 100 and 12300. Shorter values stay as they are.
  std::int64_t unit = 1, limit = 1;
  for (int i = 0; i < digits; ++i) limit *= 10;
  while (value / unit >= limit) unit *= 10;
  return value / unit * unit;
}

Routine FWKPauseTeaseRollupMeter::Rollup(float rollupDuration) {
  const int steps = Steps();
  // Base value 1250 with both multipliers at 1 makes four stages with a share of 312. They end at
  // 312, 624, 936 and 1250: the last one takes the whole value, so the remainder of the division
  // isn't lost.
  const std::int64_t value = FinalValue(), share = value / steps;
  for (int step = 1; step <= steps; ++step) {
    const bool isLast = step == steps;
    const std::int64_t start = share * (step - 1), end = isLast ? value : share * step;
    displayStartValue = start;
    displayEndValue = end;
    ValueChanged(start);
    // A stage without a gain, as with a final value of 0, passes without sound, count or tease.
    if (end - start >= 1) {
      rollingUp = true;
      // The sound is stopped only after the last stage, so it may still be playing when the next
      // one begins. It isn't started over it then.
      if (rollupSound && !rollupSound->PlaybackExists()) rollupSound->Play();
      // The duration holds for one stage, not for the whole climb. With a duration of 0 the loop
      // is skipped and the end value appears at once.
      for (float time = 0; time < rollupDuration;) {
        co_await NextFrame();
        time += Clock::FrameTime();
        const double way = std::min(1.0, double(time) / rollupDuration) * static_cast<double>(end - start);
        const std::int64_t now = start + static_cast<std::int64_t>(way);
        // Rounded values are for the way only. The end of a stage is shown to the last digit.
        ShowNext(now == end ? end : KeepLeadingDigits(now, steps == 4 ? 4 : 3));
      }
      ShowNext(end);
      if (isLast && rollupSound) rollupSound->Stop(true);
      if (isLast && rollupTerminator) rollupTerminator->Play();
      co_await Tease();
      // A climb in a single stage gets its tease twice.
      if (steps == 1) co_await Tease();
    }
    if (!isLast) co_await Seconds(timeBetweenRollups);
  }
  while (rollupTerminator && rollupTerminator->PlaybackExists()) co_await NextFrame();
  // The reset stops both sounds, so the loop above first lets the terminator play out.
  InterruptReset(true);
}

Routine FWKPauseTeaseRollupMeter::Tease() {
  const float seconds = AnimationExtensions::PlayFromStart(Get<ClipPlayer>(), "LitValue_RollupTease");
  if (seconds > 0) co_await Seconds(seconds);
}

void FWKPauseTeaseRollupMeter::InterruptReset(bool callDelayFinished) {
  // During a climb this holds the end of the current stage. It has to be the full amount before
  // the base class resets, or an interrupted climb would be left with a part of the win.
  displayEndValue = FinalValue();
  if (ClipPlayer* const player = Get<ClipPlayer>()) player->Stop();
  for (const Ref<AudioHolder>& sound : {rollupSound, rollupTerminator}) {
    if (sound) sound->Stop(true);
  }
  TextRollupMeter::InterruptReset(callDelayFinished);
}

// The display

void FWKLongPickValueDisplay::Describe(Fields& fields) {
  LongPickValueDisplay::Describe(fields);
  fields(NAMED(creditsPerLineForwarder, bonusInitiationsForwarder, pickType));
}

void FWKLongPickValueDisplay::OnStarted() {
  // With other pick types nothing is listened to, and both multipliers stay at 1.
  if (pickType != BonusPickType::WheelSubBonus) return;
  creditsPerLine.Listen(*this, creditsPerLineForwarder, "CreditsPerLine");
  bonusInitiations.Listen(*this, bonusInitiationsForwarder, "Initiations");
}

std::string FWKLongPickValueDisplay::GetTextForPick(int pickIndex, const std::int64_t& pickInfo) const {
  const bool isWorthCoins = pickType == BonusPickType::WheelSubBonus;
  // A multiplier below 1 counts as 1, so the text doesn't drop to zero. A pick of 750 with 2
  // credits per line and 3 initiations is written as 4500.
  const std::int64_t times =
      isWorthCoins ? std::max<std::int64_t>(creditsPerLine, 1) * std::max<int>(bonusInitiations, 1) : 1;
  return LongPickValueDisplay::GetTextForPick(pickIndex, pickInfo * times);
}

void FWKLongPickValueDisplay::UpdateTextAreas(const Picks& pickData) {
  if (pickType == BonusPickType::WheelSubBonus) LongPickValueDisplay::UpdateTextAreas(pickData);
  for (const auto& [index, value] : pickData) {
    const auto display = std::ranges::find(pickDisplays, index, &PickDisplay::pickIndex);
    // Picks for which there is no display are passed over.
    if (display == pickDisplays.end()) continue;
    if (pickType == BonusPickType::WheelBonusChoice) {
      static constexpr std::int64_t fewestGems = 2;
      // The smallest choice, 2, belongs to the first picture, and 4 to the third. A value below 2
      // turns into a huge index through the cast and fails the size check below.
      const auto which = static_cast<size_t>(value - fewestGems);
      if (which < display->textAreas.size() && display->textAreas[which])
        display->textAreas[which]->Owner().SetActive(true);
    } else if (pickType == BonusPickType::WheelSubBonus) {
      for (const Ref<Label>& text : display->textAreas) {
        const auto meter = text ? text->Get<FWKPauseTeaseRollupMeter>() : nullptr;
        // The meter gets the unmultiplied value, because it multiplies by itself and chooses its
        // stages by the base value.
        if (meter) meter->SetFinalDisplayValue(value, creditsPerLine, bonusInitiations);
      }
    }
  }
}

}  // namespace Games::FernoWhisk_5R
