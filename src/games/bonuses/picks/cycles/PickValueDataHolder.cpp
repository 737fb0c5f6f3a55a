/*
 * Reads the values behind the picks from a reply and works out what a cycle wins. Parsing fills
 * only PickValues, whereas wins come from PickedData, which RequestDataForPicks pairs with the
 * button indices. A cycle therefore wins 0 until that request has succeeded.
 */
#include "PickValueDataHolder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<LongPickValueDataHolder> registeredLongPickValueDataHolder;
static const Registered<LongWithMultiplierValueHolder> registeredLongWithMultiplierValueHolder;

static constexpr char availablePicks[] = "AvailablePicks";

void LongPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  if (cycle < 0) return;
  auto& values = GetCycleData(cycle).PickValues;
  // A reply without the list keeps the earlier values. The cycle has its entry by now either way,
  // so HasData becomes true.
  if (const INetworkData picks = Find(cycleData, availablePicks, DataType::IntArray)) values = picks.GetLongArrayData();
}

std::int64_t LongPickValueDataHolder::CalculateCycleWin(int cycle) const {
  std::int64_t win = 0;
  for (const auto& [index, value] : PickedIn(cycle)) win += value;
  return win;
}

void LongWithMultiplierValueHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  if (cycle < 0) return;
  auto& values = GetCycleData(cycle).PickValues;
  const INetworkData picks = Find(cycleData, availablePicks, DataType::ObjectArray);
  if (!picks) return;
  values.emplace();
  for (const INetworkData& pick : picks.GetObjectArrayData()) {
    const INetworkData value = Find(pick, "PickValue", DataType::Int);
    if (value) values->push_back({value.GetLongData(), TextAt(pick, "PickType") == "Multiplier"});
  }
}

// Multipliers alone win nothing.
std::int64_t LongWithMultiplierValueHolder::CalculateCycleWin(int cycle) const {
  // Sums and factors are gathered apart, so the order of picks doesn't matter: 100, times 2, 50,
  // times 3 gives 150 * 6 = 900.
  std::int64_t win = 0, multiplier = 1;
  for (const auto& [index, value] : PickedIn(cycle)) {
    value.IsMultiplier ? multiplier *= value.PickValue : win += value.PickValue;
  }
  return win * multiplier;
}

// Also false for a pick that hasn't been made or a cycle that doesn't exist.
bool LongWithMultiplierValueHolder::IsPickMultiplier(int cycle, int pickIndex) const {
  for (const auto& [index, value] : PickedIn(cycle)) {
    if (index == pickIndex) return value.IsMultiplier;
  }
  return false;
}

}  // namespace Games::Shared
