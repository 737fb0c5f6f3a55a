#pragma once

#include "games/bonuses/picks/cycles/PickDataSender.h"
#include "games/core/media/sounds/AudioHolderSteps.h"
#include "games/core/steps/ICleanup.h"

namespace Games::FernoWhisk_5R {

using namespace Shared;

// The auctioneer's arm. It swings over to the gem that the next spin of the wheel pays for, as a step before that spin.
// The gems lie around the wheel, from the left over the top to the right.
class FWKWheelPointerController : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  // Which gems are the player's, in the order in which he has picked them.
  void SetGemPicks(const Counted<IPickCycleData>& cycleData) { pickedGems = cycleData; }
  // The next swing leads to that one of them.
  void SetGemIndex(int newIndex);
  int CurrentGemIndex() const { return currentGemIndex; }  // where it lies; -1 for none
  void Cleanup() override;

  Ref<SceneObject> wheelArm;
  Ref<DelayedPlayAudio> wheelArmAudio;
  std::vector<Ref<SceneObject>> litGemObjects;     // on gems that the arm has left
  std::vector<Ref<SceneObject>> activeGemObjects;  // on the one at which it points
  float animationTime = 1.5f;                      // of a swing

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

 private:
  void PointTo(float angle);
  void LeaveLastGem();
  Routine Swing();

  int currentGemIndex = -1;
  int lastGemIndex = -1;
  Counted<IPickCycleData> pickedGems;
  float wheelPointerDefaultRotation = 0;  // in degrees
  float wheelPointerEndRotation = 0;
};

}  // namespace Games::FernoWhisk_5R
