#pragma once

#include "games/bonuses/IBonusParameters.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// How the free games stand after a spin. The server counts them.
struct IFreeGamesParameters : IBonusParameters {
  int AdditionalFreeGamesAwarded = 0;  // by this very spin
  int MaxFreeGames = 0;                // that there can be in one go; 0: any number
  std::int64_t FreeGamesAwarded = 0;
  std::int64_t FreeGamesUsed = 0;
  std::int64_t FreeGamesRemaining = 0;
};

// Reads that out of each reply and tells all parts of the free games. It takes the reply's "FreeGamesParameters", or
// what lies around them and names the limit.
class FreeGamesParametersForwarder : public Component,
                                     public virtual IDataForwarder,
                                     public virtual IDataReceived<IFreeGamesParameters>,
                                     public virtual ICleanup {
 public:
  void ForwardData(const INetworkData& reply) override;
  void Cleanup() override { currentData = {}; }
  const IFreeGamesParameters& CurrentData() const { return currentData; }

 protected:
  virtual void InvokeForwardFreeGamesParameters(const IFreeGamesParameters& parameters) { DataReceived(parameters); }
  // Nothing when the reply has nothing to tell.
  virtual std::optional<IFreeGamesParameters> ExtractData(const INetworkData& reply);
  // Fills currentData. Games read further numbers here.
  virtual bool ExtractFreeGamesData(const INetworkData& freeGamesParameters);

  IFreeGamesParameters currentData;
  int savedMaxFreeGames = 0;  // testers may set another limit for one reply
};

// Also tells by how much the free game multiplies its wins. It takes the reply around "SpinResult".
class MultiplierForwarder : public FreeGamesParametersForwarder {
 public:
  void ForwardData(const INetworkData& reply) override;
  int CurrentMultiplier() const { return currentMultiplier; }

  Event<int> MultiplierRecieved;  // before the other numbers

 protected:
  virtual void InvokeMultiplierRecieved(int multiplier) { MultiplierRecieved(multiplier); }
  virtual std::optional<int> ExtractMultiplierData(const INetworkData& reply);

 private:
  int currentMultiplier = 0;
};

}  // namespace Games::Shared
