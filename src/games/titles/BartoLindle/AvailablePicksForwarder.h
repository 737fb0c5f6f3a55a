#pragma once

#include "games/bonuses/picks/flows/PickBonusDataForwarder.h"
#include "games/core/data/ShortCoins.h"

namespace Games::BartoLindle {

using namespace Shared;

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
