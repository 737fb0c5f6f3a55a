#pragma once

#include "ZBRPinataCharacterController.h"
#include "games/bonuses/picks/rounds/SinglePickController.h"
#include "games/core/meters/RollupMeterBase.h"

namespace Games::ZmBrll_5R {

// The party at which the piñatas hang: first the player picks one of the guests, then come as many rounds of piñatas as
// the server has dealt.
class ZBRMultiRoundPickController final : public MultiRoundPickController {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void Initialize() override {}
  void Cleanup() override;
  void Play() override;
  void OnActivePowerhitLoad() override;

  Ref<IPickController> characterPickController;
  Ref<ZBRPinataCharacterController> characterController;
  Ref<RollupMeterBase> totalWinRollupMeter;

 protected:
  Ref<IPickController> SingleRoundController() const override;
  void StartRound() override;
  void OnSubPresentationComplete(IPickController& round) override;

 private:
  Ref<IPickController> singleRoundControllerInterface;  // of the round that is played
};

}  // namespace Games::ZmBrll_5R
