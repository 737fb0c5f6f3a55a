/*
 * Keeps a visit to a lake consistent while replies come in, and saves and restores it when the
 * player leaves. ForwardData takes the totals from the main bonus and the win of the animals from
 * theirs, puts the latter into the current round and tells the listeners. GeneratePowerHitData
 * writes picks, values, seed and progress into a record shared through the controller, and
 * ParsePowerhitData rebuilds the round from it. The seed links the two: it must be the saved one
 * before the round is requested again.
 */
#include "BobberBonusPickDataHolder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;

static const Registered<BobberBonusStringPrefabHelper> registeredBobberBonusStringPrefabHelper;
static const Registered<BobberBonusDataSender> registeredBobberBonusDataSender;
static const Registered<BobberBonusPickDataHolder> registeredBobberBonusPickDataHolder;
static const Registered<BobberBonusPowerhitForwarder> registeredBobberBonusPowerhitForwarder;

using Controller = MarrelOzzoPowerHitDataController;

static std::string ValueOf(const Ref<BobberBonusStringPrefabHelper>& helper) { return helper ? helper->Value() : ""; }

void BobberBonusDataSender::ForwardInitiations(int initiations) const {
  Tell("UpdateBonusInitiations", &IPickInitiationsListener::UpdateBonusInitiations, initiations);
}

void BobberBonusDataSender::ForwarderPowerhitPickIndex(int index) const {
  Tell("UpdatePowerhitPick", &IPowerhitPickListener::UpdatePowerhitPick, index);
}

void BobberBonusPickDataHolder::Describe(Fields& fields) {
  Shared::BobberBonusPickDataHolder::Describe(fields);
  fields(NAMED(location, subBonusLocation));
}

// Null when there is no current cycle or its data is of another type, so callers must test the
// result.
Counted<BobberBonusPickCycleData> BobberBonusPickDataHolder::Round() const {
  const bool exists = currentCycle >= 0 && currentCycle < std::ssize(pickCycleData);
  return exists ? pickCycleData[currentCycle].As<BobberBonusPickCycleData>() : nullptr;
}

int BobberBonusPickDataHolder::RandomSeed() const {
  // Drawn at the first request and then kept, so that repeated questions, and the saved record,
  // get the same number. ResetData drops it for the next visit.
  if (!randomSeed) randomSeed = Random::Shared().Range(0, std::numeric_limits<int>::max());
  return *randomSeed;
}

void BobberBonusPickDataHolder::ResetData() {
  Shared::BobberBonusPickDataHolder::ResetData();
  randomSeed.reset();
  subBonusWin = 0;
  // With "Eagle" in the record, the picks made there outlast this reset.
  if (Controller::Data && !Controller::Data->IsWith("Eagle")) Controller::Data->SubBonusPickedIndices.clear();
}

// Replies

void BobberBonusPickDataHolder::ForwardData(const INetworkData& node) {
  if (!node) return;
  const bool isOfAnimals = node.Name() == "SubBonusParameters";
  if (!isOfAnimals) Shared::BobberBonusPickDataHolder::ForwardData(node);
  if (node.Name() == "PickBonusParameters" || TextAt(node, "Name") == "EagleOffer") {
    // A node without this total leaves the earlier one standing.
    totalPickBonusWin = LongAt(node, "TotalPickBonusWin", totalPickBonusWin);
    bonusInitiations = NumInitiationsIn(node);
  }
  if (!isOfAnimals) return;
  newPickDataReceived = true;  // the fish are still there, also while the server tells only of the animals
  const INetworkData won = Find(node, "TotalSubBonusWin", DataType::Int);
  // The animals may report before their win is known. Then nothing is sent on.
  if (!won) return;
  // The server's win covers all initiations: 600 with 3 of them is 200 for one way. The divisor
  // comes from the last main bonus node, which must therefore have been read first.
  subBonusWin = won.GetLongData() / bonusInitiations;
  // Before ForwardAllData, so that the listeners get the round with the new win in it.
  TakeSubBonusWin();
  ForwardAllData();
}

void BobberBonusPickDataHolder::TakeSubBonusWin() {
  if (const auto round = Round()) round->SetSubBonusWin(subBonusWin);
}

void BobberBonusPickDataHolder::ForwardAllData() {
  // The base sends the rest afterwards, so listeners already know the initiations when that
  // arrives.
  if (Round() && Sender()) Sender()->ForwardInitiations(bonusInitiations);
  Shared::BobberBonusPickDataHolder::ForwardAllData();
}

// The player leaves, and comes back

PickDataHolder::Items BobberBonusPickDataHolder::GeneratePowerHitData(bool) const {
  // The shared record is updated in place, so what this method doesn't touch, such as the picks
  // made with the animals, is saved again as it was.
  MarrelOzzoPowerHitData& record = Controller::DataOrNew();
  record.RandomSeed = RandomSeed();
  record.Location = record.NextLocation = ValueOf(location);
  record.StartSummary = false;
  const auto round = Round();
  if (!round) return record.NetworkData();

  record.MainBonusPickedIndices = round->PreviouslyPickedIndices;
  record.MainBonusBobberValues.clear();
  for (const BobberBonusPickValueData& bobber : round->PickValues) {
    const std::int64_t sum = std::accumulate(bobber.PickValues.begin(), bobber.PickValues.end(), std::int64_t(0));
    // The sign carries the trophy. Values 30 and 20 with a trophy are saved as -50, without one as
    // 50.
    record.MainBonusBobberValues.push_back(bobber.HasTrophy ? -sum : sum);
  }
  const int presented = round->GetPicksRevealedCount();
  const auto& order = round->PickIndexRevealOrder;
  record.MainBonusPickRevealCount = presented;
  // With catches still to show, the player comes back to the lake itself.
  if (order.empty() || presented < std::ssize(order)) return record.NetworkData();
  // All has been shown. A trophy at the end means that the animals come next; otherwise the visit
  // is over, and the way leads through the summary to the base game.
  if (order.back().HasTrophy) {
    record.Location = record.NextLocation = ValueOf(subBonusLocation);
  } else {
    record.NextLocation = "Base";
    record.StartSummary = true;
  }
  return record.NetworkData();
}

// The server has moved on to the animals, and no longer tells what has been in the lake.
void BobberBonusPickDataHolder::RebuildValues(BobberBonusPickCycleData& round, const MarrelOzzoPowerHitData& record) {
  for (const std::int64_t value : record.MainBonusBobberValues) {
    // Reverses the sign: -50 becomes a single value of 50 with a trophy. The sum is right, but the
    // separate catches are lost.
    round.PickValues.emplace_back(std::vector{std::abs(value)}, nullptr).HasTrophy = value < 0;
  }
  // The saved picks count as the whole round, as the lake was finished before the animals came.
  round.PicksPerCycle = static_cast<int>(record.MainBonusPickedIndices.size());
}

bool BobberBonusPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  Controller::Data = MakeCounted<MarrelOzzoPowerHitData>(gameData);
  const MarrelOzzoPowerHitData record = *Controller::Data;
  // Must precede RequestDataForPicks. SeedOf answers with this number, and a newly drawn one could
  // change the order of the bites.
  randomSeed = record.RandomSeed;
  if (const auto round = Round()) {
    round->PreviouslyPickedIndices = record.MainBonusPickedIndices;
    const bool isRebuilt = round->PickValues.empty() && !record.MainBonusBobberValues.empty();
    if (isRebuilt) RebuildValues(*round, record);
    if (round->PicksRemaining() == 0 && RequestDataForPicks(currentCycle, round->PreviouslyPickedIndices, {})) {
      SetPasses(true);
      const int all = static_cast<int>(round->PickIndexRevealOrder.size());
      // A rebuilt round has been shown in full. Otherwise the saved count is held within the
      // order: 7 saved for 5 catches becomes 5.
      const int made = isRebuilt ? all : std::clamp(record.MainBonusPickRevealCount, 0, all);
      round->SetPicksRevealedCount(made);
      TakeSubBonusWin();
      if (Sender()) {
        const bool isWithAnimals = record.IsWith("Bear") || record.IsWith("Wolf") || record.IsWith("Eagle");
        Sender()->ForwardPresentatinoPickOrder(round->PickIndexRevealOrder);
        // After 5 catches the index is 4 with the animals, so the trophy is still being presented.
        // Without them it is 5, past the last catch or at the next one to show.
        Sender()->ForwardCurrentPresentingIndex(isWithAnimals ? made - 1 : made);
        // This listener wants the last catch seen, so the count is lowered by one; no catch gives
        // -1.
        Sender()->ForwarderPowerhitPickIndex(made - 1);
      }
    }
  }
  // Sent without a round too, since the summary may be due when no lake data is left.
  if (dataSender) dataSender->ForwardPowerHitStateData(record.StartSummary);
  ForwardAllData();
  return true;
}

void BobberBonusPowerhitForwarder::Describe(Fields& fields) {
  PowerhitDataForwarder::Describe(fields);
  fields(NAMED(prefabStrings));
}

void BobberBonusPowerhitForwarder::OnCreated() {
  PowerhitDataForwarder::OnCreated();
  // Added behind the features that the base has set up, one for each helper.
  for (const auto& helper : prefabStrings) applicableFeatures.push_back(ValueOf(helper));
}

}  // namespace Games::MarrelOzzo
