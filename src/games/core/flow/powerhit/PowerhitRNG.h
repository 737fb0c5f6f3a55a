#pragma once

#include <limits>

#include "IPowerhitListener.h"
#include "SavedOrder.h"
#include "engine/Engine.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Random choices that can be made again. The seed is saved with an unfinished feature, so that it looks the same when
// the player comes back. The offset tells one use from another.
class PowerhitRNG : public Component, public virtual ICleanup, public virtual IPowerhitListener {
 public:
  bool Initialized() const { return seed >= 0; }
  // Takes what was saved, or a new seed when that holds none.
  void SetSeed(const INetworkData& data = {});
  void Cleanup() override { seed = -1; }
  // To be saved along with the feature.
  INetworkData PowerhitData() const;

  // From min to below max.
  int GetRandomValue(int min, int max, int offset) const { return Generator(offset).Next(min, max); }
  int GetRandomValue(int offset) const { return Generator(offset).Next(); }
  std::vector<int> GetRandomValues(int valueCount, int min, int max, int offset) const;
  std::vector<int> GetRandomValues(int valueCount, int offset) const {
    return GetRandomValues(valueCount, 0, std::numeric_limits<int>::max(), offset);
  }
  template <class T>
  void ShuffleList(std::vector<T>& list, int offset) const {
    Generator(offset).Shuffle(list);
  }

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override {}

 private:
  SavedOrder Generator(int offset) const { return SavedOrder(static_cast<int>(static_cast<unsigned>(seed) + offset)); }

  int seed = -1;
};

}  // namespace Games::Shared
