/*
 * Moves the winnings from the reel meters into the summary total, and separately rotates a set of
 * messages. Perform resets the label's size, SummaryRollupSequence counts meter by meter, and Rest
 * writes the final sum from the stored totals, so the result does not depend on how far the
 * counting came. The message step finishes at once while its routine loops on until InterruptReset
 * stops it.
 */
#include "HouseSummary.h"

namespace Games::DovCrestle_5R {

static const Registered<HHSummaryScreenRollupDelay> registeredHHSummaryScreenRollupDelay;
static const Registered<HHCycleBonusMessaging> registeredHHCycleBonusMessaging;

// The bill

void HHSummaryScreenRollupDelay::UpdateTextSize(int totalLength) const {
  struct Size {
    float font;
    float scale;  // 0 leaves it as it is
  };
  static constexpr Size sizes[] = {{80, 0},    {70, 2}, {65, 2}, {55, 2.5f}, {50, 2.5f},
                                   {47, 2.5f}, {42, 2}, {39, 2}, {37, 2},    {34, 2}};
  constexpr int first = 7;
  // Lengths 7 to 16 have an entry: 9 digits take sizes[2], font 65 and scale 2. From 17 on the
  // size stays as it was.
  if (totalLength >= first + static_cast<int>(std::size(sizes))) return;
  const Size size = totalLength < first ? Size{100, 0} : sizes[totalLength - first];
  summaryValue->fontSize = size.font;
  if (size.scale > 0) summaryValue->Owner().localScale = {1, size.scale, 1};
}

void HHSummaryScreenRollupDelay::Show(std::int64_t total) const {
  summaryValue->text = Format("{0:n0}", total);
  UpdateTextSize(static_cast<int>(std::to_string(total).size()));
}

void HHSummaryScreenRollupDelay::Perform() {
  summaryValue->fontSize = 100;
  // Short totals leave the scale alone, so a stretch from an earlier run would remain without
  // this.
  summaryValue->Owner().localScale = glm::vec3(1);
  TimedStep::Perform();
}

Routine HHSummaryScreenRollupDelay::SummaryRollupSequence() {
  summaryValue->text = "0";
  std::int64_t total = 0;
  for (size_t i = 0; i < meters.size(); ++i) {
    const auto& step = meters[i];
    if (!step->meter || !step->meter->Running()) continue;
    std::int64_t onSameReel = 0;
    for (size_t next = i + 1; next < meters.size(); ++next) {
      // Only later meters are added, as earlier ones on this label are already counted down. With
      // 300 and 200 on one label it runs from 500 to 200, then to 0.
      if (meters[next]->meter == step->meter) onSameReel += meters[next]->MeterTotalValue;
    }
    std::int64_t remaining = step->MeterTotalValue;
    // A twentieth, rounded down but at least 1, so the loop always ends: 1010 gives twenty ticks
    // of 50 and a last one of 10.
    const std::int64_t tick = std::max<std::int64_t>(remaining / 20, 1);
    while (remaining >= 1) {
      const std::int64_t counted = std::min(tick, remaining);
      remaining -= counted;
      step->meter->text = Format("{0:n0}", remaining + onSameReel);
      Show(total += counted);
      co_await Seconds(timeBetweenTicks);
    }
    step->meter->text = Format("{0:n0}", onSameReel);
    co_await Seconds(1);
  }
}

void HHSummaryScreenRollupDelay::Rest() {
  TimedStep::Rest();
  std::int64_t total = 0;
  for (const auto& step : meters) {
    total += step->MeterTotalValue;
    if (step->meter) step->meter->text = "0";
  }
  Show(total);
}

// The messages

void HHCycleBonusMessaging::ShowMessage(int message) const {
  for (int i = 0; i < static_cast<int>(messagesToCycle.size()); ++i) {
    messagesToCycle[static_cast<size_t>(i)]->SetActive(i == message);
  }
}

void HHCycleBonusMessaging::Perform() {
  StopRoutines();
  // An empty list must not start the routine, which takes a remainder by its size.
  if (!messagesToCycle.empty()) Component::StartRoutine(CycleMessages());
  // The base version is named on purpose: the override would stop the routine just started.
  Step::InterruptReset(true);
}

Routine HHCycleBonusMessaging::CycleMessages() {
  const float time = cycleDelayTime;
  for (size_t message = 0;; message = (message + 1) % messagesToCycle.size()) {
    ShowMessage(static_cast<int>(message));
    co_await Seconds(time);
  }
}

void HHCycleBonusMessaging::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  // No message has index -1, so all are hidden.
  ShowMessage(-1);
  Step::InterruptReset(callDelayFinished);
}

}  // namespace Games::DovCrestle_5R
