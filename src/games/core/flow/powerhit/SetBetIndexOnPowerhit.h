#pragma once

#include "IPowerhitListener.h"
#include "games/core/data/IBetInfoForwarder.h"

namespace Games::Shared {

// Puts the dash on the bet of the last spin when a game opens, because an unfinished feature is played out on it.
class SetBetIndexOnPowerhit : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder)); }

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override {}

  Ref<IBetInfoForwarder> betInfoForwarder;

 protected:
  void OnCreated() override;

 private:
  void BetInfoHandler(const IBetInfo& info) { currentBetStop = info.CurrentBetStop; }

  std::optional<int> currentBetStop;  // nothing while the server has not said
};

}  // namespace Games::Shared
