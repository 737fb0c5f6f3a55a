#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/features/DelayElementFeatureBase.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// The walk of the cockroach as a feature of the base game. It asks the server what there is to find, and begins when
// that is known and the player has seen the intro.
class ZBRXandorFeature final : public DelayElementFeatureBase, public virtual IAllDataForwardedListener {
 public:
  void TransitionToFeature() override;
  void AllDataForwarded(const std::string& command) override;
  void LoadOnPowerHit(const INetworkData& powerhitData) override;
  void RunOnPowerHit(const INetworkData& powerhitData) override;

 protected:
  void OnFeatureIntroFlowComplete(IDelayElement& step) override;

 private:
  void AskForTheWalk();
  void CheckStartFeature();

  bool dataReceived = false;
  bool introFlowComplete = false;
};

}  // namespace Games::ZmBrll_5R
