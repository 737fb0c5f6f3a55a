/*
 * Keeps the rounds of the bucket bonus: reads them from the server's reply, turns the values into
 * an order of single reveals, counts what the reveals have won so far and tells the listeners.
 * Buckets in a round are matched to values by the order of picking, not by bucket number. How far
 * a round has come is kept as a count in each bucket, and wins and multipliers follow from it.
 * Saved seeds let a returning player see the same order again, so they must be restored before
 * that order is built.
 */
#include "BucketBonusData.h"

#include "engine/Contains.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<BucketBonusDataSender> registeredBucketBonusDataSender{
    "Games.GimboRella.BucketBonusDataSender"};
static const Registered<BucketBonusPickDataHolder> registeredBucketBonusPickDataHolder{
    "Games.GimboRella.BucketBonusPickDataHolder"};

// A round

std::int64_t GimboRellaPickCycleData::Win() const {
  std::int64_t win = 0;
  for (const BucketBonusPickValueData& bucket : PickValues) win += bucket.GetPresentingWin();
  return win;
}

std::int64_t GimboRellaPickCycleData::GetMultiplier() const {
  std::int64_t multiplier = 1;
  for (const BucketBonusPickValueData& bucket : PickValues) {
    // A bucket that has shown nothing yet is left out, so the product grows with the reveals.
    // Presented buckets of 2 and 3 give 6, and with none presented it stays 1.
    if (bucket.PicksPresented > 0) multiplier *= bucket.GetMultiplier();
  }
  return multiplier;
}

BucketBonusPickValueData* GimboRellaPickCycleData::ValuesOf(int bucketIndex) {
  const auto picked = std::ranges::find(PreviouslyPickedIndices, bucketIndex);
  // The bucket picked first owns the first values. After picks 4 and 2, bucket 2 has
  // PickValues[1]. The pointer leads into PickValues and is good only until that list changes.
  const auto place = picked - PreviouslyPickedIndices.begin();
  return place < Known() ? &PickValues[place] : nullptr;
}

std::optional<SubBonusData> GimboRellaPickCycleData::SubBonusWithPicks() const {
  for (const BucketBonusPickValueData& bucket : PickValues) {
    // The result is a copy, but its PickData is shared with the round: picks noted there are seen
    // by both.
    if (bucket.SubBonusData && bucket.SubBonusData->PickData) return bucket.SubBonusData;
  }
  return {};
}

void GimboRellaPickCycleData::SetPicksRevealedCount(int picksMade) {
  // Counts afresh each time, so the number may also go down. With the order 2, 5, 2, two picks
  // made give buckets 2 and 5 one each, and three give bucket 2 a second. More than the order
  // holds changes nothing.
  for (BucketBonusPickValueData& bucket : PickValues) bucket.PicksPresented = 0;
  for (int i = 0; i < std::min(picksMade, static_cast<int>(PickIndexRevealOrder.size())); ++i) {
    if (const auto values = ValuesOf(PickIndexRevealOrder[i].holder)) ++values->PicksPresented;
  }
}

int GimboRellaPickCycleData::GetPicksRevealedCount() const {
  int count = 0;
  for (const BucketBonusPickValueData& bucket : PickValues) count += bucket.PicksPresented;
  return count;
}

// Testers see one bucket after another.
std::vector<int> GimboRellaPickCycleData::GenerateRandomBucketIndices(int seed) const {
  std::vector<int> buckets;
  for (int i = 0; i < Known(); ++i) {
    // A bucket is listed once per coin: two values in bucket 3 and one in bucket 5 give 3, 3, 5
    // before the shuffle. Buckets with a sub bonus are added to the order later.
    if (!PickValues[i].SubBonusData)
      buckets.insert(buckets.end(), PickValues[i].PickValues.size(), PreviouslyPickedIndices[i]);
  }
  // The generator starts from the given seed, so the same seed and the same picks bring the same
  // order.
  if (CheatName != "Junk" && CheatName != "Zazedazs") Random(static_cast<std::uint64_t>(seed)).Shuffle(buckets);
  return buckets;
}

void GimboRellaPickCycleData::DeterminePresentationOrder(int seed) {
  PickIndexRevealOrder.clear();
  std::map<int, Catch> latest;
  for (const int bucket : GenerateRandomBucketIndices(seed)) {
    Catch& now = latest[bucket];
    // The shuffle mixes buckets, not the coins within one: the count so far is the place of the
    // next coin. With 50, 20 in bucket 3, 10 in bucket 5 and the order 3, 5, 3, the amounts are
    // 50, 10, 20 and the totals 50, 10, 70.
    const std::int64_t amount = ValuesOf(bucket)->PickValues[now.count];
    now = {bucket, amount, now.total + amount, now.count + 1};
    PickIndexRevealOrder.push_back({now});
  }
  std::optional<PresentingPick> toBePlayed, playAgain;
  for (int i = 0; i < Known(); ++i) {
    const std::vector<std::int64_t>& values = PickValues[i].PickValues;
    const std::optional<SubBonusData>& subBonus = PickValues[i].SubBonusData;
    if (!subBonus) continue;
    const std::int64_t won = subBonus->PickData ? subBonus->PickData->GetTotalWin() : 0;
    // The last value is not counted as coins, so the list must hold at least one. With values 50,
    // 20 and a last one, and 300 won inside, the pick has amount 300, total 370 and count 3.
    const std::int64_t coins = std::accumulate(values.begin(), values.end() - 1, std::int64_t(0));
    const PresentingPick pick{{PreviouslyPickedIndices[i], won, won + coins, static_cast<int>(values.size())},
                              *subBonus};
    if (subBonus->Bonus == BucketSubBonus::PlayAgain) {
      playAgain = pick;
    } else if (subBonus->PickData) {
      toBePlayed = pick;
    }
  }
  // What is played comes after the plain coins, and PlayAgain after that. Each of the two holds
  // one pick, and a later bucket of the same kind replaces an earlier one.
  for (const auto& last : {toBePlayed, playAgain}) {
    if (last) PickIndexRevealOrder.push_back(*last);
  }
}

// Who hears of it

void BucketBonusDataSender::ForwardCurrentPresentingIndex(int index) const {
  // A negative index means that nothing is being presented, and listeners keep what they had.
  if (index < 0) return;
  Tell("UpdatePresentingPick", &ICurrentPresentingPickListener::UpdatePresentingPick, index);
}

void BucketBonusDataSender::ForwardPresentatinoPickOrder(const std::vector<PresentingPick>& order) const {
  Tell("UpdatePickPresentationOrder", &IPickPresentationOrderListener::UpdatePickPresentationOrder, order);
}

void BucketBonusDataSender::ForwardTotalPickMultiplier(std::int64_t multiplier) const {
  Tell("UpdateTotalPickMultiplier", &ITotalPickMultiplierListener::UpdateTotalPickMultiplier, multiplier);
}

void BucketBonusDataSender::ForwardPowerHitPresentationIndex(int index, bool indexComplete,
                                                             std::optional<BucketSubBonus> subBonus) const {
  Tell("UpdatePowerHitPresentationIndex", &IPowerHitPresentingPickIndexListener::UpdatePowerHitPresentationIndex, index,
       indexComplete, subBonus);
}

// All rounds

void BucketBonusPickDataHolder::Describe(Fields& fields) {
  PickDataHolder::Describe(fields);
  fields(NAMED(cheatNameForwarder));
}

void BucketBonusPickDataHolder::OnCreated() {
  if (!cheatNameForwarder) return;
  cheatNameForwarder->CheatNameReceived.Add(this, &BucketBonusPickDataHolder::CheatNameReceived);
}

Counted<GimboRellaPickCycleData> BucketBonusPickDataHolder::Round(int cycle) const {
  // Null stands for a round that is not there. currentCycle may lie one past the last round, so
  // callers test for it.
  return cycle >= 0 && cycle < std::ssize(pickCycleData) ? pickCycleData[cycle].As<GimboRellaPickCycleData>() : nullptr;
}

// It keeps the values itself: there is nobody else to reset.
void BucketBonusPickDataHolder::ResetData() {
  pickCycleData.clear();
  SetCurrentCycleValue(0);
  // Without seeds the next request draws new ones, and the next bonus gets orders of its own.
  randomSeeds.clear();
}

bool BucketBonusPickDataHolder::HasData() const {
  const auto first = Round(0);
  return first && !first->PickValues.empty();
}

const std::vector<int>& BucketBonusPickDataHolder::GenerateRandomSeeds() const {
  // Seeds are drawn when first needed and then kept. A restored list that is too short is filled
  // up, and the seeds it has stay in place.
  while (std::ssize(randomSeeds) < MAX_ROUNDS) {
    randomSeeds.push_back(Random::Shared().Range(0, std::numeric_limits<int>::max()));
  }
  return randomSeeds;
}

int BucketBonusPickDataHolder::SeedOf(int cycle) const {
  const std::vector<int>& seeds = GenerateRandomSeeds();
  // Rounds beyond the list start over: with 10 seeds, round 12 takes seed 2. The cycle must not be
  // negative.
  return seeds[cycle % seeds.size()];
}

// Replies

void BucketBonusPickDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  const auto round = GetCycleData(cycle).As<GimboRellaPickCycleData>();
  if (!round) return;
  round->PickValues.clear();
  // Read before the buckets, because each bucket is built with it. It stays null when the reply
  // has no such part.
  Counted<SubBonusPickData> subBonus;
  for (const INetworkData& child : cycleData.ChildData()) {
    const std::string& name = child.Name();
    const auto isCalled = [&](const char* part) { return name.find(part) != std::string::npos; };
    if (!isCalled("ShrimpShack") && !isCalled("GoneFishing") && !isCalled("GrabACrab")) continue;
    const INetworkData values = Find(child, "AvailablePicks", DataType::IntArray);
    const INetworkData picks = Find(child, "PicksPerCycle", DataType::Int);
    if (values && picks) subBonus = MakeCounted<SubBonusPickData>(values.GetLongArrayData(), picks.GetIntData());
    // Only the first child with a fitting name is looked at, even if its values turn out to be
    // incomplete.
    break;
  }
  const INetworkData buckets = Find(cycleData, "AvailablePicks", DataType::Array);
  // The old values are gone by now, so a reply without buckets leaves the round empty.
  if (!buckets) return;
  for (const INetworkData& bucket : buckets.ChildData()) {
    if (Is(bucket, DataType::IntArray)) round->PickValues.emplace_back(bucket.GetLongArrayData(), subBonus);
  }
}

bool BucketBonusPickDataHolder::RequestDataForPicks(int cycle, const std::vector<int>& pickedIndices,
                                                    const std::optional<std::vector<int>>&) {
  const auto round = Round(cycle);
  // The server is not asked here: the values came with the round, and picking only decides whose
  // they are. It fails when nothing is picked or there are fewer values than picks.
  if (!round || pickedIndices.empty() || round->PickValues.size() < pickedIndices.size()) return false;
  round->DeterminePresentationOrder(SeedOf(cycle));
  return true;
}

void BucketBonusPickDataHolder::AllDataForwarded(const std::string& command) {
  // The order depends on the cheat name, so the rounds get it before the base class goes on.
  for (int cycle = 0; cycle < std::ssize(pickCycleData); ++cycle) Round(cycle)->CheatName = cheatName;
  PickDataHolder::AllDataForwarded(command);
}

// What has been won

std::int64_t BucketBonusPickDataHolder::CalculateCycleWin(int cycle) const {
  const auto round = Round(cycle);
  return round ? round->Win() : 0;
}

std::int64_t BucketBonusPickDataHolder::CalculateTotalWin() const {
  std::int64_t win = 0;
  for (int cycle = 0; cycle < std::ssize(pickCycleData); ++cycle) win += CalculateCycleWin(cycle);
  return win;
}

std::int64_t BucketBonusPickDataHolder::CalculateTotalMultiplier() const {
  std::int64_t multiplier = 1;
  // Rounds multiply each other, as buckets do within a round: 6 in one and 2 in the next give 12.
  for (int cycle = 0; cycle < std::ssize(pickCycleData); ++cycle) multiplier *= Round(cycle)->GetMultiplier();
  return multiplier;
}

// To those who listen

void BucketBonusPickDataHolder::ForwardPickValueData(int cycle,
                                                     const std::vector<Ref<SceneObject>>& pickValueInfoListeners) {
  using Listener = IPickValueDataListener<BucketBonusPickValueData>;
  const auto round = Round(cycle);
  if (!round) return;
  std::vector<int> buckets = round->PreviouslyPickedIndices;
  const auto others = GenerateNonPickedIndicesList(cycle);
  // Picked buckets take the first values and the others share the rest. With 4 and 2 picked and 0,
  // 1, 3 left over, the third value goes to bucket 0. Buckets without a value are not told of.
  if (others) buckets.insert(buckets.end(), others->begin(), others->end());
  Listener::Picks values;
  for (size_t i = 0; i < std::min(buckets.size(), round->PickValues.size()); ++i) {
    values.emplace_back(buckets[i], round->PickValues[i]);
  }
  TellEach(ListenersOn<Listener>(pickValueInfoListeners), "UpdatePickValueData",
           [&](Listener& listener) { listener.UpdatePickValueData(values); });
}

void BucketBonusPickDataHolder::ForwardAllData() {
  const auto round = Round(currentCycle);
  // Without a round or a sender even the data of the base class is held back.
  if (!round || !Sender()) return;
  Sender()->ForwardTotalPickMultiplier(CalculateTotalMultiplier());
  Sender()->ForwardPresentatinoPickOrder(round->PickIndexRevealOrder);
  PickDataHolder::ForwardAllData();
}

void BucketBonusPickDataHolder::StartPickReveal(int index) {
  const auto round = Round(currentCycle);
  if (round && Sender()) {
    // Has to come first: the multiplier and wins sent below are computed from this count. The
    // index starts at 0, so index 2 means three reveals.
    round->SetPicksRevealedCount(index + 1);
    Sender()->ForwardCurrentPresentingIndex(index);
    Sender()->ForwardTotalPickMultiplier(CalculateTotalMultiplier());
    Sender()->ForwardCycleWinsData(round);
    Sender()->ForwardTotalPickWinData();
    Sender()->ForwardAllPickDataUpdated();
  }
  // Saved at each step, so a player who leaves in the middle comes back to this reveal.
  SavePowerHitData(false);
}

// What is played inside of a bucket

std::optional<SubBonusData> BucketBonusPickDataHolder::FindSubBonusData(BucketSubBonus bonus) const {
  const auto find = [&](int cycle) -> std::optional<SubBonusData> {
    for (const BucketBonusPickValueData& bucket : Round(cycle)->PickValues) {
      if (bucket.SubBonusData && bucket.SubBonusData->Bonus == bonus) return bucket.SubBonusData;
    }
    return {};
  };
  // The same may come in another round.
  for (int cycle = std::min(currentCycle, static_cast<int>(pickCycleData.size()) - 1); cycle >= 0; --cycle) {
    if (const auto found = find(cycle)) return found;
  }
  return {};
}

void BucketBonusPickDataHolder::SaveSubBonusPickedIndices(BucketSubBonus bonus, int pickIndex) {
  const auto subBonus = FindSubBonusData(bonus);
  if (!subBonus || !subBonus->PickData) return;
  // Goes through the shared PickData, so the round itself learns of the pick and the save below
  // includes it.
  subBonus->PickData->PicksMade.push_back(pickIndex);
  subBonus->PickData->PicksPresented = static_cast<int>(subBonus->PickData->PicksMade.size());
  SavePowerHitData(false);
}

// The player leaves, and comes back

PickDataHolder::Items BucketBonusPickDataHolder::GeneratePowerHitData(bool) const {
  using namespace Integration;
  const auto round = Round(currentCycle);
  Items items = {IntData("CurrentCycle", currentCycle),
                 IntData("PicksPresented", round ? round->GetPicksRevealedCount() : 0),
                 IntArrayData("PickedIndices", round ? round->PreviouslyPickedIndices : std::vector<int>())};
  if (const auto subBonus = round ? round->SubBonusWithPicks() : std::nullopt) {
    items.push_back(ObjectData("SubBonusData", {IntArrayData("PickedIndices", subBonus->PickData->PicksMade)}));
  }
  // The order itself is not saved: the seeds and the picked buckets are enough to build it again.
  // ParsePowerhitData reads these same names.
  items.push_back(IntArrayData("BucketOrderSeeds", GenerateRandomSeeds()));
  return items;
}

static std::vector<int> IntsAt(const INetworkData& data, const char* path) {
  const INetworkData ints = Find(data, path, DataType::IntArray);
  return ints ? ints.GetIntArrayData() : std::vector<int>();
}

bool BucketBonusPickDataHolder::ParsePowerhitData(const INetworkData& gameData) {
  if (const std::vector<int> seeds = IntsAt(gameData, "BucketOrderSeeds"); !seeds.empty()) randomSeeds = seeds;
  const std::int64_t saved = LongAt(gameData, "CurrentCycle", currentCycle);
  // One past the last round is allowed and means that all are over. Then the loop below completes
  // them and the method returns false.
  SetCurrentCycleValue(static_cast<int>(std::clamp<std::int64_t>(saved, 0, std::ssize(pickCycleData))));
  for (int cycle = 0; cycle < currentCycle; ++cycle) {
    const auto before = Round(cycle);
    if (!before) continue;
    // The first PicksPerCycle values belong to the picked buckets. With 2 of 5 picked, the first
    // two count as fully shown and the other three stay as they are.
    for (int i = 0; i < std::min(before->PicksPerCycle, static_cast<int>(before->PickValues.size())); ++i) {
      BucketBonusPickValueData& bucket = before->PickValues[i];
      bucket.PicksPresented = static_cast<int>(bucket.PickValues.size());
      const auto picks = bucket.SubBonusData ? bucket.SubBonusData->PickData : nullptr;
      if (picks) picks->PicksPresented = picks->PicksToMake;
    }
  }
  const auto round = Round(currentCycle);
  if (!round) return false;

  round->PreviouslyPickedIndices.clear();
  for (const int bucket : IntsAt(gameData, "PickedIndices")) {
    // A bucket saved twice counts once, since each place in this list claims values of its own.
    if (!Contains(round->PreviouslyPickedIndices, bucket)) round->PreviouslyPickedIndices.push_back(bucket);
  }
  // Before the count is set, because SetPicksRevealedCount walks this order.
  round->DeterminePresentationOrder(SeedOf(currentCycle));
  const int presented = static_cast<int>(LongAt(gameData, "PicksPresented"));
  round->SetPicksRevealedCount(presented);
  bool indexComplete = true;
  std::optional<BucketSubBonus> open;
  for (int i = 0; i < std::min(presented, static_cast<int>(round->PickIndexRevealOrder.size())); ++i) {
    const auto& subBonus = round->PickIndexRevealOrder[i].SubBonusData;
    // Starts over for each pick, so the last one presented decides whether a sub bonus is still
    // open.
    open.reset();
    indexComplete = true;
    if (!subBonus || !subBonus->PickData) continue;
    SubBonusPickData& picks = *subBonus->PickData;
    picks.PicksMade = IntsAt(gameData, "SubBonusData\\PickedIndices");
    picks.PicksPresented = static_cast<int>(picks.PicksMade.size());
    open = subBonus->Bonus;
    // With 2 of 3 picks made, the sub bonus goes on and its reveal is not complete.
    indexComplete = picks.PicksPresented >= picks.PicksToMake;
  }
  // An incomplete index makes a bucket step back by one: with 4 presented and the fourth still
  // being played, it restores only the first three.
  if (Sender()) Sender()->ForwardPowerHitPresentationIndex(presented, indexComplete, open);
  // Builds the order a second time from the same seed and picks, so the coins keep their places.
  SetPasses(RequestDataForPicks(currentCycle, round->PreviouslyPickedIndices, {}));
  return true;
}

}  // namespace Games::Shared
