/*
 * Keeps the offers of a picking bonus round by round, and marks on the buttons which ones were
 * turned down. The first holder turns network data into offer values and can list what earlier
 * rounds rejected; the second runs the rounds with one pick each, passes it the data of each round
 * and uses that list to set the buttons. Offers have to be parsed before the buttons are set,
 * since the rejections come from them.
 */
#include "HouseOffers.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::DovCrestle_5R {

using namespace DataForwarderUtility;

static const Registered<HouseHuntingBonusPickValueDataHolder> registeredHouseHuntingBonusPickValueDataHolder;
static const Registered<HouseHuntingBonusPickDataHolder> registeredHouseHuntingBonusPickDataHolder;

// The offers

void HouseHuntingBonusPickValueDataHolder::OnCreated() {
  // Without a forwarder this holder doesn't subscribe to bet info.
  if (!betInfoForwarder) return;
  betInfoForwarder->ForwardBetInfo.Add(this, &HouseHuntingBonusPickValueDataHolder::OnBetInfoReceived);
}

void HouseHuntingBonusPickValueDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  if (cycle < 0) return;
  auto& values = GetCycleData(cycle).PickValues;
  const INetworkData offers = Find(cycleData, "AvailablePicks", DataType::ObjectArray);
  if (!offers) return;
  // Starts an empty list, so parsing a round again replaces its offers instead of adding to them.
  // A reply without the offers has returned above and leaves the old ones in place.
  values.emplace();
  for (const INetworkData& offer : offers.GetObjectArrayData()) {
    const INetworkData rejected = Find(offer, "OfferRejected", DataType::Bool);
    // An award of 15 at a total wager of 200 is stored as 3000. The wager is applied now, so it
    // must be known before parsing, and a later change doesn't touch stored offers. A missing flag
    // means not rejected.
    values->push_back({LongAt(offer, "MultiplierAward") * totalWager, rejected && rejected.GetBoolData()});
  }
}

bool HouseHuntingBonusPickValueDataHolder::RequestDataForPicks(
    int cycle, const std::vector<int>& pickedIndices, const std::optional<std::vector<int>>& nonPickedIndices) {
  std::vector<int> others = nonPickedIndices.value_or(std::vector<int>());
  // An offer rejected in an earlier round is no longer among the choices: with 0, 2 and 3 not
  // picked and 2 rejected before, only 0 and 3 are passed on.
  for (const int rejected : RejectedBefore(cycle)) std::erase(others, rejected);
  return PickValueDataHolderBase::RequestDataForPicks(cycle, pickedIndices, others);
}

std::int64_t HouseHuntingBonusPickValueDataHolder::CalculateCycleWin(int cycle) const {
  std::int64_t win = 0;
  // Adds what was picked in this round alone, without looking at OfferRejected; no pick gives 0.
  for (const auto& [index, offer] : PickedIn(cycle)) win += offer.PickValue;
  return win;
}

std::vector<int> HouseHuntingBonusPickValueDataHolder::RejectedBefore(int cycle) const {
  std::vector<int> rejected;
  // Stops short of the given round, so its own pick isn't listed yet, and round 0 gives an empty
  // list.
  for (int earlier = 0; earlier < cycle; ++earlier) {
    for (const auto& [index, offer] : PickedIn(earlier)) {
      if (offer.OfferRejected) rejected.push_back(index);
    }
  }
  return rejected;
}

// The rounds

void HouseHuntingBonusPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(NAMED(pickButtonContainer));
}

Counted<IPickCycleData> HouseHuntingBonusPickDataHolder::GetCycleData(int cycle) {
  const auto data = PickDataHolder::GetCycleData(cycle);
  // Set at each access, so whoever gets a round through here finds one pick in it.
  if (data) data->PicksPerCycle = 1;
  return data;
}

void HouseHuntingBonusPickDataHolder::ParseCyclePickData(int cycle, const INetworkData& data) {
  if (!data) return;
  // The result isn't needed: the call is made for its effect of setting the round to one pick
  // before its offers are read.
  GetCycleData(cycle);
  if (pickValueDataHolder) pickValueDataHolder->ParseCycleData(cycle, data);
}

void HouseHuntingBonusPickDataHolder::SetAvailablePicks(int cycle) {
  if (cycle < 0 || cycle >= static_cast<int>(pickCycleData.size()) || !pickButtonContainer) return;
  const auto offers = pickValueDataHolder.As<HouseHuntingBonusPickValueDataHolder>();
  const std::vector<int> rejected = offers ? offers->RejectedBefore(cycle) : std::vector<int>();
  const auto& buttons = pickButtonContainer->PickButtons();
  for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
    // Sets every button, not just the rejected ones, so marks left from the round before are
    // cleared. If 4 and 1 were rejected in rounds 0 and 1, round 2 shows just those two as picked.
    buttons[static_cast<size_t>(i)]->SetPicked(std::ranges::count(rejected, i) > 0);
  }
}

bool HouseHuntingBonusPickDataHolder::StartNextCycle() {
  const bool goesOn = PickDataHolder::StartNextCycle();
  // Follows the base call because the buttons must match the round that is current after it.
  if (goesOn) SetAvailablePicks(currentCycle);
  return goesOn;
}

void HouseHuntingBonusPickDataHolder::RequestPowerhitData(const INetworkData& powerhitData) {
  GetCycleData(0);
  PickDataHolder::RequestPowerhitData(powerhitData);
}

// What was offered in earlier rounds stands on the meters, too.
bool HouseHuntingBonusPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  if (!PickDataHolder::ParsePowerhitData(gameData)) return false;
  for (int cycle = 0; cycle < static_cast<int>(pickCycleData.size()); ++cycle) {
    const bool hasPick = !pickCycleData[static_cast<size_t>(cycle)]->PreviouslyPickedIndices.empty();
    // The current round is left out: with round 2 current and picks in 0 and 1, just those two are
    // forwarded. Rounds without a pick are skipped.
    if (dataSender && hasPick && cycle != currentCycle) dataSender->ForwardAllData(cycle, pickCycleData);
  }
  // Marks the offers rejected before the restored round, as StartNextCycle does during play.
  SetAvailablePicks(currentCycle);
  return true;
}

}  // namespace Games::DovCrestle_5R
