#pragma once

#include "engine/animation/Skeleton.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::ZmBrll_5R {

using namespace Games::Shared;

// One of the guests, of whom the player picks who hits the piñatas. Everything that it does is a step.
class PinataCharacter final : public Component {
 public:
  void Describe(Fields& fields) override;
  void ResetAll();

  Ref<SetableCondition> activeCondition;  // it has been picked
  Ref<Skeleton> skeleton;
  DelayObject loopAnimation;    // waits between two piñatas
  DelayObject selectAnimation;  // wants to be picked
  DelayObject stillAnimation, stillDimAnimation;
  DelayObject celebrateAnimation;
  DelayObject watchStartAnimation, watchSlamAnimation, watchEndAnimation;
  std::vector<DelayObject> hitAnimations;      // by the column of the piñata
  std::vector<DelayObject> walkOffAnimations;  // beside the celebration
};

// Lets the guest who has been picked do one thing after another. What it shall do next waits until it is done, and when
// there is nothing it waits.
class ZBRPinataCharacterController final : public Step, public virtual ICleanup {
 public:
  enum class CharacterState { CharacterPickIdling, PinataPickIdling, CharacterPicked, Hitting, Watching, WatchEnding };

  void Describe(Fields& fields) override {
    fields(NAMED(characters));
    fields("PlayCallback", &ZBRPinataCharacterController::PlayCallback);
  }

  int ActiveCharacterIndex() const { return activeCharacterIndex; }  // -1 when there is none
  CharacterState State() const { return currentState; }

  void SetPickedCharacter(int index);
  void StartCharacterPickLoop();
  void SetNextStatePinataIdle(bool start);
  // Each calls back once: when it is over, when the bat swings, and when the guest sits down to watch.
  void PlayCharacterPicked(const Event<>& callback);
  void PlayHit(int pinataIndex, const Event<>& callback);
  void PlayWatchStart(const Event<>& callback);
  void PlayWatchEnd();
  void SlamWatchStart();
  void SlamHit();
  void SlamCharacterPicked();
  void PlayCallback() { queuedCallback.Take()(); }
  void Cleanup() override;

  std::vector<Ref<PinataCharacter>> characters;

 protected:
  void Perform() override;

 private:
  Ref<PinataCharacter> CurrentActiveCharacter() const;
  void Queue(CharacterState state, const DelayObject& delay);
  void CheckNextState(bool slammed);
  void StepComplete(IDelayElement& step);
  Routine GoOnInTheNextFrame();
  void Beg(const Ref<PinataCharacter>& character);
  Routine BegAgain(Ref<PinataCharacter> character);

  int activeCharacterIndex = -1;
  CharacterState currentState = CharacterState::PinataPickIdling, queuedState = CharacterState::PinataPickIdling;
  DelayObject currentDelay, queuedDelay;
  Event<> queuedCallback;
  double startedAt = 0;
};

}  // namespace Games::ZmBrll_5R
