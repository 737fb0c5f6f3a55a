#pragma once

#include "FLGDDie.h"
#include "engine/input/Collider2D.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/dash/slams/SlamInputDetectors.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/IOffer.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

// The player's hand with two dice. He takes them up and throws them over the table, as gently or as hard as he likes,
// or has the spin button do it. A tap on a die shows its next side. Once the server has said how they fall, the button
// stops them. Then they glide to where they are seen best.
//
// It stands on the dice's parent, below the table, and its lengths are those of the table.
class FLGDDiceThrowController : public Component, public virtual IPointerHandler, public virtual IOffer {
 public:
  void Describe(Fields& fields) override;
  void FixedUpdate() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override { pointer = event.position; }
  void OnPointerUp(const PointerEvent& event) override;
  bool WaitsForThePlayer() const override { return waitingOnDiceData && !isThrown; }
  SceneObject* WhatToTouch() const override;

  void Activate();  // the player may throw
  void ResetController();
  void ThrowDice(glm::vec3 velocity);
  void DieMoveFinished();
  void SnapDiceForPowerhitSummary();  // they lie there already
  // How the last throw fell; -1 when nobody has said so. Whoever comes back hears of it before the table is there.
  std::array<int, 2> SavedDice() const;
  Ref<Camera> ActiveCamera();

  Event<> DiceDragged;
  Event<> DiceThrown;
  Event<> DiceFinished;

  Ref<BoxCollider2D> throwCollider;  // where he may take them; only while he may
  float dragRotationAmountMax = 10;  // how far they lean into it, in degrees
  float dragVelocitySetToMaxRotate = 400;
  float dragRotationMaxPerSecond = 10;  // in radians
  float dragAmountMinimumToThrow = 15;  // less is a tap
  Ref<FLGDDie> die1, die2;
  Ref<Body> topCollider, bottomCollider, leftCollider, rightCollider;  // the walls
  float diceCombinedHeight = 480, diceCombinedWidth = 235;
  Ref<SceneObject> endingPosition1, endingPosition2;
  float timeBeforeDiceTranslate = 2, endingTranslationTime = 1.5f;
  DelayObject diceStoppedFlow;
  std::vector<Ref<AudioHolder>> diceTumbleAudios;  // one of them sounds
  Ref<GenericDataForwarder> flgdDataForwarder;     // "Dice": [3, 5]
  Ref<DashButtonSlamInputDetector> throwDiceButtonInputDetector, slamDiceButtonInputDetector;
  std::vector<Ref<Camera>> cameras;  // of the table; without any, it is seen like all else

 protected:
  void OnCreated() override;

 private:
  void FLGDDataRecieved(const ForwarderData& data);
  void SetRollButton(bool enable);
  void SetSlamDiceButton(bool enable);
  void RollButtonHandler();
  void SlamButtonHandler();
  void BeginDrag();
  void FollowPointer();
  void Lean();
  void DieStoppedHandler();
  void MoveToDisplay();
  Routine MoveObject(Ref<FLGDDie> die, Ref<SceneObject> to);
  void SetCameraDepths(float depth) const;
  void PlayTumbleAudio();
  void StopTumbleAudio();
  glm::vec3 PointOnTable();
  SceneObject& Table() const { return *Owner().Parent(); }
  void ForDice(void (FLGDDie::*what)());

  bool waitingOnDiceData = false;
  bool isThrown = false;
  int diceToMonitor = 2;
  int diceThrowAudioIndex = -1;
  Ref<Camera> savedActiveCamera;

  // The drag
  bool mouseDown = false;
  bool diceDragged = false;
  glm::vec2 pointer{0};  // on the screen
  glm::vec3 mouseOffset{0}, diceStartingPosition{0}, lastPosition{0};
  glm::vec2 velocity{0};  // in the last frame
  long lastFrame = -1;
  glm::vec3 dragRotationVectorCurrent{0};
};

// How the dice have fallen: 7, or two threes.
class FLGDDiceTotalCondition : public ConditionalBase {
 public:
  enum class DiceType { ANY, HARD_WAY, EASY_WAY };  // the hard way is a pair

  void Describe(Fields& fields) override { fields(NAMED(flgdDataForwarder, totalToPass, typeRequirement)); }

  Ref<GenericDataForwarder> flgdDataForwarder;
  int totalToPass = 0;
  DiceType typeRequirement = DiceType::ANY;

 protected:
  void OnStarted() override;

 private:
  void DataHandler(const ForwarderData& data);
};

}  // namespace Games::Shared
