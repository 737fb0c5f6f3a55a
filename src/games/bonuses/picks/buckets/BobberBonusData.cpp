#include "BobberBonusData.h"

namespace Games::Shared {

static const Registered<BobberBonusPickDataHolder> registeredBobberBonusPickDataHolder;

bool BobberBonusPickCycleData::HasTrophy() const {
  return std::find(Trophies.begin(), Trophies.begin() + Known(), true) != Trophies.begin() + Known();
}

void BobberBonusPickCycleData::DeterminePresentationOrder(int seed) {
  GimboRellaPickCycleData::DeterminePresentationOrder(seed);
  if (!HasTrophy()) return;
  const auto place = std::ranges::find(Trophies, true) - Trophies.begin();
  const auto& coins = PickValues[place].PickValues;
  const std::int64_t total = std::accumulate(coins.begin(), coins.end(), std::int64_t(0));
  PickIndexRevealOrder.push_back({{PreviouslyPickedIndices[place], 0, total, static_cast<int>(coins.size()) + 1}});
}

// Whatever is below 0 among the coins is the trophy.
void BobberBonusPickDataHolder::ParseCycleData(int cycle, const INetworkData& cycleData) {
  BucketBonusPickDataHolder::ParseCycleData(cycle, cycleData);
  const auto round = GetCycleData(cycle).As<BobberBonusPickCycleData>();
  if (!round) return;
  round->Trophies.clear();
  for (BucketBonusPickValueData& bucket : round->PickValues) {
    round->Trophies.push_back(std::erase_if(bucket.PickValues, [](std::int64_t coins) { return coins < 0; }) > 0);
    bucket.SubBonusData.reset();
  }
}

}  // namespace Games::Shared
