#pragma once

#include "HoldAndRespinReels.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

// What happens in the scene where orbs stay.
namespace Games::Shared {

// Shows the cells as the player finds them: with the orbs that have led here.
class DelayedInitializeHoldAndRespinReels : public Step {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(reelContainer, holdAndRespinDataForwarder, reelStripDataForwarder));
  }

  // The container has the others, too.
  Ref<HoldAndRespinReelContainer> reelContainer;
  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<HoldAndRespinReelStripsDataForwarder> reelStripDataForwarder;

 protected:
  void Perform() override;
};

// How many turns are left. It counts down when the cells begin to turn. As a step it shows what the server says, which
// is more again when an orb has landed.
class HoldAndRespinMeterController : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void UpdateMeterValues(int value);
  void Cleanup() override;

  Ref<HeldCellsForwarder> holdAndRespinForwarder;
  Ref<IReelContainer> reelContainer;
  Ref<ClipPlayer> gamesRemainingAnimationComponent;
  Ref<Clip> fadeOutAnimation, fadeInAnimation;  // it goes when no turn is left, and comes back for the next bonus
  std::vector<Ref<Label>> meterValues;
  Ref<SceneObject> pluralGamesRemaining, singleGamesRemaining;  // what stands beside the number

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnFirstReelStarted() { UpdateMeterValues(currentMeterValue - 1); }

  int currentMeterValue = 0;
  bool visible = true;
};

// Greets each cell that lands with a step of its own.
class HoldAndRespinIdleAnimationController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(AnimationDelaysPerReel, reelContainer)); }

  std::vector<Ref<SceneObject>> AnimationDelaysPerReel;  // by cell
  Ref<IReelContainer> reelContainer;

 protected:
  void OnStarted() override;

 private:
  Routine Subscribe();
  void ReelBounced(int reelIndex);

  std::vector<Ref<IDelayElement>> IdleAnimationDelays;
};

// Collects one cell: its orb glows, and what it is worth goes to the meter of the bonus. A bell rings for a jackpot.
// Cells without an orb take no time, so that a list of these steps collects the whole grid.
class DelayedOrbRollupPresentation : public TimedStep {
 public:
  struct ProgressiveAnimations {
    void Describe(Fields& fields) { fields(NAMED(animationConditional, winMeterClip, progressiveClips)); }

    Ref<ConditionalBase> animationConditional;  // the first that passes says which clips there are
    Ref<Clip> winMeterClip;
    std::vector<Ref<Clip>> progressiveClips;  // by jackpot
  };

  void Describe(Fields& fields) override;

  Ref<HoldAndRespinDataForwarder> holdAndRespinDataForwarder;
  Ref<IReelContainer> reelContainer;
  int reelIndex = -1;  // which cell; without one, its place in the list of its siblings
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> defaultAnimationClip;
  Ref<RollupMeterBase> winMeterValue;
  Ref<ClipPlayer> meterAnimationComponent;
  Ref<Clip> meterAwardAnimationClip;
  Ref<GenericDataForwarderBase> overlayWinsForwarder;  // its "OverlayWins" say what the jackpots have paid
  std::vector<Ref<Label>> progressiveMeterValues;
  std::vector<ProgressiveAnimations> animationClips;
  std::vector<Ref<Clip>> jackpotWinMeterAnimationClips;  // by jackpot; without one it is collected like coins
  float winAnimationDelay = 0.5f;                        // seconds until the meter has them
  float jackpotWinAnimationDelay = 1.83f;
  Ref<AudioHolder> jackpotBellAudioHolder;
  DelayObject orbWinMeterAudioClip;
  DelayObject presentationStartedDelayMono, jackpotAwardedPresentationStartedDelayMono;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void Perform() override;
  void Rest() override;
  Routine DelayForTime() override;

 private:
  void OverlayWinsDataReceived(const ForwarderData& data);
  Ref<HoldAndRespinOrbSymbol> GetOrbSymbol() const;
  const ProgressiveAnimations* PassingAnimations() const;
  Ref<Clip> GetWinMeterAnimationClip() const;
  Ref<Clip> GetProgressiveAnimationClip(int progressiveAward) const;

  std::int64_t progressiveAwardValue = 0;
};

}  // namespace Games::Shared
