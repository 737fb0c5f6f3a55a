/*
 * Turns the raw numbers of a bucket into coins, a sub-bonus and a multiplier. A bucket sums its
 * presented picks and asks the SubBonusPickData it shares with others for what has been won there.
 */
#include "BucketContents.h"

namespace Games::Shared {

std::int64_t SubBonusPickData::SumOf(int picks) const {
  const int count = std::clamp(picks, 0, static_cast<int>(PickValues.size()));
  return std::accumulate(PickValues.begin(), PickValues.begin() + count, std::int64_t(0));
}

std::int64_t SubBonusPickData::GetCurrentPickAmount() const {
  const int last = PicksPresented - 1;
  return last >= 0 && last < std::ssize(PickValues) ? PickValues[last] : 0;
}

BucketBonusPickValueData::BucketBonusPickValueData(std::vector<std::int64_t> values,
                                                   const Counted<SubBonusPickData>& subBonusPicks)
    : PickValues(std::move(values)) {
  const auto code = std::ranges::find_if(PickValues, [](std::int64_t value) { return value < 0; });
  if (code == PickValues.end()) return;
  // The first value below 0 names the sub-bonus: -1 gives 0, PlayAgain, and -3 gives 2, GrabCrab.
  // PlayAgain has nothing to pick in it, so it gets no pick data.
  const auto bonus = static_cast<BucketSubBonus>(-1 - *code);
  SubBonusData = {bonus, bonus == BucketSubBonus::PlayAgain ? nullptr : subBonusPicks};
}

std::int64_t BucketBonusPickValueData::GetPresentingWin() const {
  const bool hasCoins = SubBonusData && SubBonusData->PickData && SubBonusData->Bonus != BucketSubBonus::GrabCrab;
  std::int64_t win = 0;
  for (int i = 0; i < std::min(PicksPresented, static_cast<int>(PickValues.size())); ++i) {
    if (PickValues[i] > 0) {
      win += PickValues[i];
    } else if (hasCoins) {
      win += SubBonusData->PickData->GetPresentingWin();
    }
  }
  return win;
}

int BucketBonusPickValueData::GetMultiplier() const {
  // The sum of the presented crabs is the factor. Before the first crab it would be 0 and wipe out
  // the win, so it is held at 1 or more.
  const bool hasCrabs = SubBonusData && SubBonusData->PickData && SubBonusData->Bonus == BucketSubBonus::GrabCrab;
  return hasCrabs ? std::max(1, static_cast<int>(SubBonusData->PickData->GetPresentingWin())) : 1;
}

}  // namespace Games::Shared
