#pragma once

#include "PickAReelController.h"
#include "PickAReelPowerHit.h"
#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"
#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/flow/scenes/ContentScene.h"

namespace Games::Shared {

// The scene with the three reels. It is always there, for whichever scene needs it: what it shows comes and goes by
// itself.
class PickAReelSceneController : public ContentSceneWithData {
 public:
  PickAReelSceneController() { sceneName = "PickAReel"; }
  void HideScene() override {}
};

// A scene with reels that the player picks. When he comes back to one that waits for him, the reels spin once more to
// where the server has let them stop, and land up to that one at once.
template <class Scene>
class PowerHitSceneWithPickAReel : public Scene {
 public:
  void Describe(Fields& fields) override;
  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<PickAReelDataForwarder> pickAReelDataForwarder;
  Ref<ReelStopsDataForwarder> reelStopsDataForwarder;
  Ref<PickAReelReelContainer> reelContainer;
  Ref<PickAReelController> pickAReelController;

 private:
  void AllReelsStarted();
};

class BaseGamePowerHitSceneWithPickAReel : public PowerHitSceneWithPickAReel<ReelSceneController> {
 public:
  bool PerformPlay() override;
  void HideScene() override;
};

class FreeGamesPowerHitSceneWithPickAReel : public PowerHitSceneWithPickAReel<FreeGamesPowerHitScene> {
 protected:
  INetworkData PowerhitData() const override;
};

}  // namespace Games::Shared
