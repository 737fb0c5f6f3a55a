#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/flow/scenes/ReelsceneControllerWithFeatures.h"

namespace Games::Shared {

// Free games in a scene of their own. It spins by itself until a reply leads elsewhere, and takes up a player who left
// in the middle of them. Nobody leaves the game from here.
class FreeGamesPowerHitScene : public ReelSceneController {
 public:
  void Describe(Fields& fields) override;

  bool PerformPlay() override;
  void HideScene() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  bool AllowGameExit() const override { return false; }

  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<FreeGamesParametersForwarder> freeGamesForwarder;
  bool enableAutoPlayOnPowerHitRecovery = true;  // else the player starts the first spin after he has come back

 protected:
  void OnStarted() override;

  virtual bool NoFreeGamesRemaining() const { return freeGamesRemaining == 0; }
  // Goes along with each spin, so that the server keeps the player's place.
  virtual INetworkData PowerhitData() const { return PowerHitFlows::WithNextId({}); }
  virtual void OnFreeGamesParametersreceived(const IFreeGamesParameters& parameters) {
    freeGamesRemaining = parameters.FreeGamesRemaining;
  }

  std::int64_t freeGamesRemaining = -1;  // not known yet
  bool powerhitRecovery = false;         // the scene is about to be taken up again

 private:
  // The last spin was the last one here, or has led to another bonus.
  bool LeadsElsewhere() const;
};

// The same with features inside: a pick or a wheel, after which the free games go on.
class FreeGamesPowerHitSceneWithFeatures : public ReelsceneControllerWithFeatures {
 public:
  void Describe(Fields& fields) override;

  void HideScene() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  bool AllowGameExit() const override { return false; }

  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Ref<FreeGamesParametersForwarder> freeGamesForwarder;

 protected:
  void OnStarted() override;
  void PostSpinDelayFinished(IDelayElement& step) override;
  void FeaturesCompleteFlowFinished(IDelayElement& step) override;
  virtual void OnFreeGamesParametersreceived(const IFreeGamesParameters& parameters) {
    freeGamesRemaining = parameters.FreeGamesRemaining;
  }

  std::int64_t freeGamesRemaining = -1;
  bool powerhitRecovery = false;

 private:
  // The last spin was the last one here, or has led to another scene.
  bool LeadsElsewhere() const;
};

}  // namespace Games::Shared
