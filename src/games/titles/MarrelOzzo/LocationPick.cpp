/*
 * Asks the server for the outcome of a pick unless it can be resolved already, adds the chosen
 * lake to the saved state, and works out the pick bonus win for one initiation. The lake is put in
 * front of the items that the base class generates, so both the request and later saves carry it.
 */
#include "LocationPick.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using DataForwarderUtility::LongAt;

static const Registered<FishingBonusPickDataHolder> registeredFishingBonusPickDataHolder;
static const Registered<FishingBonusLocationPickDataHolder> registeredFishingBonusLocationPickDataHolder;
static const Registered<InitiationsMeterForwarder> registeredInitiationsMeterForwarder;

void FishingBonusPickDataHolder::RequestPickData() {
  const auto data = CurrentCycleData();
  if (!data || data->PreviouslyPickedIndices.empty()) return;
  const bool resolved = Resolve(currentCycle);
  SetPasses(resolved);
  if (resolved) ForwardAllData();
  // A pick that is resolved, or that comes while a reply is awaited, is only saved. This keeps a
  // second request from going out.
  if (resolved || waitingForPickData) return SavePowerHitData(false);
  // The waiting state and the pick count are set before sending, so they are in place however soon
  // the reply comes.
  waitingForPickData = true;
  picksAskedFor = data->PreviouslyPickedIndices.size();
  PowerHitFlows::SendPick(std::to_string(data->PreviouslyPickedIndices.back()), GeneratePowerHitData(false));
}

PickDataHolder::Items FishingBonusLocationPickDataHolder::GeneratePowerHitData(bool startSummary) const {
  static const std::vector<std::string> lakes = {"Yellowstone", "Lake of the Woods", "Lake Michigan"};
  Items items = PickDataHolder::GeneratePowerHitData(startSummary);
  const bool exists = currentCycle >= 0 && currentCycle < std::ssize(pickCycleData);
  const std::vector<int> picked = exists ? pickCycleData[currentCycle]->PreviouslyPickedIndices : std::vector<int>();
  // Only a single pick names a lake: index 1 gives "Lake of the Woods" for both entries, and an
  // index outside the list gives an empty name. With no pick or several, the base items go out
  // unchanged.
  if (picked.size() != 1) return items;
  const bool isLake = picked[0] >= 0 && picked[0] < std::ssize(lakes);
  const std::string lake = isLake ? lakes[picked[0]] : "";
  items.insert(items.begin(),
               {Integration::StringData("Location", lake), Integration::StringData("NextLocation", lake)});
  return items;
}

std::int64_t InitiationsMeterForwarder::ExtractValue(const INetworkData& networkData) const {
  // This is integer division, so a remainder is dropped: 100 for 3 initiations gives 33.
  return LongAt(networkData, "TotalPickBonusWin") / NumInitiationsIn(networkData);
}

}  // namespace Games::MarrelOzzo
