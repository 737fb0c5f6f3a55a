/*
 * Keeps the index of the picked dolphin, announces changes, and uses the stored pick to decide
 * where a returning player resumes. A pick made by a step goes through SetIndexPicked and is
 * saved; one that was loaded takes the same path without being saved again. Conditionals follow
 * the event and also read the current state when they start.
 */
#include "TalentShowPickedDolphin.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::MrSld_5R {

static const Registered<TalentShowPickedDolphinController> registeredTalentShowPickedDolphinController;
static const Registered<DelaySetDolphinPickedIndex> registeredDelaySetDolphinPickedIndex;
static const Registered<TalentShowPickedDolphinConditional> registeredTalentShowPickedDolphinConditional;
static const Registered<MariSoldeFeatureNameDataForwarder> registeredMariSoldeFeatureNameDataForwarder;

std::optional<int> DolphinIn(const INetworkData& powerhitData) {
  using namespace DataForwarderUtility;
  const INetworkData picked = Find(powerhitData, "GameData\\DolphinPickedIndex", DataType::Int);
  // The optional keeps a missing value apart from a stored negative one, which has a meaning of
  // its own.
  return picked ? std::optional(picked.GetIntData()) : std::nullopt;
}

void TalentShowPickedDolphinController::SetIndexPicked(int index, bool sendPowerHitData) {
  // Index and flag are set before the event, so listeners that ask the controller already get the
  // new pick.
  pickedIndex = index;
  indexSet = true;
  OnPickedDolphinUpdated(index);
  if (sendPowerHitData) PowerHitFlows::Save({GetPowerhitData()});
}

INetworkData TalentShowPickedDolphinController::GetPowerhitData() const {
  // DolphinIn reads this same name under GameData, so the two have to change together.
  return Integration::IntData("DolphinPickedIndex", pickedIndex);
}

void TalentShowPickedDolphinController::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData,
                                                             const INetworkData&) {
  if (const std::optional<int> picked = DolphinIn(powerhitData)) SetPowerhitIndex(*picked);
}

Ref<TalentShowPickedDolphinController> DolphinOf(const Ref<TalentShowPickedDolphinController>& named) {
  if (named) return named;
  return StaticObjectManager::GetObject<TalentShowPickedDolphinController>("PickedDolphinController");
}

void DelaySetDolphinPickedIndex::Perform() {
  const auto dolphin = StaticObjectManager::GetObject<TalentShowPickedDolphinController>(staticObjectName);
  if (dolphin) dolphin->SetIndexPicked(indexToSet, true);
  // The step finishes even when no controller is found, so the flow does not stall.
  Finish();
}

void TalentShowPickedDolphinConditional::OnStarted() {
  const auto dolphin = DolphinOf(pickedDolphinController);
  if (!dolphin) return;
  dolphin->OnPickedDolphinUpdated.Add(this, &TalentShowPickedDolphinConditional::DolphinPicked);
  // A pick made before this subscription would otherwise be missed. The flag is checked because
  // the index starts at 0 and would pass for dolphin 0 though nothing was picked.
  if (dolphin->PickedIndexSet()) DolphinPicked(dolphin->GetPickedIndex());
}

void MariSoldeFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                  std::string& currentLocation,
                                                                  std::string& nextLocation) {
  // Has to run first, as the checks below work on the locations it leaves.
  FeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
  const std::optional<int> picked = DolphinIn(powerHitData);
  if (!picked || nextLocation != "TalentShowPickBonus") return;
  const bool wasAtPearls = currentLocation == "GrandaVeloRespinsBonus";
  // With a next location of TalentShowPickBonus, a pick of 1 at Base resumes in
  // TalentShowPickBonus. A pick of -2 at GrandaVeloRespinsBonus resumes at Base, and at Base it
  // changes nothing.
  if (*picked >= 0 && (wasAtPearls || currentLocation == "Base")) currentLocation = nextLocation;
  if (*picked < 0 && wasAtPearls) currentLocation = "Base";
}

}  // namespace Games::MrSld_5R
