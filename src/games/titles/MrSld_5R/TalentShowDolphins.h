/*
 * Lets a step play the intro, trick or outro of whichever dolphin is picked.
 * DelayedPlayDolphinAnimation holds the settings, the controller maps the picked index to a
 * player, and the player owns the clips and the swimming state. Two kinds of index must not be
 * mixed: DolphinIndex tells the dolphins apart, while a trick index or round selects an entry of
 * dolphinTricks.
 */
#pragma once

#include "TalentShowData.h"
#include "games/core/steps/TimedStep.h"

namespace Games::MrSld_5R {

// A dolphin swims in circles, and does its tricks. After each it may swim in another way.
class TalentShowDolphinAnimationPlayer : public Component, public virtual ICurrentPickCycleIndexDataListener {
 public:
  struct AnimationWithSound {
    void Describe(Fields& fields) {
      fields(NAMED(trickAnimation, loopInAnimation, loopAnimation, loopOutAnimation, trickDelay, loopDelay));
    }

    // Has no usual clip to fall back on: without it PlayTrickAnimation logs an error and returns
    // 0.
    Ref<Clip> trickAnimation;
    Ref<Clip> loopInAnimation, loopAnimation, loopOutAnimation;  // in place of the usual ones
    DelayObject trickDelay, loopDelay;
  };

  void Describe(Fields& fields) override {
    fields(NAMED(animationComponent, defaultLoopInClip, defaultLoopClip, defaultLoopOutClip, dolphinTricks));
  }

  // Each returns how many seconds it takes, 0 for what cannot be played.
  float PlayIntroAnimation(bool stopFirst);
  float PlayTrickAnimation(int trickIndex, bool playOutro);
  float PlayOutroAnimation(bool stopFirst);
  void PlayNextLoopAnimation(int trickIndex);
  // Changes just the index. A loop that is under way keeps its clip, and the next lookup uses the
  // new value.
  void UpdataCurrentCycleIndex(int cycle) override { lastTrickIndex = cycle; }
  bool IsLooping() const { return isLooping; }

  // Raised by Swim after each pass of the loop clip, not after intros, tricks or outros.
  Event<> LoopAnimationCycled;

  Ref<ClipPlayer> animationComponent;
  Ref<Clip> defaultLoopInClip, defaultLoopClip, defaultLoopOutClip;
  std::vector<AnimationWithSound> dolphinTricks;

 private:
  Ref<Clip> ClipOf(Ref<Clip> AnimationWithSound::*ofTrick, const Ref<Clip>& usual) const;
  Ref<Clip> LoopIn() const { return ClipOf(&AnimationWithSound::loopInAnimation, defaultLoopInClip); }
  Ref<Clip> LoopOut() const { return ClipOf(&AnimationWithSound::loopOutAnimation, defaultLoopOutClip); }
  float Play(const Ref<Clip>& clip) const;
  void StopSwimming();
  Routine Swim(float wait);
  Routine DoTrick(bool playOutro, Ref<Clip> trick);

  // At -1 no trick is chosen and the default clips are used.
  int lastTrickIndex = -1;
  // Set by Swim once the loop has begun, so it is still false during an intro that follows a stop.
  bool isLooping = false;
};

// Asks the dolphin that the player has picked.
class TalentShowDolphinAnimationController : public Component {
 public:
  struct DolphinIndexAnimationPair {
    void Describe(Fields& fields) { fields(NAMED(DolphinIndex, DolphinAnimations)); }

    int DolphinIndex = 0;
    Ref<TalentShowDolphinAnimationPlayer> DolphinAnimations;
  };

  void Describe(Fields& fields) override { fields(NAMED(pickedDolphinIndexController, listOfDolphinAnimations)); }

  Ref<TalentShowDolphinAnimationPlayer> GetSelectedDolphinAnimationPlayer() const;
  float PlaySelectedDolphinAnimationIn(bool interruptLoop, int round) const;
  float PlayNextSelectedDolphinTrick(int round, bool playOutro) const;
  float PlaySelectedDolphinAnimationOut() const;
  bool DolphinLooping() const;

  Event<> LoopFinished;

  Ref<TalentShowPickedDolphinController> pickedDolphinIndexController;
  std::vector<DolphinIndexAnimationPair> listOfDolphinAnimations;

 protected:
  void OnStarted() override;

 private:
  void OnLoopAnimationCycled() { LoopFinished(); }
};

class DelayedPlayDolphinAnimation : public TimedStep {
 public:
  enum class DolphinAniamtionType { Intro, Trick, Outro, ManualTrick };

  void Describe(Fields& fields) override;

  Ref<TalentShowDolphinAnimationController> animationController;
  Ref<TalentShowPickDataHolder> pickDataHolder;
  DolphinAniamtionType animationType = DolphinAniamtionType::Intro;
  bool waitForAnimation = false;
  int manualTrickIndex = 0;
  bool playOutroAnimationBeforeTrick = true;
  // Has an effect just while the picked dolphin is looping; otherwise the step plays at once.
  bool queueAnimation = false;  // the dolphin swims its round to the end first
  // Read for Intro alone. When false, a looping dolphin passes to the loop of the new round
  // without an intro.
  bool interruptLoop = true;

 protected:
  void Perform() override;
  void Rest() override;
  Routine DelayForTime() override { co_await Seconds(duration); }

 private:
  void OnLoopCycleFinished();
  void PlayNow();
  float PlayDolphinAnimation() const;

  // Seconds returned by the last PlayDolphinAnimation, kept for DelayForTime.
  float duration = 0;
};

}  // namespace Games::MrSld_5R
