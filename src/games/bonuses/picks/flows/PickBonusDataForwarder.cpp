/*
 * Turns a reply into a fresh IPickBonusData and then tells the listeners. Nothing carries over
 * from the reply before, and an empty one leaves no data and raises no event.
 */
#include "PickBonusDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PickBonusDataForwarder> registeredPickBonusDataForwarder;

void PickBonusDataForwarder::ForwardData(const INetworkData& networkData) {
  SavePickBonusData(networkData);
  InvokeDataReceivedEvent();
}

void PickBonusDataForwarder::InvokeDataReceivedEvent() {
  // Listeners get a copy, which stays valid even if one of them causes the data to be replaced.
  if (data) OnPickBonusDataReceived(IPickBonusData(*data));
}

void PickBonusDataForwarder::SavePickBonusData(const INetworkData& pickBonusData) {
  data.reset();
  if (!pickBonusData) return;
  data.emplace();
  if (const INetworkData picks = Find(pickBonusData, "PreviousPicks")) SavePicksData(picks);
  // The -1 keeps "not told" apart from 0, which means no picks are left.
  data->PicksRemaining = static_cast<int>(LongAt(pickBonusData, "PicksRemaining", -1));
  data->TotalBonusWin = LongAt(pickBonusData, "TotalBonusWin");
}

void PickBonusDataForwarder::SavePicksData(const INetworkData& picks) {
  for (const INetworkData& pick : picks.ChildData()) SavePickData(pick);
}

void PickBonusDataForwarder::SavePickData(const INetworkData& pick) {
  if (const INetworkData index = Find(pick, "PickIndex", DataType::Int)) {
    data->PreviousPickedIndices.push_back(index.GetIntData());
  }
}

}  // namespace Games::Shared
