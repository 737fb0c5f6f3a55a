#pragma once

#include "IBetInfoForwarder.h"
#include "IDataForwarderPathSettings.h"

namespace Games::Shared {

// Reads from each reply what was bet, and keeps step with the dash when the player chooses another bet.
class BetInfoForwarder : public Component,
                         public virtual IBetInfoForwarder,
                         public virtual IDataForwarder,
                         public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  // Takes the machine's description, which tells the bet of a new player, or the outcome of a spin.
  void ForwardData(const INetworkData& networkData) override;
  void ForwardParsedData(const IBetInfo& parsedData) override;

 protected:
  void OnCreated() override;

 private:
  void BetIndexChanged(int newStopIndex, bool maxBet);

  IBetInfo currentBetInfo;
  // A machine that is described anew tells its bet silently.
  bool spinInfoProcessed = false;
  bool machineInfoProcessed = false;
};

// The ladder of bets that a machine offers, in coins for each line.
class BetStopsForwarder : public Component, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;

  Event<const std::vector<int>&> BetStopsReceived;

  std::vector<int> BetMultipliers;
};

}  // namespace Games::Shared
