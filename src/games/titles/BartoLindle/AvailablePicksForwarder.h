#pragma once

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/bonuses/picks/flows/PickBonusDataForwarder.h"

namespace Games::BartoLindle {

using namespace Shared;

// Coins where there is little room: "1.5K".
inline std::string ShortCoins(std::int64_t coins) {
  return Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 4, true, "0.#", false, false);
}

// Also hears what lies behind each button, as far as the server tells. What is said of a button now goes before what
// was said when it was picked.
class AvailablePicksForwarder : public PickBonusDataForwarder {
 protected:
  void SavePickBonusData(const INetworkData& pickBonusData) override;
  void SavePickData(const INetworkData& pick) override;
  virtual void SaveAllPicksData(const INetworkData& picks);
  // Below 0 the pick says itself which one it is.
  virtual void SavePickData(const INetworkData& pick, int pickIndex);
  virtual void SaveAmount(int pickIndex, int pickType, std::int64_t amount) = 0;
};

}  // namespace Games::BartoLindle
