/*
 * Works out the round of baskets: what the picks win, which multiplier counts, which sound fits
 * it, how a basket's value is written and which baskets belong to a status. The data holder reads
 * the reply and hands the values on to the listeners. The total display and the audio step
 * calculate in AllPickdataUpdated from what they have kept, so the number of picks, the picked
 * baskets and the values must have reached them before that call. The audio step then uses the
 * stored difference when it is performed.
 */
#include "BearBonus.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<BearBonusPickValueDataHolder> registeredBearBonusPickValueDataHolder;
static const Registered<BearBonusTotalTextDisplay> registeredBearBonusTotalTextDisplay;
static const Registered<BearMultiplierAudioController> registeredBearMultiplierAudioController;
static const Registered<TrophyBasketCondition> registeredTrophyBasketCondition;
static const Registered<BasketPickValueDisplay> registeredBasketPickValueDisplay;
static const Registered<BearBonusPickReactionController> registeredBearBonusPickReactionController;
static const Registered<Basket> registeredBasket;
static const Registered<BasketHolder> registeredBasketHolder;
static const Registered<BasketProxyDelay> registeredBasketProxyDelay;

void BearBonusPickValueDataHolder::ForwardPickValueData(int cycle,
                                                        const std::vector<Ref<SceneObject>>& pickValueInfoListeners) {
  LongPickValueDataHolder::ForwardPickValueData(cycle, pickValueInfoListeners);
  if (cycle < 0 || cycle >= std::ssize(pickValuesData) || !pickValuesData[cycle].PickValues) return;
  using Listener = IPickValueListListener<std::int64_t>;
  // A copy, so that the listeners read an unchanged list even if one of them causes the stored
  // round to change.
  const std::vector<std::int64_t> values = *pickValuesData[cycle].PickValues;
  TellEach(ListenersOn<Listener>(pickValueInfoListeners), "UpdatePickValueList",
           [&](Listener& listener) { listener.UpdatePickValueList(values); });
}

void BearBonusPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  LongPickValueDataHolder::ParseCycleData(cycle, cycleData);
  // A reply without this count leaves the earlier one in force.
  if (const INetworkData picks = Find(cycleData, "PicksPerCycle", DataType::Int)) picksPerCycle = picks.GetIntData();
}

std::int64_t BearBonusPickValueDataHolder::CalculateCycleWin(int cycle) const {
  const auto picks = PickedIn(cycle);
  // The win stays 0 until the round has its full number of picks. With picksPerCycle 3 and the
  // values 2, 5 and 400 it is 400 * 5 = 2000: the 2 no longer counts. A lone pick is multiplied by
  // 1.
  if (picks.empty() || std::ssize(picks) < picksPerCycle) return 0;
  return picks.back().second * (picks.size() < 2 ? 1 : picks[picks.size() - 2].second);
}

void BearBonusTotalTextDisplay::Describe(Fields& fields) {
  fields(NAMED(multiplierText, trophyWinText, totalWinText, totalWinInfoText, abbreviate, shortenIdentifier));
}

void BearBonusTotalTextDisplay::AllPickdataUpdated() {
  if (creditValueIndex < 0 || creditValueIndex >= std::ssize(pickData)) return;
  // With the values 2, 5, 3 and 400 the prize has index 3. After two picks times is 5 and total
  // 2000. After the fourth, the index is held at 2, so times is 3 and total 1200. Before the first
  // pick times is 1.
  const int last = std::min(currentPickIndex, creditValueIndex - 1);  // the prize is no multiplier
  const std::int64_t times = last < 0 ? 1 : pickData[last];
  const std::int64_t prize = pickData[creditValueIndex], total = times * prize;
  const auto write = [&](const Ref<Label>& label, std::int64_t coins) {
    if (label) label->text = abbreviate ? InShort(coins, shortenIdentifier) : std::to_string(coins);
  };
  if (multiplierText) multiplierText->text = std::to_string(times) + "x";
  write(trophyWinText, prize);
  write(totalWinText, total);
  if (abbreviate && totalWinInfoText) totalWinInfoText->SetText(InShortCapitals(total, false));
}

void BearMultiplierAudioController::AllPickdataUpdated() {
  // Picks and values arrive by separate calls; the smaller count keeps the indices below in range.
  const int count = std::min(picks, static_cast<int>(pickData.size()));
  if (count == 0) return;
  const std::int64_t before = count == 1 ? 1 : pickData[count - 2].second;
  // Multipliers of 2, 5 and 3 give 1, 3 and -2, the first being measured against 1. The pick of
  // the prize gives 0, since coins can't be compared with a multiplier.
  multiplierDifference = count == trophyIndex + 1 ? 0 : pickData[count - 1].second - before;
}

void BearMultiplierAudioController::Perform() {
  // Zero is not lower, so it takes the higher sound.
  const DelayObject sound = multiplierDifference < 0 ? lowerMultiplierDelay : higherMultiplierDelay;
  sound->PerformDelayAction({this, &BearMultiplierAudioController::SoundOver});
}

// What the step has begun may be heard behind it.
void BearMultiplierAudioController::Rest() {
  // A sound that has ended by itself needs no interruption. Reading the flag also clears it for
  // the next run.
  if (std::exchange(isOver, false)) return;
  if (multiplierDifference > 0) higherMultiplierDelay->InterruptReset(false);
  if (multiplierDifference < 0) lowerMultiplierDelay->InterruptReset(false);
}

std::string BasketPickValueDisplay::GetTextForPick(int pickIndex, const std::int64_t& value) const {
  // pickIndex is a basket, not a place in the order of picks. Before any data both counts are 0
  // and agree, so the test for empty must come before back().
  const bool isPrize = std::ssize(picks) == lastPickIndex + 1 && !picks.empty() && picks.back() == pickIndex;
  if (isPrize) return format.Write(value);
  // Changed on a copy, so that the prize keeps the setting of the content.
  PickValueFormat inFull = format;
  inFull.abbreviateValue = false;
  return format.format.empty() ? std::to_string(value) : inFull.Write(value);
}

BasketHolder::Things BasketHolder::Get(ButtonStatus status) const {
  if (status == ButtonStatus::LastPicked) {
    return pickedIndices.empty() ? Things() : AtAll({pickedIndices.back()});
  }
  if (status != ButtonStatus::PreviouslyPicked) return PickedThingHolder::Get(status);
  // When no picks remain, the last basket holds the prize and the one before it the multiplier
  // that counts, so both are left out. Picked 4, 0, 2 gives 4 and 0 while picks remain, and just 4
  // at the end. The min keeps the unsigned subtraction from wrapping when fewer have been picked.
  const size_t without = picksRemaining == 0 ? 2 : 1;
  const size_t count = pickedIndices.size() - std::min(without, pickedIndices.size());
  return AtAll({pickedIndices.begin(), pickedIndices.begin() + static_cast<std::ptrdiff_t>(count)});
}

}  // namespace Games::MarrelOzzo
