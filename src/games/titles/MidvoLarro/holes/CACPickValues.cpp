/*
 * Joins two lists of a cycle, the coins behind the picks and the positions of the rainbows, into
 * one value per pick. The win of a cycle is then the sum over the picks the player has made, and
 * the display shows a single pick's coins in short form.
 */
#include "CACPickValues.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::MidvoLarro {

using namespace Shared;
using namespace DataForwarderUtility;

static const Registered<CACPickValueDataHolder> registeredCACPickValueDataHolder;
static const Registered<CACPickValueDisplay> registeredCACPickValueDisplay;
static const Registered<RainbowPickCondition> registeredRainbowPickCondition;

void CACPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  if (cycle < 0) return;
  auto& values = GetCycleData(cycle).PickValues;
  const INetworkData coins = Find(cycleData, "AvailablePicks", DataType::IntArray);
  const INetworkData rainbows = Find(cycleData, "Rainbows");
  // Both have to be there, or the values stored before stay as they are. An empty list of rainbows
  // is enough and marks no pick.
  if (!coins || !rainbows) return;
  // A list with nothing in it is one of no type.
  const std::vector<int> places = Is(rainbows, DataType::IntArray) ? rainbows.GetIntArrayData() : std::vector<int>();
  values.emplace();
  for (const std::int64_t value : coins.GetLongArrayData()) {
    // The size before adding is the index of this pick. Coins of 50, 100, 75 with rainbows at 1
    // mark only the pick worth 100.
    const int place = static_cast<int>(values->size());
    values->push_back({value, std::ranges::count(places, place) > 0});
  }
}

std::int64_t CACPickValueDataHolder::CalculateCycleWin(int cycle) const {
  std::int64_t win = 0;
  for (const auto& [index, value] : PickedIn(cycle)) win += value.PickValue;
  return win;
}

std::string CACPickValueDisplay::GetTextForPick(int, const CACPickValueData& pickInfo) const {
  return ShortCoins(pickInfo.PickValue, true);
}

}  // namespace Games::MidvoLarro
