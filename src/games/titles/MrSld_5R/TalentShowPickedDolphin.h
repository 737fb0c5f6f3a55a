#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/steps/Step.h"

// Which dolphin the player has picked for the show. The server keeps it, so that it is still his when he comes back.
namespace Games::MrSld_5R {

using namespace Shared;

constexpr int notPickedYet = -2;  // though the show has been won; -1 leads there without asking

// From what the server has kept. Nothing when there is none.
std::optional<int> DolphinIn(const INetworkData& powerhitData);

class TalentShowPickedDolphinController : public Component, public virtual IPowerhitListener {
 public:
  void SetIndexPicked(int index, bool sendPowerHitData);
  void SetPowerhitIndex(int index) { SetIndexPicked(index, false); }
  int GetPickedIndex() const { return pickedIndex; }
  bool PickedIndexSet() const { return indexSet; }
  // For others who save something, too.
  INetworkData GetPowerhitData() const;

  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Event<int> OnPickedDolphinUpdated;

 private:
  int pickedIndex = 0;
  bool indexSet = false;
};

// The one that a scene names, or else that of the game.
Ref<TalentShowPickedDolphinController> DolphinOf(const Ref<TalentShowPickedDolphinController>& named);

class DelaySetDolphinPickedIndex : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(staticObjectName, indexToSet)); }

  std::string staticObjectName;  // that of the controller
  int indexToSet = 0;

 protected:
  void Perform() override;
};

class TalentShowPickedDolphinConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dolphinIndexToCompare, pickedDolphinController)); }

  int dolphinIndexToCompare = 0;
  Ref<TalentShowPickedDolphinController> pickedDolphinController;

 protected:
  void OnStarted() override;

 private:
  void DolphinPicked(int index) { SetPasses(index == dolphinIndexToCompare); }
};

// Whoever has picked a dolphin goes on in the show. Whoever has not picks one first, where the reels are.
class MariSoldeFeatureNameDataForwarder : public FeatureNameDataForwarder {
 protected:
  void DeterminePowerHitLocation(const INetworkData& powerHitData, std::string& currentLocation,
                                 std::string& nextLocation) override;
};

}  // namespace Games::MrSld_5R
