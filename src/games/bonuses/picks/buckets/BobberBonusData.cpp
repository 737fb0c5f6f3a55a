/*
 * Works out what a round of bobbers reveals, in which order and for how much. Parsing takes the
 * trophy out from among the coins, the order lists a pick per coin with the trophy at the end, and
 * the win adds up as many of those picks as have been revealed. The order must therefore exist
 * before a win can be counted.
 */
#include "BobberBonusData.h"

#include "games/core/flow/powerhit/SavedOrder.h"

namespace Games::Shared {

static const Registered<BobberBonusPickDataHolder> registeredBobberBonusPickDataHolder;

std::int64_t BobberBonusPickCycleData::Win() const {
  const auto shown = std::min(static_cast<std::ptrdiff_t>(GetPicksRevealedCount()), std::ssize(PickIndexRevealOrder));
  return std::accumulate(PickIndexRevealOrder.begin(), PickIndexRevealOrder.begin() + shown, std::int64_t(0),
                         [](std::int64_t sum, const PresentingPick& pick) { return sum + pick.amount; });
}

std::optional<int> BobberBonusPickCycleData::TrophyPlace() const {
  for (int place = Known() - 1; place >= 0; --place) {
    if (PickValues[place].HasTrophy) return place;
  }
  return {};
}

void BobberBonusPickCycleData::DeterminePresentationOrder(int seed) {
  PickIndexRevealOrder.clear();
  for (int place = 0; place < Known(); ++place) {
    for (const std::int64_t coins : PickValues[place].PickValues) {
      PickIndexRevealOrder.push_back({{PreviouslyPickedIndices[place], coins}});
    }
  }
  // The shuffle waits until no picks remain, and comes before the trophy is added, which so keeps
  // its place at the end.
  if (PicksRemaining() == 0) SavedOrder(seed).Shuffle(PickIndexRevealOrder);
  if (const auto place = TrophyPlace()) {
    PickIndexRevealOrder.push_back({{PreviouslyPickedIndices[*place], SubBonusWin}, {}, true});
  }
  CountTotals();
}

// Runs again after each change of an amount. Coins of 50 and 20 from one holder get totals 50 and
// 70, counts 1 and 2.
void BobberBonusPickCycleData::CountTotals() {
  std::map<int, Catch> sums;
  for (PresentingPick& pick : PickIndexRevealOrder) {
    Catch& sum = sums[pick.holder];
    pick.total = sum.total += pick.amount;
    pick.count = ++sum.count;
  }
}

void BobberBonusPickCycleData::SetSubBonusWin(std::int64_t win) {
  SubBonusWin = win;
  if (PickIndexRevealOrder.empty() || !PickIndexRevealOrder.back().HasTrophy) return;
  PickIndexRevealOrder.back().amount = win;
  CountTotals();
}

// Whatever is below 0 among the coins is the trophy.
void BobberBonusPickDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  BucketBonusPickDataHolder::ParseCycleData(cycle, cycleData);
  const auto round = GetCycleData(cycle).As<BobberBonusPickCycleData>();
  if (!round) return;
  for (BucketBonusPickValueData& bucket : round->PickValues) {
    // Values 50, -1, 20 become 50, 20 with HasTrophy set.
    bucket.HasTrophy = std::erase_if(bucket.PickValues, [](std::int64_t coins) { return coins < 0; }) > 0;
    bucket.SubBonusData.reset();
  }
}

}  // namespace Games::Shared
