#pragma once

#include "SuperKaldoraScene.h"
#include "games/bonuses/wheels/WheelSpinButton.h"
#include "games/bonuses/wheels/profiles/WheelSpinButton_Gen2.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// What the wedges with coins are worth at the bet of the moment.
class SkdWheelWedgeForwarder : public Component,
                               public virtual IDataForwarderPathSettings,
                               public virtual IAllDataForwardedListener,
                               public virtual IDataReceived<std::vector<std::int64_t>> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(betInfoForwarder)); }

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& node) override;
  void AllDataForwarded(const std::string& command) override;
  const std::vector<std::int64_t>& WedgeValues() const { return wedgeValues; }

  Ref<IBetInfoForwarder> betInfoForwarder;

 protected:
  void OnCreated() override;

 private:
  void BetChanged(const IBetInfo& bet);

  std::vector<std::int64_t> baseWedgeValues;  // in whole bets
  std::vector<std::int64_t> wedgeValues;
  std::int64_t totalBet = 0;
  bool betChanged = false;
};

// The hand on such a wheel. Once it has thrown it, the wheel turns by itself.
class SkdWheelSpinButton : public MultiCameraWheelSpinButton {
 public:
  void ResetButton();
  // Somebody has spun the wheel without touching it.
  void TakeAsPressed();
};

// The wheel of one orb. It comes out, waits for the player, stops where the server has said and goes back. All wheels
// of a bonus are settled by one reply, which the first of them asks for.
class SkdWheelController : public Component,
                           public virtual IDelayElement,
                           public virtual IAllDataForwardedListener,
                           public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;
  void AllDataForwarded(const std::string& command) override;
  // Asks what they will win before the first one is there.
  void SendSpinRequest() { SendSpinRequest(true); }

  bool IsLastWheel() const;
  bool CanSlam() const { return spinController->Spinning() && !spinController->SpinningForever(); }
  static float GetAngleFromWedge(int wedgeIndex);
  static WheelSpinProfile::Elements GetSpinForeverElements(float speed);
  WheelSpinProfile::Elements GetSpinToStopElements(float speed) const;

  Event<> WheelSpunWithResponse;  // it is known where the wheel stops

  Ref<SceneObject> wheelParent;
  Ref<SkdWheelSpinButton> spinButton;
  Ref<Wheel_Gen2> spinController;
  Ref<SkdDataForwarder> skdDataForwarder;
  Ref<SuperKaldoraScene> sceneController;
  Ref<SkdWheelWedgeForwarder> wheelWedgeForwarder;
  DelayObject introFlow, idleFlow, outroFlow, spinStartFlow, wheelCreditCelebrationFlow,
      wheelProgressiveCelebrationFlow;
  Ref<SceneObject> inputDetector;
  std::vector<DecelerationConfig> decelerationSettings;
  std::vector<float> digitSizes = {100, 95, 90, 85};  // of what is written on a wedge, in percent
  std::vector<Ref<Label>> creditWedges;

 protected:
  void OnCreated() override;
  void OnStarted() override;

 private:
  void SendSpinRequest(bool preSpin);
  void IntroFinished(IDelayElement&);
  void OfferSpin();
  void AllowSlam(bool allow);
  void SlamReceived();
  void ButtonPressed(const SpinButtonPressedEventArgs& press);
  void StartSpin(float speed, WheelRotation rotation);
  void StopWhereTheServerSays();
  void SpinComplete(Wheel_Gen2&);
  void CelebrationFinished(IDelayElement&) {
    outroFlow->PerformDelayAction({this, &SkdWheelController::OutroFinished});
  }
  void OutroFinished(IDelayElement&);
  void Hide();
  void ServerRefused(const INetworkData& error);
  void WriteWedges(const std::vector<std::int64_t>& values);

  Ref<ISlamInputDetector> slamInputDetector;
  Owned<WheelSpinProfile> foreverProfile, stopProfile;
  DelayCallback delayComplete;
  bool waitingOnSpinResult = false;
  bool isPreSpin = false;
  bool wasRefused = false;
};

// Celebrates the wedge on which the wheel has stopped, each in its own way.
class SkdWheelWedgeCelebrationDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sceneController, dataForwarder, wedgeDelays)); }

  Ref<SuperKaldoraScene> sceneController;
  Ref<SkdDataForwarder> dataForwarder;
  std::vector<DelayObject> wedgeDelays;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void WedgeFinished(IDelayElement&);

  DelayObject wedgeDelay;
};

// Carries the wheel out of its orb to the middle, and back.
class SkdWheelSymbolMovementDelay : public Step {
 public:
  enum class MovementDirection { Intro, Outro };

  void Describe(Fields& fields) override;

  Ref<ReelContainer> reelContainer;
  Ref<SuperKaldoraScene> sceneController;
  Ref<SceneObject> wheel;
  Ref<Clip> zoomClip;  // says how long it takes
  MovementDirection direction = MovementDirection::Intro;
  glm::vec2 centerPosition{0, 115};
  float waitTime = 0;
  float delayTime = 0;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  glm::vec3 OrbPosition() const;
  glm::vec3 Center() const;
  Routine Move(float duration);
};

// Ticks for this kind of wheel, which has the other kind of button.
class SkdWheelSpinAngleEventDelay : public WheelSpinAngleEventDelay {
 public:
  void Describe(Fields& fields) override;

  Ref<WheelSpinButton> hand;

 protected:
  void OnCreated() override;
};

// While the wheel slows down, a sound rises when a jackpot comes near, and the wedge of that jackpot begins to shine.
class SkdWheelAnticipationController : public Component {
 public:
  using Angles = std::vector<float>;

  void Describe(Fields& fields) override;

  // Where the sound begins and ends, clockwise and the other way round.
  Angles jackpotWedgeStartAngles = {337.5f, 247.5f, 157.5f, 67.5f};
  Angles jackpotWedgeStopAngles = {11.25f, 101.25f, 191.25f, 281.25f};
  Angles jackpotWedgeCCStartAngles = {22.5f, 112.5f, 202.5f, 292.5f};
  Angles jackpotWedgeCCStopAngles = {348.75f, 258.75f, 168.75f, 78.75f};
  // Where a wedge begins to shine, and where it is.
  Angles minorWedgeAngles = {168.75f, 270}, miniWedgeAngles = {348.75f, 90};
  Angles majorWedgeAngles = {78.75f, 180}, grandWedgeAngles = {258.75f, 0};
  Angles miniWedgeCCAngles = {191.25f, 90}, majorWedgeCCAngles = {281.25f, 180};
  Angles grandWedgeCCAngles = {101.25f, 0}, minorWedgeCCAngles = {11.25f, 270};
  Angles minorWedgeAnglesRate2 = {213.75f, 270}, miniWedgeAnglesRate2 = {33.75f, 90};
  Angles majorWedgeAnglesRate2 = {123.75f, 180}, grandWedgeAnglesRate2 = {146.25f, 0};
  Angles miniWedgeCCAnglesRate2 = {146.25f, 90}, majorWedgeCCAnglesRate2 = {236.25f, 180};
  Angles grandWedgeCCAnglesRate2 = {56.25f, 0}, minorWedgeCCAnglesRate2 = {326.25f, 270};
  Ref<Wheel_Gen2> wheel;
  Ref<SkdWheelController> wheelController;
  Ref<AudioHolder> anticipationA, anticipationB;
  float anticipationVolume = 1;
  Ref<ClipPlayer> grandWedge, majorWedge, minorWedge, miniWedge;
  Ref<Clip> rate1Clip, rate2Clip;

 protected:
  void OnCreated() override;

 private:
  // One jackpot: its wedge, and where that shines faster and faster.
  struct Wedge {
    Ref<ClipPlayer> player;
    const Angles &rate1, &rate1CC, &rate2, &rate2CC;
  };
  std::vector<Wedge> Wedges() const;

  void StopIsKnown();
  Routine Hope();
  void AngleReached(float angle);
  void Sound(float angle, bool clockwise);
  void Shine(const Ref<ClipPlayer>& wedge, const Angles& angles, float angle, const Ref<Clip>& clip);
  void SpinComplete(Wheel_Gen2&);

  bool canAnticipate = false;
  bool canAnticipateRate2 = false;
};

}  // namespace Games::Shared
