#pragma once

#include "HoldAndRespinData.h"
#include "games/bonuses/freegames/FreeGamesPowerHitScene.h"

namespace Games::Shared {

// The scene in which orbs stay. It turns the open cells by itself, until the server leads elsewhere.
//
// With a full grid nothing is left to turn. The server may still want to be asked once more: then the scene does so,
// and goes home with the answer, or wherever that leads.
class HoldAndRespinReelSceneController : public FreeGamesPowerHitScene {
 public:
  void Describe(Fields& fields) override;

  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;

 protected:
  void OnStarted() override;

  bool NoFreeGamesRemaining() const override { return holdAndRespinSpinsRemaining == 0 || IsFull(); }
  std::vector<Ref<IReelController>> ReelControllers() const override;
  void PrepareSpin() override;
  void ProcessError(const INetworkData& error) override;
  void CheckToSendSpinRequest();

  std::int64_t holdAndRespinSpinsRemaining = -1;  // not known yet
  bool skipReelSpin = false;                      // the spin that is played turns nothing

 private:
  void HoldAndRespinDataReceived(const HoldAndRespinDataForwarder::HoldAndRespinParameters& parameters);
  bool IsFull() const;
  bool IsFullAndStays() const;
};

}  // namespace Games::Shared
