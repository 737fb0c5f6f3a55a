/*
 * Plays a reaction whose size follows the win. The win arrives through SetParameter, by a direct
 * call or from winSender, and is only stored; Perform turns it into a threshold group and then
 * into one delay of that group. The lookup relies on the ascending order that OnCreated gives the
 * groups. Perform and ReactionOver share currentDelay, the reaction now running, while lastDelay
 * outlives it so that the next choice can avoid it.
 */
#include "WinReactionDelay.h"

#include "engine/math/Random.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

static const Registered<WinReactionDelay> registeredWinReactionDelay;

void WinReactionDelay::ThresholdGroup::Initialize() { std::ranges::stable_sort(delays, {}, &WeightedDelay::weight); }

std::vector<DelayObject> WinReactionDelay::ThresholdGroup::AllDelays() const {
  std::vector<DelayObject> all;
  for (const WeightedDelay& each : delays) all.push_back(each.delay);
  return all;
}

// Draws by weight among the entries that pass their condition and were not played last. With
// eligible weights 1 and 3 the total is 4: a draw of 0.5 stops at the first, a draw of 2.5 at the
// second. A group with a single entry returns it without looking at its condition or at lastDelay.
DelayObject WinReactionDelay::ThresholdGroup::GetRandomDelay(const DelayObject& lastDelay) const {
  if (delays.empty()) return {};
  if (delays.size() == 1) return delays.front().delay;
  std::vector<WeightedDelay> eligible = delays;
  std::erase_if(eligible, [&](const auto& each) { return each.delay == lastDelay || !each.condition.Passes(); });
  float total = 0;
  for (const WeightedDelay& each : eligible) total += each.weight;
  const float drawn = Random::Shared().Range(0.0f, total);
  float sum = 0;
  for (const WeightedDelay& each : eligible) {
    if (drawn <= (sum += each.weight)) return each.delay;
  }
  // Reached when nothing was eligible, so a group that has entries still gives one of them.
  return delays.front().delay;
}

void WinReactionDelay::OnCreated() {
  std::ranges::stable_sort(delayThresholds, {}, &ThresholdGroup::threshold);
  for (ThresholdGroup& group : delayThresholds) group.Initialize();
  if (winSender) winSender->DataReceived.Add(this, &WinReactionDelay::SetParameter);
}

// Whoever is still busy with the last win lets go of it.
void WinReactionDelay::Perform() {
  Rest();
  currentDelay = lastDelay = GetDelayForThreshold();
  // The call goes through a copy, because ReactionOver may empty currentDelay before
  // PerformDelayAction has returned.
  DelayObject(currentDelay)->PerformDelayAction({this, &WinReactionDelay::ReactionOver});
}

void WinReactionDelay::ReactionOver(IDelayElement&) {
  currentDelay = {};
  Finish();
}

void WinReactionDelay::Rest() { std::exchange(currentDelay, {})->InterruptReset(false); }

DelayObject WinReactionDelay::GetDelayForThreshold() {
  const std::int64_t wagerPerLine =
      Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration().WagerPerLine;
  // Both operands are integers, so a win of 250 at 100 a line gives 2. A wager of zero or less
  // gives 0 instead of dividing by it.
  const auto ratio = static_cast<float>(wagerPerLine > 0 ? currentWin / wagerPerLine : 0);
  // Searching from the back finds the highest threshold reached: with thresholds 0, 5 and 20, a
  // ratio of 7 picks 5.
  const auto reached = std::find_if(delayThresholds.rbegin(), delayThresholds.rend(),
                                    [&](const auto& group) { return group.threshold <= ratio; });
  return reached == delayThresholds.rend() ? DelayObject() : reached->GetRandomDelay(lastDelay);
}

}  // namespace Games::Shared
