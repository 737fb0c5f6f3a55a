/*
 * Leads through the bonus in a circle: the reels spin, SpinComplete starts the awards, and their
 * end either starts the next spin or leaves the feature. How many spins there are comes from the
 * data last received, which one is on from currentSpinData. When a game is loaded again, it also
 * decides whether the bonus is taken up once more.
 */
#include "WorldFeature.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::GabbloWirth {

using Integration::ICasinoManager;

static const Registered<WorldFeature> registeredWorldFeature;
static const Registered<ModuleWorldFeature> registeredModuleWorldFeature;

void WorldFeature::Describe(Fields& fields) {
  FeatureBase::Describe(fields);
  fields(NAMED(worldBonusParameters, presentationCompleteDataForwarder, reelsController, currentSpinData, worldAwards));
  fields("spinReelsMono, featureWinFoundMono", spinReels, featureWinFound);
}

void WorldFeature::OnCreated() {
  if (worldBonusParameters) {
    worldBonusParameters->DataReceived.Add(this, &WorldFeature::WorldBonusParameters_DataReceived);
  }
  if (!presentationCompleteDataForwarder) return;
  presentationCompleteDataForwarder->PresentationCompleteReceived.Add(
      this, &WorldFeature::PresentationCompleteDataForwarder_PresentationCompleteReceived);
}

void WorldFeature::OnTransitionInComplete(IDelayElement& step) {
  FeatureBase::OnTransitionInComplete(step);
  // Registered before the spin starts, because a spin in which nobody takes part completes at
  // once. AddUnique keeps it to one registration, as coming back into the game leads here, too.
  reelsController->SpinComplete.AddUnique(this, &WorldFeature::ReelsController_SpinComplete);
  spinReels->PerformDelayAction({});
}

void WorldFeature::ReelsController_SpinComplete() {
  worldAwards->PerformDelayAction({this, &WorldFeature::AwardsPresentationComplete});
}

void WorldFeature::AwardsPresentationComplete(IDelayElement&) {
  // With 3 spins it goes on after index 0 and 1 and ends after 2. Without data Spins() is 0, so it
  // ends after the first round. The index moves before the reels start, because they read their
  // results by it.
  if (currentSpinData->CurrentSpinIndex < currentWorldData.Spins() - 1) {
    currentSpinData->IncrementCurrentSpin();
    return spinReels->PerformDelayAction({});
  }
  // Otherwise a later spin of these reels would start the awards again.
  reelsController->SpinComplete.Remove(this, &WorldFeature::ReelsController_SpinComplete);
  TransitionOut();
}

// The player comes back

bool WorldFeature::PowerhitIntoFeature(const INetworkData& powerhitData) const {
  if (!featureWinFound.Passes()) return false;
  // Three states: false means there is something left to show. True and unknown both leave it to
  // whether the data holds an "ID".
  if (presentationComplete == false) return true;
  return bool(DataForwarderUtility::Find(powerhitData, "ID", Integration::DataType::Int));
}

void WorldFeature::LoadOnPowerHit(const INetworkData& powerhitData) {
  if (PowerhitIntoFeature(powerhitData)) FeatureBase::LoadOnPowerHit(powerhitData);
}

// Where the game has opened in the calls and none is left, the reels are his again.
void WorldFeature::RunOnPowerHit(const INetworkData& powerhitData) {
  if (PowerhitIntoFeature(powerhitData)) return FeatureBase::RunOnPowerHit(powerhitData);
  const auto locations = GameLocationManager::Instance();
  if (locations && locations->Data() && locations->Data()->CurrentLocation == featureName) TransitionOut();
}

// With a question to the server

void ModuleWorldFeature::TransitionToFeature() {
  ICasinoManager::Instance()->AllowPopups(false, false);
  WorldFeature::TransitionToFeature();
}

// Goes past WorldFeature straight to FeatureBase, so PowerhitIntoFeature isn't asked and the
// feature isn't left from here.
void ModuleWorldFeature::RunOnPowerHit(const INetworkData& powerhitData) {
  ICasinoManager::Instance()->AllowPopups(false, false);
  FeatureBase::RunOnPowerHit(powerhitData);
}

}  // namespace Games::GabbloWirth
