/*
 * Passes each pick that has an amount on to SaveAmount, after the base class has had the data;
 * entries of the AvailablePicks list are numbered by their place, single picks by their PickIndex.
 */
#include "AvailablePicksForwarder.h"

#include "games/core/data/AnyLongAt.h"

namespace Games::BartoLindle {

using namespace DataForwarderUtility;

void AvailablePicksForwarder::SavePickBonusData(const INetworkData& pickBonusData) {
  PickBonusDataForwarder::SavePickBonusData(pickBonusData);
  if (const INetworkData picks = Find(pickBonusData, "AvailablePicks")) SaveAllPicksData(picks);
}

void AvailablePicksForwarder::SaveAllPicksData(const INetworkData& picks) {
  int place = 0;
  for (const INetworkData& pick : picks.ChildData()) SavePickData(pick, place++);
}

void AvailablePicksForwarder::SavePickData(const INetworkData& pick) {
  PickBonusDataForwarder::SavePickData(pick);
  SavePickData(pick, -1);
}

void AvailablePicksForwarder::SavePickData(const INetworkData& pick, int pickIndex) {
  const INetworkData amount = Find(pick, "PickAmount", DataType::Int);
  // A pick without an amount still uses up its place: if the second of three lacks it, places 0
  // and 2 are saved.
  if (!amount) return;
  // Without a PickIndex this stays -1, and SaveAmount receives that.
  if (pickIndex < 0) pickIndex = static_cast<int>(LongAt(pick, "PickIndex", -1));
  SaveAmount(pickIndex, static_cast<int>(AnyLongAt(pick, "PickType")), amount.GetLongData());
}

}  // namespace Games::BartoLindle
