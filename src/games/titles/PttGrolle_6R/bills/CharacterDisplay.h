#pragma once

#include "engine/text/Label.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/DelayedAnimationBase.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/TimedStep.h"

// The nurse and Joe, whose parts move by themselves: an arm waves while the mouth talks.
namespace Games::PttGrolle_6R {

using namespace Games::Shared;

enum class CharacterComponent { Overall, LeftArm, RightArm, Head, Body, Extra, LeftLeg, RightLeg };

// A part that moves, by clips or as a flip-book.
struct CharacterAnimationPlayer {
  void Describe(Fields& fields) {
    fields(NAMED(component, animationPlayer, resetAnimation, spriteSequencePlayer, resetSprite));
  }
  void Cleanup() const;

  CharacterComponent component = CharacterComponent::Overall;
  Ref<ClipPlayer> animationPlayer;
  Ref<Clip> resetAnimation;
  Ref<SpriteSequencePlayer> spriteSequencePlayer;
  Ref<Sprite> resetSprite;
};

struct CharacterTextBubble {
  void Describe(Fields& fields) { fields(NAMED(parentObject, textArea)); }
  void Show(const std::string& message) const;
  void Hide() const;

  Ref<SceneObject> parentObject;
  Ref<Label> textArea;
};

class CharacterDisplay final : public Component, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textBubble, animationPlayers)); }

  // Nullptr when it has no such part.
  const CharacterAnimationPlayer* GetAnimationPlayer(CharacterComponent component) const;
  void Cleanup() override;

  CharacterTextBubble textBubble;
  std::vector<CharacterAnimationPlayer> animationPlayers;
};

// One of them moves and says something. The step is over when both are.
class DelayedCharacterDisplay final : public Component, public virtual IDelayElement {
 public:
  struct CharacterAnimation {
    void Describe(Fields& fields) { fields(NAMED(component, animationPlayType, animation, sprite, spriteSequence)); }

    CharacterComponent component = CharacterComponent::Overall;
    DelayedAnimationBase::PlayType animationPlayType = DelayedAnimationBase::PlayType::Normal;
    Ref<Clip> animation;
    Ref<Sprite> sprite;  // the part keeps it in the end
    Ref<SpriteSequence> spriteSequence;
  };

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<CharacterDisplay> character;
  std::vector<CharacterAnimation> characterAnimations;
  Ref<AudioHolder> voiceOver;
  std::string textBubbleMessage;       // nothing changes when it is empty
  bool hideTextBubblePerform = false;  // the bubble goes instead, when the step begins
  bool hideTextOnComplete = false;     // and when it ends
  bool interruptAnimationsAfterAudio = false;
  bool setCharacterIdle = false;  // in the end both of them stand idle
  bool cleanupCharacter = false;

 private:
  float PerformAniamtion(const CharacterAnimation& animationToPlay);  // in seconds; below 0 without a time
  void InterruptAnimation(const CharacterAnimation& animationToPlay);
  void HandleTextBubble(bool hide) const;
  void CleanupAudio() const;
  void OnVoiceOverLoaded(AudioHolder&);
  void OnVoiceOverComplete(AudioHolder&);
  Routine WaitForAnimations(float duration);

  DelayCallback waiting;
  bool audioComplete = true;
  bool animationsComplete = true;
};

// Older scenes have it on their bubbles.
class DelayedCharacterTextBubble final : public Component {};

}  // namespace Games::PttGrolle_6R
