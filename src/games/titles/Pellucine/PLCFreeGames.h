#pragma once

#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/reels/ReelContainerBase.h"

// Each free game is a wave that washes over the reels.
namespace Games::Pellucine {

using namespace Shared;

// Counts the waves. However many are added, counting them takes a second and a half.
class PLCFreeGamesMeterController : public ToldFreeGamesCounter {
 public:
  void RollupTotalGamesText(const Event<>& complete) override;
};

class PLCDelayedFreeGamesMeterController : public DelayedFreeGamesCounterAction {};

// The wave itself. It comes when the reels have started, with the next of its five sounds, and passes as a condition
// when it is gone.
class PLCReelTransitionController : public ConditionalBase, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<SceneObject> ReelTransition;
  DelayObject ReelAnimation;
  Ref<ReelContainerBase> reelContainer;
  Ref<FreeGamesParametersForwarder> freeGamesForwarder;
  std::vector<DelayObject> waveCrashSound;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void AllReelsStarted();
  void TransitionEnd(IDelayElement&);
  void EndWave();

  size_t waveNum = 0;
};

// Writes its value in several places.
class PLCBasicMultiMeter : public RichTextBasicMeter {
 public:
  void Describe(Fields& fields) override;
  void SetValue(std::int64_t value) override;

  std::vector<Ref<Label>> multiTextComponent;
};

}  // namespace Games::Pellucine
