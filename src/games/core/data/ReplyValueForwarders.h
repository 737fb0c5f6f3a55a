#pragma once

#include "IDataForwarderPathSettings.h"
#include "IDataReceived.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/ICleanup.h"

// Forwarders of a single value.
namespace Games::Shared {

// How far the player has come in the casino.
class PlayerLevelDataForwarder : public Component,
                                 public virtual IDataForwarder,
                                 public virtual IDataForwarderPathSettings,
                                 public virtual IDataReceived<int> {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& networkData) override;

  int PlayerLevel = 0;
};

// Which outcome a tester has asked the server for.
class CheatNameForwarder : public Component, public virtual IDataForwarder, public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;

  Event<const std::string&> CheatNameReceived;

 protected:
  virtual void FireCheatNameReceived(const std::string& cheatName) { CheatNameReceived(cheatName); }
};

// Shows a number of the reply on meters.
class MeterDataForwarder : public Component, public virtual IDataForwarder, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(snapValue, meters)); }

  void ForwardData(const INetworkData& networkData) override { SetMeterValue(ExtractValue(networkData), snapValue); }
  void Cleanup() override { SetMeterValue(0, true); }

  bool snapValue = false;  // at once; else they get there in their own way
  std::vector<Ref<MeterBase>> meters;

 protected:
  virtual void SetMeterValue(std::int64_t value, bool snap);
  virtual std::int64_t ExtractValue(const INetworkData& networkData) const;
};

}  // namespace Games::Shared
