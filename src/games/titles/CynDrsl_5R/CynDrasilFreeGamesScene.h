#pragma once

#include "CynDrasilPickScreen.h"
#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"

namespace Games::CynDrsl_5R {

// Free games that begin with a pick in their own scene, and play by themselves from then on.
class CynDrasilFreeGamesScene : public FreeGamesPowerHitScene {
 public:
  void Describe(Fields& fields) override;

  void HideScene() override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;

  void OnPowerHitGameLoaded(const std::string& feature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& feature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  std::string pickScreenFeatureName = "BonusChoice";  // the location of the pick
  Ref<CynDrasilPickScreen> pickScreen;

 protected:
  void OnStarted() override;

  // Nobody spins before he has picked.
  bool DisableDash() const override { return IsPickScreenState() || FreeGamesPowerHitScene::DisableDash(); }
  void ProcessError(const INetworkData& error) override;
  void OnFreeGamesParametersreceived(const IFreeGamesParameters& parameters) override;

 private:
  bool IsPickScreenState() const;
  void PickScreenClosed();

  std::int64_t spinsUsed = 0;
  bool hasPicked = false;  // and seen what that brings. No reply tells of it before the first free game
};

}  // namespace Games::CynDrsl_5R
