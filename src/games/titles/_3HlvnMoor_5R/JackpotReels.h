#pragma once

#include "games/bonuses/overlays/OverlayWinForwarders.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::_3HlvnMoor_5R {

// Lets the reels glow whose lanterns have won a jackpot, until the clean-up.
class DelayedJackpotReelGlowAnimation : public Shared::Step, public virtual Shared::ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<Shared::OverlayDataForwarderBase> overlayForwarder;
  Ref<Shared::WinsForwarder> winsForwarder;
  std::vector<Ref<SceneObject>> reelGlow;  // reel by reel
  bool interruptOnStart = false;           // nobody waits until they have glowed enough
  Shared::ConditionObject jackpotWonCondition;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnWinsForwarded(const Shared::WinList& wins);

  std::vector<int> winningOverlayReels;
};

// The server also counts the lantern that hangs there anyway. That one has won nothing.
class THMMultiOverlayWinForwarder : public Shared::MultiOverlayWinForwarder {
 public:
  void Describe(Fields& fields) override;

  std::string winToIgnore = "FreeProgOverlay";

 protected:
  void AddWinEntries(Shared::WinList& winEntries, const Integration::INetworkData& wins) override;
};

}  // namespace Games::_3HlvnMoor_5R
