#pragma once

#include "QodMultiplierDataForwarder.h"
#include "QodMultiplierDisplay.h"

namespace Games::QmblDrr_5R {

class QodMessageAnimationSync;

// One multiplier beside the reels. It comes to the end of the queue, moves up, counts up while no win takes it, and
// cheers when one does. Those that shine do so in step.
class QodMultiplier final : public Component {
 public:
  static constexpr float TOP_POSITION_Y_VALUE = 125, SYMBOL_SEPARATION = 83, ACTIVE_SCALE = 1.33f;

  void Describe(Fields& fields) override;

  // At its place in the queue. The active one has none, and is put where it belongs by whoever made it.
  void Initialize(const MultiplierData& startingData, const Ref<QodMessageAnimationSync>& syncAnimation,
                  int multiplierIndex, bool goldGlow);
  void PlayIntroClip() { Play(fmIntroAnimationClip); }
  // What the next spin says of it. True when it counts up.
  bool HandleNewData(const MultiplierData& newData);
  // Moves to where it is active now, or to that place in the queue. Returns how many seconds it takes.
  float Shift(int place);
  // Whatever moves is at its end.
  void SlamTranslation();
  void PlayWinAnimation() { StartRoutine(PlayMultiplierWinsAnimation()); }

  const MultiplierData& Data() const { return data; }
  int Id() const { return data.id; }
  bool IsActive() const { return data.active; }
  bool IsApplied() const { return data.applied; }

  // The clip with which one that waits shines, and the active one. Empty while it doesn't.
  Ref<ClipState> AnticipationMatchState() const { return Playing(fmAnticipationClip); }
  Ref<ClipState> ActiveMultiplierFlashState() const { return Playing(amAnticipationClip); }
  void SetAnticipationMatchState(const Ref<ClipState>& state);

  Ref<ClipPlayer> animationComponent;
  Ref<Clip> incrementClip, amAnticipationClip, fmAnticipationClip, fmIntroAnimationClip, amWinIntroClip, amWinLoopClip;
  Ref<ProgramaticAnimation> activationTranslationAnimation, shiftUpTranslationAnimation;
  std::vector<Ref<SceneObject>> multiplierPositions;  // the queue, the next one first
  Ref<SceneObject> activeMultiplierParent;
  Ref<QodMultiplierSprites> multiplierSprites;
  Ref<QodMultiplierDisplay> multiplierDisplay, newMultiplierDisplay;  // the second one is what it becomes
  Ref<SpriteRenderer> currentMultiplier, glow, newMultiplier;

 private:
  Ref<ClipState> Playing(const Ref<Clip>& clip) const;
  void Play(const Ref<Clip>& clip);
  void PlayInStep(const Ref<Clip>& clip, const Ref<ClipState>& leader);
  void CheckPlayAnticipation();
  void ShowNumber(const Ref<QodMultiplierDisplay>& display, int value) const;
  void ShowCurrent();
  Routine IncrementMultiplier();
  Routine PlayMultiplierWinsAnimation();

  MultiplierData data;
  Color glowColor;
  bool incrementing = false;
  RoutineHandle counting;
  Ref<ClipState> anticipationMatchState;
  Ref<QodMessageAnimationSync> messageSync;
};

}  // namespace Games::QmblDrr_5R
