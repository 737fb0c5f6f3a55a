#pragma once

#include "games/bonuses/jackpotmarks/MarkData.h"
#include "games/bonuses/respins/again/RespinController.h"
#include "games/core/legacyreels/LegacyReel.h"
#include "games/core/steps/Step.h"

// A machine that gives the money back: some reels turn once more, backwards.
namespace Games::FizzoWickle {

using namespace Shared;

// A refund also comes by itself after a jackpot, for which the player has left the reels.
class FizzoWickleRespinController : public RespinController {
 public:
  void Describe(Fields& fields) override;

  Ref<LegacyGrommundJackpotDataForwarder> gmjDataForwader;

 protected:
  void OnStarted() override;
  void RespinForwarder_ForwardRespinData(const std::optional<IRespinData>& data) override;
  virtual void OnGMJDataReceived();
  // For games that keep popups away. Comes with either kind of data.
  virtual void DisablePopups() {}

  bool respinTriggered = false;
  bool gmjWon = false;
};

// Turns some reels round before they spin again, and back afterwards.
class RespinDirectionChange : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(respinController, reels, backwardsReels)); }

  void SetReelDirections();

  Ref<RespinController> respinController;
  std::vector<Ref<LegacyReel>> reels;  // by their numbers
  std::vector<int> backwardsReels;

 protected:
  void Perform() override { Finish(); }
  void Rest() override { SetReelDirections(); }
};

}  // namespace Games::FizzoWickle
