#pragma once

#include "HoldAndRespinGameplayController.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/TimedStep.h"

// What the flows of orbs over another scene are made of.
namespace Games::Shared {

// Points at the spin button until somebody interrupts it.
class HoldAndRespinPromptArrowDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(introDelay, idleDelay, outroDelay)); }

  void InterruptReset(bool callDelayFinished) override;

  DelayObject introDelay, idleDelay, outroDelay;

 protected:
  void Perform() override;

 private:
  void IntroFinished(IDelayElement&);
};

// Counts what one cell is worth into a meter. All meters of this kind count on from the same total.
class DelayedIncrementCustomMeter : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;

  Ref<Label> rollupMeter;
  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;
  int symbolIndex = 0;
  float rollupDuration = 1.5f;
  float progressiveRollupDuration = 2.5f;
  bool snapRollup = false;
  bool perserveProgressiveRollupDuration = false;             // a jackpot that is shown at once still takes its time
  Ref<GenericDataForwarderBase> customRollupAmountForwarder;  // the total to count to, in place of a cell
  std::string customRollupAmountName;

 protected:
  void OnStarted() override { Write(""); }  // the others may be counting already
  void OnDestroyed() override { currentMeterValue = 0; }
  void Perform() override;

 private:
  void CountTo(std::int64_t end, float duration);
  Routine Rollup(std::int64_t end, float duration);
  void Write(const std::string& text);
  void Show(std::int64_t coins);

  static inline std::int64_t currentMeterValue = 0;
};

// How many turns are left: written, or as clips that lead from one number to another.
class GamesRemainingMeterHandler : public Step {
 public:
  struct GamesRemainingAnimation {
    void Describe(Fields& fields) {
      fields(NAMED(previousGamesRemaining, gamesRemaining, animationComponent, animationClip));
    }

    int previousGamesRemaining = 0;
    int gamesRemaining = 0;
    Ref<ClipPlayer> animationComponent;
    Ref<Clip> animationClip;
  };

  void Describe(Fields& fields) override;

  void DecrementMeter(const Event<>& callback);
  void IncrementMeter(const Event<>& callback);
  void PowerHit();
  static void SnapMeter(const GamesRemainingAnimation& transition);

  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;
  Ref<IReelContainer> reelContainer;
  int remainingSpinsResetValue = 3;
  std::vector<GamesRemainingAnimation> gamesRemainingAnimations;
  Ref<Label> gamesRemainingText;  // its clip is played with each new number

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Perform() override;

 private:
  void FirstReelStarted() { previousGamesRemaining = dataForwarder->RemainingSpins() - 1; }
  void Write(int left) const;
  void Animate(const GamesRemainingAnimation* transition, const Event<>& callback);
  Routine TellAfter(float seconds, Event<> callback);

  int previousGamesRemaining = 0;
};

class DelayedUpdateGamesRemainingMeter : public Step {
 public:
  enum class MeterAction { Increment, Decrement };

  void Describe(Fields& fields) override { fields(NAMED(action, meterHandler)); }

  MeterAction action = MeterAction::Increment;
  Ref<GamesRemainingMeterHandler> meterHandler;

 protected:
  void Perform() override;
};

// Passes unless so many turns are left.
class HRGamesRemainingCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, numGamesRemainingDesired)); }

  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;
  int numGamesRemainingDesired = 0;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void DataReceived(bool) { SetPasses(dataForwarder->RemainingSpins() != numGamesRemainingDesired); }
};

// Asks anew each time.
class HRSymbolCondition : public Component, public virtual IConditional {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelIndexToCheck, dataForwarder)); }

  bool Passes() const override;

  int reelIndexToCheck = -1;  // which cell
  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;

 protected:
  virtual bool IsSo() const = 0;

 private:
  mutable bool passes = false;
};

class HRSymbolHasProgressiveCondition : public HRSymbolCondition {
 public:
  void Describe(Fields& fields) override {
    HRSymbolCondition::Describe(fields);
    fields(NAMED(progLevelToCheck));
  }

  int progLevelToCheck = -1;  // any

 protected:
  bool IsSo() const override;
};

class HRSymbolOnReelCondition : public HRSymbolCondition {
 protected:
  bool IsSo() const override { return dataForwarder->IsLocked(reelIndexToCheck); }
};

// Tells the game around that a jackpot is being shown, and when that is over.
class HoldAndRespinProgressivePresentationEvents : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(blueprint, dataForwarder, reelIndex, progressiveLevelOverride, startPresentation));
  }

  Ref<HoldAndRespinBlueprint> blueprint;
  Ref<DynamicExtension::HoldAndRespinDataForwarder> dataForwarder;
  int reelIndex = 0;                  // whose jackpot
  int progressiveLevelOverride = -1;  // or that one
  bool startPresentation = true;

 protected:
  void Perform() override;
};

// There it lights up.
class HoldAndRespinProgressivePresentation : public Component {
 public:
  struct ProgressivePresentation {
    void Describe(Fields& fields) { fields(NAMED(progLevel, animationComponent, animationClip)); }

    int progLevel = 0;
    Ref<ClipPlayer> animationComponent;
    Ref<Clip> animationClip;
  };

  void Describe(Fields& fields) override { fields(NAMED(dynamicExtensionBuilder, presentationElements)); }

  Ref<HoldAndRespinDynamicExtensionBuilder> dynamicExtensionBuilder;
  std::vector<ProgressivePresentation> presentationElements;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Started(int level);
  void Ended(int level);
  const ProgressivePresentation* ElementFor(int level) const;
};

}  // namespace Games::Shared
