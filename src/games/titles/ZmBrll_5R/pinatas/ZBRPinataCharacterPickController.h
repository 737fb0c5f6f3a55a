/*
 * Declares a round with a single choice: as soon as the picked button has finished its own flow,
 * the outro plays, so there is no way back to idle for a second pick. The character and text
 * controllers are references that Describe can bind.
 */
#pragma once

#include "ZBRPinataCharacterController.h"
#include "ZBRPinataTextController.h"
#include "games/bonuses/picks/rounds/SinglePickController.h"
#include "games/core/dash/slams/SlamInput.h"

namespace Games::ZmBrll_5R {

// The player picks who hits the piñatas, and so how often.
class ZBRPinataCharacterPickController final : public SinglePickController {
 public:
  void Describe(Fields& fields) override;

  void HandleServerData(const INetworkData& data) override;
  void Cleanup() override;

  Ref<ZBRPinataCharacterController> characterController;
  Ref<ZBRPinataTextController> textController;
  SlamInput slam;

 protected:
  void CalculateWin() override;
  void OnPickSelected(IPickButton& pick) override;
  void OnPickButtonFlowComplete(IPickButton&) override { PlayOutro(); }
  void OnOutroComplete() override;

 private:
  void OnCharacterPickedSlammed();
  void OnCharacterPickedComplete();
};

}  // namespace Games::ZmBrll_5R
