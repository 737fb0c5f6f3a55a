#pragma once

#include "WheelPointers.h"
#include "games/core/effects/SymbolFlights.h"
#include "games/core/meters/RollupMeterBase.h"

// How the player sees his points and pointers grow.
namespace Games::DZB7_BW {

using Shared::Step;

struct SymbolFade {
  void Describe(Fields& fields) { fields(NAMED(startColor, finalColor, fadeStartTime, fadeLength)); }
  float FlowLength() const { return fadeLength + fadeStartTime; }
  Color At(float time) const;

  Color startColor, finalColor;
  float fadeStartTime = 0;  // in seconds
  float fadeLength = 0;
};

// One size after another.
struct SymbolScales {
  struct SymbolScale {
    void Describe(Fields& fields) { fields(NAMED(scale, scaleDuration)); }

    glm::vec2 scale{1};
    float scaleDuration = 0;
  };

  void Describe(Fields& fields) { fields(NAMED(symbolScales)); }
  float FlowLength() const;
  glm::vec2 At(float time, glm::vec2 start) const;

  std::vector<SymbolScale> symbolScales;
};

// On its way a point grows, shrinks and fades.
class PointFlight : public Shared::ProgramaticAnimation {
 public:
  float Duration() const override { return std::max(fadeAnimation.FlowLength(), scaleAnimations.FlowLength()); }

  Ref<SpriteRenderer> sprite;
  SymbolFade fadeAnimation;
  SymbolScales scaleAnimations;
  glm::vec2 startScale{1};

 protected:
  Routine AnimateObject() override;
};

// Each bonus symbol sends a point to the clock, one after another, and the meters count along.
class AdditionalPointersDelay : public Shared::SymbolFlights {
 public:
  static constexpr int POINTS_PER_BONUS_SYMBOL = 1;

  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> wheelPointerData;
  Ref<Shared::RollupMeterBase> totalPointsMeter, totalPointersMeter;
  Ref<SceneObject> symbolRendererParentTransform;  // what flies
  Ref<SpriteRenderer> symbolRenderer;
  glm::vec3 finalSymbolLocation{0};  // in the space in which it flies, which may move with the reels
  SymbolFade fadeAnimation;
  SymbolScales scaleAnimations;

 protected:
  void OnCreated() override;
  void SetOff(const Shared::Symbol& symbol) const override;
  void Arrive(const DelayCallback& done) override;
  void Rest() override;

  virtual void BonusSymbolAnimationComplete();

 private:
  void OnWheelPointerDataReceived(const ForwarderData& data);

  Ref<PointFlight> pointFlight;
  ClockPoints clock;
  int displayingPoints = 0;
  int displayingPointers = 0;
};

// Shows how the clock stood before the spin as soon as that is known, and as a step how it stands now.
class DelayedSetPointerMeters : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> dataForwarder;
  Ref<Shared::MeterBase> pointersMeter, totalPointsMeter;
  bool addSpinPointsOnDelay = false;  // else the step, too, shows how it stood before

 protected:
  void OnCreated() override { ListenTo(dataForwarder, this, &DelayedSetPointerMeters::OnDataReceived); }
  void OnEnabled() override { DisplayMeters(true); }
  void Perform() override;

  virtual void OnDataReceived(const ForwarderData& data);
  virtual void ResetData() { clock = {.triggeringSymbols = clock.triggeringSymbols}; }
  virtual void DisplayMeters(bool addPointsFromSpin);

 private:
  ClockPoints clock;
};

}  // namespace Games::DZB7_BW
