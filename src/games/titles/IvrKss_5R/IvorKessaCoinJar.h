#pragma once

#include "games/bonuses/coinpot/CoinPotController.h"
#include "games/core/data/generic/GenericDataForwarder.h"

namespace Games::IvrKss_5R {

// The jar that breaks when it is full. What is in it is the player's, so the server counts the coins as well: who comes
// back finds as many as it knows of, also when the app was closed before the last ones had been saved.
class IvorKessaCoinJar : public Shared::CoinPotController {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const Integration::INetworkData& powerhitData,
                            const Integration::INetworkData& persistentData) override;

  Ref<Shared::GenericDataForwarderBase> jarForwarder;  // tells of "Coins"
};

}  // namespace Games::IvrKss_5R
