#pragma once

#include "PickAReelReelController.h"
#include "games/core/steps/Step.h"

// What happens while the player picks a reel. Each step does one thing and is done; who skips it has it done all the
// same.
namespace Games::Shared {

// The three reels begin to turn. They go on until they are stopped.
class PickAReelSpinReelsDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickAReelController)); }

  Ref<PickAReelReelController> pickAReelController;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

// They land: the picked one on what the player gets.
class PickAReelStopReelsDelay : public Step {
 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

// Shows at one of them whether it is good, brightly if it was picked. Who shows it puts it away.
class PickAReelPresentPickResultDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(litCheck, dimCheck, litX, dimX, pickIndex)); }

  Ref<SceneObject> litCheck;
  Ref<SceneObject> dimCheck;
  Ref<SceneObject> litX;
  Ref<SceneObject> dimX;
  int pickIndex = 0;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

// Plays the flow that belongs to what was picked last, in any bonus that tells its picks.
class IndexPickedDelayElement : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, indexedDelays)); }
  void PerformDelayAction(const DelayCallback& delayFinished) override { Picked()->PerformDelayAction(delayFinished); }
  void InterruptReset(bool callDelayFinished) override { Picked()->InterruptReset(callDelayFinished); }

  Ref<IPickBonusDataForwarder> dataForwarder;
  std::vector<DelayObject> indexedDelays;

 private:
  DelayObject Picked() const;
};

}  // namespace Games::Shared
