#pragma once

#include "games/core/data/reels/ReelStopsDataForwarder.h"
#include "games/core/flow/statics/StaticObjectConditions.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/reels/ReelController.h"
#include "games/core/reels/ReelNumbers.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps that do something with the reels.
namespace Games::Shared {

// Lets groups of reels stop together, one group after another. Held reels don't count.
class DelayedReelStopController : public Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<float> reelStopDelays;  // one for each group, in seconds
  Ref<ReelContainer> reelContainer;
  std::vector<ReelNumbers> ReelGroups;

 protected:
  void OnStarted() override { SetSpinDurations(); }
  void Perform() override;

 private:
  void SetSpinDurations() const;
};

// Slams them.
class DelayedReelsStop : public Step, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelController, reelControllerName)); }
  std::vector<std::string> GetUsedObjectNames() const override { return {reelControllerName}; }

  Ref<ReelController> reelController;
  std::string reelControllerName;  // when another scene has it

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

// Puts them on certain stops, without a spin: those given here, or the last ones from the server.
class DelayedSetReelStops : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, reelStopsDataForwarder, reelStopsToSet)); }

  Ref<ReelContainerBase> reelContainer;
  Ref<ReelStopsDataForwarder> reelStopsDataForwarder;
  std::vector<int> reelStopsToSet;

 protected:
  void Perform() override;
};

// Lets them turn until it is said otherwise, or lets them land again.
class DelayedSpinForever : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { SpinForever(false, {}); }

  bool performInInterrupt = false;
  bool spinForever = false;
  Ref<ReelContainerBase> reelContainer;
  std::string staticObjectReelContainerName;  // when another scene has it
  std::vector<int> reelsToControl;            // none means all

 private:
  void SpinForever(bool spin, const std::vector<int>& reels) const;
};

// Waits until a reel is at rest.
class DelayedWaitForReelStop : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reel)); }

  Ref<Reel> reel;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SpinStopped(int) { Finish(); }
};

class DelayedSetReelSpinSpeed : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reel, modifiedSpinSpeed, modifiedBounceSpeed)); }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}

  Ref<ReelBase> reel;
  float modifiedSpinSpeed = 1;
  float modifiedBounceSpeed = 1;
};

}  // namespace Games::Shared
