#include "PickAReelScenes.h"

#include "PickAReelReelController.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

static const Registered<PickAReelSceneController> registeredPickAReelSceneController;
static const Registered<BaseGamePowerHitSceneWithPickAReel> registeredBaseGamePowerHitSceneWithPickAReel;
static const Registered<FreeGamesPowerHitSceneWithPickAReel> registeredFreeGamesPowerHitSceneWithPickAReel;

static GameLayerRequestManager& Requests() { return GameController::Instance()->RequestManager(); }

template <class Scene>
void PowerHitSceneWithPickAReel<Scene>::Describe(Fields& fields) {
  Scene::Describe(fields);
  fields(NAMED(pickAReelDataForwarder, reelStopsDataForwarder, reelContainer, pickAReelController));
}

template <class Scene>
void PowerHitSceneWithPickAReel<Scene>::OnPowerHitGameLoaded(const std::string& feature,
                                                             const INetworkData& powerhitData,
                                                             const INetworkData& persistentData) {
  Scene::OnPowerHitGameLoaded(feature, powerhitData, persistentData);
  const int waiting = PickAReelPicks::WaitingReel(*pickAReelDataForwarder->Info(), powerhitData);
  if (!this->IsHere(feature) || waiting < 0 || !PickAReelReelController::Instance()) return;
  pickAReelController->powerHitReelToPerformPickAReel = waiting;
  // The spin goes on. As during any other, the dash has to wait for its end.
  this->playCurrentlyExecuting = true;
  this->PrepareSpin();
  reelContainer->AllReelsStarted.AddUnique(this, &PowerHitSceneWithPickAReel::AllReelsStarted);
  this->reelController->Spin();
}

template <class Scene>
void PowerHitSceneWithPickAReel<Scene>::AllReelsStarted() {
  reelContainer->AllReelsStarted.Remove(this, &PowerHitSceneWithPickAReel::AllReelsStarted);
  reelContainer->SetReelStops(reelStopsDataForwarder->ReelStops());
  reelContainer->HoldFrom(pickAReelController->powerHitReelToPerformPickAReel);
  reelContainer->Slam();
}

// Where the spin leads the game hears at its end.
template <class Scene>
void PowerHitSceneWithPickAReel<Scene>::OnPowerHitGameReceivedControl(const std::string& feature,
                                                                      const INetworkData& powerhitData,
                                                                      const INetworkData& persistentData) {
  if (this->playCurrentlyExecuting) {
    ReelSceneController::OnPowerHitGameReceivedControl(feature, powerhitData, persistentData);
  } else {
    Scene::OnPowerHitGameReceivedControl(feature, powerhitData, persistentData);
  }
}

bool BaseGamePowerHitSceneWithPickAReel::PerformPlay() {
  Requests().AdditionalRequestData["PowerHit"] = PowerHitFlows::WithNextId({PickAReelPicks::Item(0)});
  return PowerHitSceneWithPickAReel::PerformPlay();
}

void BaseGamePowerHitSceneWithPickAReel::HideScene() {
  if (const auto game = GameController::Instance()) game->RequestManager().AdditionalRequestData.erase("PowerHit");
  PowerHitSceneWithPickAReel::HideScene();
}

INetworkData FreeGamesPowerHitSceneWithPickAReel::PowerhitData() const {
  return PowerHitFlows::WithNextId({PickAReelPicks::Item(0)});
}

}  // namespace Games::Shared
