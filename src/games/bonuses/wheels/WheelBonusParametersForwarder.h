#pragma once

#include "games/bonuses/IBonusParameters.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/summary/BonusCoinWithholderBase.h"

namespace Games::Shared {

// A wedge that a round of a wheel has won.
struct WheelBonusWedgeData {
  int WheelStopIndex = 0;
  int WedgeBaseValue = 0;
  std::string WedgeType;
};

// What the server has decided for a spin of the wheel.
struct IWheelBonusParameters : IBonusParameters {
  int WheelStopIndex = 0;  // of the wedge on which it stops
  int WedgeBaseValue = 0;  // printed on that wedge
  std::int64_t BetMultiplier = 0;
  std::int64_t TotalBet = 0;
  // Of wheels with several rounds. Their games read these.
  int TotalRounds = 0;
  std::vector<std::vector<WheelBonusWedgeData>> RoundData;
};

// Reads that out of the reply to a spin, or out of the last spin when the game opens.
class WheelBonusParametersForwarder : public Component,
                                      public virtual IDataForwarder,
                                      public virtual IDataReceived<IWheelBonusParameters> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(operateIfInactive)); }
  void ForwardData(const INetworkData& networkData) override;

  bool operateIfInactive = false;

 protected:
  virtual void InvokeForwardParameters(const IWheelBonusParameters& parameters) { DataReceived(parameters); }
  virtual std::optional<IWheelBonusParameters> ExtraxtWheelData(const INetworkData& spinData);
  // Nothing for a spin without a wheel. Games read further values here.
  virtual std::optional<IWheelBonusParameters> ExtractWheelDataFromSpin(const INetworkData& spinResult);
};

enum class PowerHitStateId { NoPowerhit, WheelSpin };

// Whether a spin of the wheel was interrupted.
class WheelBonusPowerhitDataForwarder final : public Component, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;

  PowerHitStateId PowerHitState = PowerHitStateId::NoPowerhit;
};

// What the machine's information says of a wedge: "250". Throws for what is no whole number.
std::int64_t ReadWedgeValue(const std::string& text);

// What the wedges are worth, for all wheels of a game.
class WheelSegmentValuesData : public Component {
 public:
  // Keeps what the machine says, to be read when the wheel is shown.
  virtual void SaveSegmentValuesData(const INetworkData& networkData);
  virtual const std::vector<std::int64_t>& UpdateSegmentValues();

  static inline std::vector<std::int64_t> WheelSegmentValues;

 private:
  INetworkData saved;
};

class WheelBonusCoinWithholder final : public BonusCoinWithholderBase<IWheelBonusParameters> {};

}  // namespace Games::Shared
