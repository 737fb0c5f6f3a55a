#pragma once

#include "IPowerhitListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"

namespace Games::Shared {

// Tells the parts of a game, each time it opens, where it does and what was saved of an unfinished feature: once when
// the game stands and once when it has control.
class PowerhitDataForwarder : public Component,
                              public virtual IDataForwarder,
                              public virtual IDataForwarderPathSettings {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& machineInfo) override;

  Ref<FeatureNameDataForwarder> featureNameForwarder;
  std::vector<std::string> applicableFeatures;  // locations; none: all
  std::vector<Ref<IPowerhitListener>> powerHitListeners;

 protected:
  virtual void UpdateGameLoadedListeners() { Tell(&IPowerhitListener::OnPowerHitGameLoaded); }
  virtual void UpdateGameReceivedControlListeners() { Tell(&IPowerhitListener::OnPowerHitGameReceivedControl); }

 private:
  void Tell(void (IPowerhitListener::*what)(const std::string&, const INetworkData&, const INetworkData&));

  INetworkData currentPowerhitData;
  INetworkData currentPersistentData;
};

}  // namespace Games::Shared
