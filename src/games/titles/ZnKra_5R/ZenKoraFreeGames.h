#pragma once

#include "games/bonuses/freegames/FreeGamesGameplayController.h"

namespace Games::ZnKra_5R {

using namespace Shared;

// The night in the hotel. Its free games may lead to the wheel, and go on after it.
class ZenKoraFreeGamesGameplayController : public FreeGamesGameplayController {
 public:
  void TransitionToFeature() override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;
  void TakeControl(const std::vector<GameControlReason>& reasons) override;
  void ReleaseControl(GameControlReason reason) override;

 protected:
  void OnFreeGamesDataReceived(const IFreeGamesParameters& parameters) override;
  void OnPostSpinFlowComplete(IDelayElement& step) override;
  void FeatureComplete() override;
};

// This game's server tells what all free games and the wheels among them have won, and what their lines have won.
class ZenKoraFreeGamesParametersForwarder : public FreeGamesParametersForwarder {
 public:
  void Cleanup() override;
  std::int64_t LineWinAmount() const { return lineWinAmount; }

 protected:
  bool ExtractFreeGamesData(const INetworkData& freeGamesParameters) override;

 private:
  std::int64_t lineWinAmount = 0;
};

}  // namespace Games::ZnKra_5R
