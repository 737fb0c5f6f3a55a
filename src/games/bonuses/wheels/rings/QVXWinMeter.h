#pragma once

#include "QVXWheel.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/steps/DelayObject.h"

namespace Games::SharedBonuses::QVX {

// The values on their way from the rings to the meter: each swells at the pointer, and falls.
class QVXDropNumbers : public Component {
 public:
  void Describe(Fields& fields) override;

  // Both return how many seconds it takes.
  float PlayPulseAnimation(WheelRingValues ring);
  float PlayDropAnimation(WheelRingValues ring);
  void DeactivateAll();
  const std::string& TextOf(WheelRingValues ring) const { return numbers[static_cast<size_t>(ring)].text->text; }

  Ref<QVXWheel> wheel;
  Ref<QVXParametersForwarder> qvxParametersForwarder;
  int meterSize = 0;  // how many digits the meter has

 protected:
  void OnStarted() override;

 private:
  struct Number {
    Ref<Label> text;
    Ref<Clip> dropBuild3, dropBuild4, dropAdd3, dropAdd4, pulse;
    RoutineHandle showing;
  };

  void Activate(WheelRingValues ring);
  void Deactivate(WheelRingValues ring);
  Ref<Clip> DropClip(WheelRingValues ring) const;
  Routine Pulse(WheelRingValues ring);
  Routine Play(WheelRingValues ring, Ref<Clip> clip);

  std::array<Number, 3> numbers;
};

// Counts small amounts faster than great ones.
class QVXRollupMeter : public TextRollupMeter {
 public:
  struct RollupSetting {
    int range = 0;  // for amounts up to this
    float duration = 0;
    void Describe(Fields& fields) { fields(NAMED(range, duration)); }
  };

  void Describe(Fields& fields) override;
  using TextRollupMeter::RollupToChangedValue;
  float RollupToChangedValue() override;
  float GetRollupDuration(std::int64_t rollupAmount) const;

  std::vector<RollupSetting> rollupSettings;  // the narrowest that fits counts
};

// The light around the meter, which grows with each digit.
class QVXWinMeterGlow : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void ActivateStaticOn() { staticOnAnimation->PerformDelayAction({}); }
  virtual void ActivateStage(WheelRingValues ring);
  virtual void DeactivateMeterGlow();

  DelayObject staticOnAnimation, stageOneAnimation, stageTwoAnimation, stageThreeAnimation, resetAnimation;

 protected:
  void OnEnabled() override { DeactivateMeterGlow(); }
};

// What the rings have brought so far, in bets on a line: a sum that counts up, or a number that gets one digit after
// another. In the end it is what the server pays.
class QVXWinMeterController : public Component, public virtual IQVXAudioUser {
 public:
  // The places of the digits, and how the meter becomes narrower when it has too many.
  struct MeterResizeAnimations {
    void Describe(Fields& fields) {
      fields(NAMED(animationComponent, resize4To3, resize4To2, resize3To2, buildMeterDashes));
    }

    void Reset(int startingSize);
    float Resize(std::int64_t value);
    void EnableAllDashes(bool enable);
    void EnableDigitDash(int digit, bool enable);  // 1 is the last one

    Ref<ClipPlayer> animationComponent;
    Ref<Clip> resize4To3, resize4To2, resize3To2;
    std::vector<Ref<Renderer>> buildMeterDashes;
    int currentSize = 0;
  };

  void Describe(Fields& fields) override;

  virtual void ActivateWinMeter();
  virtual void DeactivateWinMeter();
  // These return how many seconds it takes.
  float PulseValue(WheelRingValues ring) { return dropNumbers->PlayPulseAnimation(ring); }
  float TransferValue(WheelRingValues ring) { return dropNumbers->PlayDropAnimation(ring); }
  float ResizeMeterDown();
  // Shows what has come with that ring.
  virtual void UpdateMeterValue(WheelRingValues ring);
  bool RollingUp() const { return !Builds() && rollupMeter->RollingUp(); }
  std::int64_t FinalMeterValue() const;

  Ref<QVXDropNumbers> dropNumbers;
  Ref<SceneObject> meterBackground;
  MeterResizeAnimations winMeterResize;
  Ref<ClipPlayer> meterValueScaleAnimation;
  Ref<RollupMeterBase> rollupMeter;
  Ref<Label> buildValueTextField;
  Ref<QVXWinMeterGlow> winMeterGlow;
  Ref<BetInfoForwarder> betInfoForwarder;
  Ref<QVXParametersForwarder> qvxParametersForwarder;

 protected:
  void OnCreated() override;
  void OnStarted() override { DeactivateWinMeter(); }
  void Update() override;

 private:
  const IQVXParameters& Parameters() const { return qvxParametersForwarder->CurrentData(); }
  bool Builds() const { return Parameters().WheelType == WheelType::Build; }
  std::int64_t ValueAfter(WheelRingValues ring) const;
  std::int64_t LargestValue() const;
  void ShowFaces(bool rollup, bool build);
  void BetInfoForwarder_ForwardBetInfo(const IBetInfo& newBetInfo) { creditsPerLine = newBetInfo.CreditsPerLine; }

  std::int64_t creditsPerLine = 0;
  bool rollingUpLastFrame = false;
};

}  // namespace Games::SharedBonuses::QVX
