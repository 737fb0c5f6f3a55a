/*
 * Reads the picks of a cycle from the network data into its pick values, adds up the awards of
 * those the player has picked, and turns an award into short text. The win is worked out from what
 * parsing stored, so a cycle has to be parsed first.
 */
#include "BPPickValues.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::MidvoLarro {

using namespace Shared;
using namespace DataForwarderUtility;

static const Registered<BPPickValueDataHolder> registeredBPPickValueDataHolder;
static const Registered<BPPickValueDisplay> registeredBPPickValueDisplay;
static const Registered<CollectCondition> registeredCollectCondition;

void BPPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  if (cycle < 0) return;
  auto& values = GetCycleData(cycle).PickValues;
  const INetworkData picks = Find(cycleData, "AvailablePicks", DataType::ObjectArray);
  if (!picks) return;
  // Starts a new list, so parsing a cycle again replaces its picks instead of adding to them. An
  // empty list of picks still leaves a value, just one with nothing in it.
  values.emplace();
  for (const INetworkData& pick : picks.GetObjectArrayData()) {
    const INetworkData collect = Find(pick, "Collect", DataType::Bool);
    values->push_back({LongAt(pick, "Award"), collect && collect.GetBoolData()});
  }
}

std::int64_t BPPickValueDataHolder::CalculateCycleWin(int cycle) const {
  std::int64_t win = 0;
  for (const auto& [index, value] : PickedIn(cycle)) win += value.Award;
  return win;
}

std::string BPPickValueDisplay::GetTextForPick(int, const BPPickValueData& pickInfo) const {
  return ShortCoins(pickInfo.Award, true);
}

}  // namespace Games::MidvoLarro
