#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"

// Calls around the world. A small reel lies on each telephone that has won them. It says what the call is worth, that
// the line is busy, or that nobody answers: then it stands still from there on.
namespace Games::GabbloWirth {

using namespace Shared;

enum class WorldBonusResultType { NoResult, Credit, Redial, NoAnswer };

// By spin and telephone.
struct IWorldBonusParameters {
  std::vector<std::vector<WorldBonusResultType>> ResultTypes;
  std::vector<std::vector<std::int64_t>> SymbolValues;
  std::vector<std::vector<std::int64_t>> RunningTotals;
  std::int64_t TotalWorldBonusWin = 0;

  int Spins() const { return static_cast<int>(ResultTypes.size()); }
  // Nobody takes part in a spin that there isn't.
  std::vector<WorldBonusResultType> TypesIn(int spin) const {
    return spin >= 0 && spin < Spins() ? ResultTypes[static_cast<size_t>(spin)] : std::vector<WorldBonusResultType>();
  }
};

// The server only says "250", "R" or "N" for each call. All else follows from that.
class WorldBonusParametersForwarder : public Component,
                                      public virtual IDataForwarder,
                                      public virtual IDataReceived<IWorldBonusParameters> {
 public:
  using WorldBonusParameters = IWorldBonusParameters;

  void ForwardData(const INetworkData& node) override;

 protected:
  virtual std::optional<WorldBonusParameters> ExtractData(const INetworkData& node) const;
  virtual void ConvertSymbolValues(const std::vector<std::vector<std::string>>& table,
                                   WorldBonusParameters& parameters) const;
  virtual void CalculateTotals(WorldBonusParameters& parameters) const;
  virtual void InvokeForwardWorldBonusParameters(const std::optional<WorldBonusParameters>& parameters) {
    if (parameters) DataReceived(*parameters);
  }
};

// Which spin of the telephones is shown. The server keeps it for who comes back.
class CurrentSpinData : public Component, public virtual IPowerhitListener {
 public:
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  virtual void IncrementCurrentSpin();
  virtual void ClearData() { CurrentSpinIndex = 0; }

  int CurrentSpinIndex = 0;
};

}  // namespace Games::GabbloWirth
