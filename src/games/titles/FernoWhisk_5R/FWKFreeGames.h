#pragma once

#include "FWKWheel.h"
#include "FWKWheelBonusParametersForwarder.h"
#include "ForwardedNumber.h"
#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/bonuses/wheels/HandSpeed.h"
#include "games/bonuses/wheels/WheelSpinButton.h"
#include "games/core/steps/Step.h"

// How many games are free, and what they pay.
namespace Games::FernoWhisk_5R {

using namespace Shared;

// Writes on the cards how many free games there are for so many bids. Only from two bids on are there some that pay
// more.
class FWKFreeGamesChoiceValueController : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarder> initiationsDataForwarder;
  Ref<GenericDataForwarder> bonusChoiceValuesForwarder;
  std::vector<Ref<Label>> firstChoiceTextAreas;
  std::vector<Ref<Label>> secondChoiceFreeGamesTextAreas;
  std::vector<Ref<Label>> secondChoiceMultiplierTextAreas;
  std::vector<Ref<SceneObject>> freeGamesChoiceGameObjects;
  std::vector<Ref<SceneObject>> multiplierChoiceGameObjects;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void TakeValues(const ForwarderData& data);
  void SetTextAreas();

  std::vector<INetworkData> bonusChoiceValues;
  ForwardedNumber<int> initiations{0};
};

// The player flings the wheel of free games, or has it spun by a button. It turns on as he has flung it until the
// server says where it stops.
class FWKDelayedFreeGamesWheelSpin : public Step, public virtual IOffer {
 public:
  enum class TouchState { Idle, Held, Spinning, Stopped };

  void Describe(Fields& fields) override;

  bool WaitsForThePlayer() const override { return isOffered && spinButtonTouchState == TouchState::Idle; }
  SceneObject* WhatToTouch() const override { return wheelTransform.Get(); }
  Shared::WheelRotation WheelRotation() const { return releasedRotation; }

  Ref<FWKWheel> wheel;
  Ref<SceneObject> wheelTransform;
  Ref<Body> wheelPointerCollider;
  std::vector<Ref<Camera>> cameras;  // the last one that is on counts; without any, the main one
  Ref<FWKWheelBonusParametersForwarder> roundsWheelParametersForwarder;
  DelayObject wheelSpunDelay;            // until it stops
  DelayObject wheelFlashAnimationDelay;  // then
  Ref<ButtonBase> dashButton;

 protected:
  void OnStarted() override;
  void FixedUpdate() override;
  void Update() override;
  void Perform() override { EnableWheel(); }

 private:
  void EnableWheel();
  void DisableWheel();
  void HearPlayer(bool hear);
  void HearButton(void (FWKDelayedFreeGamesWheelSpin::*pressed)(const std::string&), bool hear);
  void OnWheelGrabbed();
  void OnWheelReleased();
  void OnSpinButtonPressed(const std::string&) { OnWheelReleased(); }
  void OnWheelParametersReceived(const IWheelBonusParameters& parameters);
  void Refused(const INetworkData& error);
  void Land();
  void OnWheelSpinComplete();
  void OnFlashSlammed(const std::string&) { OnFlashAnimationComplete(NoDelay::Instance()); }
  void OnFlashAnimationComplete(IDelayElement&);
  void FollowFinger();
  void Turn(float degrees);

  MouseClickDetector* mouseClickDetector = nullptr;
  TouchState spinButtonTouchState = TouchState::Idle;
  bool isOffered = false;
  bool awaitsReply = false;
  int wheelStopIndex = -1;
  std::optional<glm::vec2> toFingerLastFrame;
  HandSpeed handSpeed;
  float rotationSpeed = 0;
  bool spinButtonRotating = false;
  bool buttonSpin = false;
  Shared::WheelRotation releasedRotation = Shared::WheelRotation::Clockwise;
};

// Here the free games call what they have paid like any other bonus.
class FWKFreeGamesParametersForwarder : public FreeGamesParametersForwarder {
 protected:
  bool ExtractFreeGamesData(const INetworkData& freeGamesParameters) override;
};

}  // namespace Games::FernoWhisk_5R
