#pragma once

#include "../bobbers/BobberAwards.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/steps/ICleanup.h"

namespace Games::MarrOzzo_5R_720W {

// What the server has said of one free game: how many have been played by then, and what has bitten.
class MRZ2SpinResult final {
 public:
  // The server tells of the picked floats first, in the order of the picks, and then of the others.
  MRZ2SpinResult(const std::vector<int>& picks, int spinIndex, const INetworkData& bobberPicks);

  bool PicksTriggered() const { return !BobberValues.empty(); }
  // Of the picked floats. What they bring is for the next free game.
  std::span<const MRZ2TotalBobberValue> Picked(int pickCount) const;

  int SpinIndex = 0;
  bool HasWilds = false;  // at a picked float
  std::vector<MRZ2TotalBobberValue> BobberValues;
};

// How the free games stand, and what is saved of them for who comes back.
class MRZ2BonusData final : public Component,
                            public virtual IDataForwarder,
                            public virtual IDataForwarderPathSettings,
                            public virtual IAllDataForwardedListener,
                            public virtual IPowerhitListener,
                            public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override { latestServerData = data; }
  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}
  void Cleanup() override { PickIndices.clear(); }
  void ClearData();

  // Both save how far the player has come. The second says whether that was his last pick.
  void HandlePickSelectionStarting();
  bool HandleBobberPicked(int bobberIndex);

  INetworkData PowerhitData() const;
  static INetworkData PickRevealCompletePowerhit();
  static INetworkData BonusStartedPowerhit();

  bool AllSpinsComplete() const { return SpinsRemaining < 1; }
  int AdditionalSpins() const;  // which this free game has brought
  // The picked floats of this free game, or of the one before.
  std::span<const MRZ2TotalBobberValue> Current() const { return PickedOf(CurrentSpin); }
  std::span<const MRZ2TotalBobberValue> Last() const { return PickedOf(LastSpin); }
  bool PicksTriggered() const { return CurrentSpin && CurrentSpin->PicksTriggered(); }

  int SpinsRemaining = 0;
  std::optional<MRZ2SpinResult> CurrentSpin, LastSpin;
  std::vector<int> PickIndices;
  int PickCount = 0;
  std::int64_t TotalWin = 0;

 private:
  void ParsePickData();
  std::span<const MRZ2TotalBobberValue> PickedOf(const std::optional<MRZ2SpinResult>& spin) const;

  INetworkData latestServerData;
};

// What was won for a free game: the first 5x or 3x among the floats, or 1; the first stack, or nothing.
int MultiplierOf(std::span<const MRZ2TotalBobberValue> bobbers);
std::string KingStackOf(std::span<const MRZ2TotalBobberValue> bobbers);

// A game that was left between two places opens where the player has begun to play: not at the lures when his free
// games have started.
class MRZ2FeatureNameDataForwarder final : public FeatureNameDataForwarder {
 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

}  // namespace Games::MarrOzzo_5R_720W
