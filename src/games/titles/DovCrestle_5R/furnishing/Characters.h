#pragma once

#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/DelayedAnimationBase.h"

// Whoever has sold the house has something to say about every sofa.
namespace Games::DovCrestle_5R {

using namespace Shared;

// A line, and how it sounds.
class DVCCharacterDialog : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(voiceOver, dialogDisplay)); }

  const Ref<AudioClip>& VoiceOver() const { return voiceOver; }
  const std::string& DialogDisplay() const { return dialogDisplay; }

  Ref<AudioClip> voiceOver;
  std::string dialogDisplay;
};

// Somebody moves and says a line. The step is over when both have ended.
class DVCCharacterAnimationBase : public Component, public virtual IDelayElement {
 public:
  using PlayType = DelayedAnimationBase::PlayType;
  using Dialogs = std::vector<Ref<DVCCharacterDialog>>;

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<ClipPlayer> characterAnimationPlayer;
  Ref<SceneObject> textBubble;
  Ref<Label> dialogDisplay;
  PlayType interruptAnimationMode = PlayType::Normal;
  Ref<Clip> interruptAnimation;  // how the figure rests

 protected:
  virtual void GetPlayParameters(Ref<Clip>& animationClip, Ref<DVCCharacterDialog>& characterDialog) = 0;
  // Whose voices are there while the figure is.
  virtual Dialogs AllDialogs() const = 0;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine WaitForAnimation(float length);
  Routine WaitForVoice(float length);
  void HandleAnimationComplete();
  void OnVoiceOverComplete();
  void PlayInterruptAnimation() const;
  void ShowBubble(const std::string& text) const;

  bool playingAnimation = false;
  bool playingVoiceOver = false;
  int voiceOverID = -1;
  std::vector<int> loadedVoices;
  DelayCallback delayComplete;
};

class DVCBasicCharacterAnimation : public DVCCharacterAnimationBase {
 public:
  void Describe(Fields& fields) override;

  Ref<Clip> characterAnimation;
  Dialogs characterDialogs;

 protected:
  void GetPlayParameters(Ref<Clip>& animationClip, Ref<DVCCharacterDialog>& characterDialog) override;
  Dialogs AllDialogs() const override { return characterDialogs; }
};

// After a win, or when the free games are over.
class DVCWinCharacterAnimation : public DVCCharacterAnimationBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Clip>> basicWinAnimations, gameOverAnimations;
  Dialogs basicWinDialogs, gameOverDialogs;

 protected:
  void GetPlayParameters(Ref<Clip>& animationClip, Ref<DVCCharacterDialog>& characterDialog) override;
  Dialogs AllDialogs() const override;

 private:
  int previousDialogue = -1;
};

}  // namespace Games::DovCrestle_5R
