/*
 * Moves a figure's parts, shows its speech bubble and plays its voice as one action with a common
 * end. PerformDelayAction starts everything, and two flags record whether voice and animations are
 * over; whichever finishes last leads to InterruptReset, unless the voice is set to cut the
 * animations short. InterruptReset serves both as the normal end and as the way to break off: it
 * settles the figure, releases the voice and deals with those who wait.
 */
#include "CharacterDisplay.h"

#include "HospitalChargesSceneConstants.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::PttGrolle_6R {

using AnimationExtensions::EnsureClip;
using PlayType = DelayedAnimationBase::PlayType;

static const Registered<CharacterDisplay> registeredCharacterDisplay;
static const Registered<DelayedCharacterDisplay> registeredDelayedCharacterDisplay;
static const Registered<DelayedCharacterTextBubble> registeredDelayedCharacterTextBubble{"DelayedCharacterTextBubble"};

// The figure

void CharacterAnimationPlayer::Cleanup() const {
  if (animationPlayer) {
    animationPlayer->Stop();
    if (EnsureClip(animationPlayer, resetAnimation)) animationPlayer->Pose(resetAnimation->name);
  }
  if (!spriteSequencePlayer) return;
  spriteSequencePlayer->Stop(true);
  // Set after the sequence has stopped, so that none of its frames replaces the resting sprite.
  if (resetSprite) spriteSequencePlayer->SpriteRenderer()->sprite = resetSprite;
}

void CharacterTextBubble::Show(const std::string& message) const {
  if (parentObject) parentObject->SetActive(true);
  if (textArea) textArea->text = message;
}

void CharacterTextBubble::Hide() const {
  if (parentObject) parentObject->SetActive(false);
}

const CharacterAnimationPlayer* CharacterDisplay::GetAnimationPlayer(CharacterComponent component) const {
  // The result points into animationPlayers, so it holds only while that list stays unchanged. Of
  // several entries for one component the first is taken.
  const auto found = std::ranges::find(animationPlayers, component, &CharacterAnimationPlayer::component);
  return found == animationPlayers.end() ? nullptr : &*found;
}

void CharacterDisplay::Cleanup() {
  textBubble.Hide();
  for (const CharacterAnimationPlayer& part : animationPlayers) part.Cleanup();
}

// What it does

void DelayedCharacterDisplay::Describe(Fields& fields) {
  fields(NAMED(character, characterAnimations, voiceOver, textBubbleMessage, hideTextBubblePerform, hideTextOnComplete,
               interruptAnimationsAfterAudio, setCharacterIdle, cleanupCharacter));
}

void DelayedCharacterDisplay::PerformDelayAction(const DelayCallback& delayFinished) {
  waiting.Add(delayFinished);
  // Cleared before anything starts, because OnVoiceOverLoaded plays only while audioComplete is
  // false, and it might be called from within Load.
  audioComplete = animationsComplete = false;
  float duration = -1;
  // Parts of 1.2 and 0.8 seconds and a posed one at -1 give 1.2. With nothing timed it stays -1,
  // and WaitForAnimations doesn't wait.
  for (const CharacterAnimation& each : characterAnimations) duration = std::max(duration, PerformAniamtion(each));
  if (voiceOver) {
    voiceOver->Load(true, {this, &DelayedCharacterDisplay::OnVoiceOverLoaded});
  } else {
    audioComplete = true;
  }
  HandleTextBubble(hideTextBubblePerform);
  if (!Running()) return InterruptReset(true);
  StartRoutine(WaitForAnimations(duration));
}

Routine DelayedCharacterDisplay::WaitForAnimations(float duration) {
  if (duration > 0) co_await Seconds(duration);
  animationsComplete = true;
  // If the voice is still speaking, OnVoiceOverComplete ends the action instead.
  if (audioComplete) InterruptReset(true);
}

void DelayedCharacterDisplay::OnVoiceOverLoaded(AudioHolder&) {
  // InterruptReset may have come during loading; it sets audioComplete, and the voice then stays
  // silent.
  if (!audioComplete) voiceOver->Play({this, &DelayedCharacterDisplay::OnVoiceOverComplete});
}

void DelayedCharacterDisplay::OnVoiceOverComplete(AudioHolder&) {
  // Only the first call counts. InterruptReset sets the flag before it stops the voice, so an end
  // reported from that Stop doesn't set off another reset.
  if (std::exchange(audioComplete, true)) return;
  // A voice of 3 seconds over an animation of 4 ends the action at 3 with
  // interruptAnimationsAfterAudio, otherwise at 4. A voice that outlasts the animations is waited
  // for either way.
  if (animationsComplete || interruptAnimationsAfterAudio) {
    InterruptReset(true);
  } else {
    CleanupAudio();
  }
}

void DelayedCharacterDisplay::InterruptReset(bool callDelayFinished) {
  StopRoutines();
  audioComplete = animationsComplete = true;
  // The order matters from here: the parts take their end poses, which the scene's idle state and
  // the character's own cleanup may then replace, and those who wait are dealt with last, when all
  // is in place.
  for (const CharacterAnimation& each : characterAnimations) InterruptAnimation(each);
  const auto scene = HospitalChargesSceneConstants::Instance();
  if (setCharacterIdle && scene) scene->SetCharactersIdle();
  if (cleanupCharacter && character) character->Cleanup();
  CleanupAudio();
  // Cleanup hides the bubble, so coming after it gives this call the last word: unless
  // hideTextOnComplete is set, a message that isn't empty is shown again.
  HandleTextBubble(hideTextOnComplete);
  FlowUtility::ProcessDelayFinishedEvent(*this, waiting, callDelayFinished);
}

float DelayedCharacterDisplay::PerformAniamtion(const CharacterAnimation& animationToPlay) {
  const auto part = character ? character->GetAnimationPlayer(animationToPlay.component) : nullptr;
  if (!part) return -1;
  // Only a clip in Normal play or a sprite sequence adds time, and the longer one counts: 1 second
  // and 1.5 give 1.5. A part that is merely posed returns -1.
  float duration = -1;
  if (EnsureClip(part->animationPlayer, animationToPlay.animation)) {
    const std::string& name = animationToPlay.animation->name;
    if (animationToPlay.animationPlayType == PlayType::Normal) {
      part->animationPlayer->Rewind(name);
      part->animationPlayer->Play(name);
      duration = animationToPlay.animation->length;
    } else {
      part->animationPlayer->Pose(name, animationToPlay.animationPlayType == PlayType::FirstFrame ? 0.f : -1.f);
    }
  }
  if (part->spriteSequencePlayer && animationToPlay.spriteSequence) {
    part->spriteSequencePlayer->Play(animationToPlay.spriteSequence);
    duration = std::max(duration, animationToPlay.spriteSequence->Duration());
  }
  return duration;
}

void DelayedCharacterDisplay::InterruptAnimation(const CharacterAnimation& animationToPlay) {
  const auto part = character ? character->GetAnimationPlayer(animationToPlay.component) : nullptr;
  if (!part) return;
  if (EnsureClip(part->animationPlayer, animationToPlay.animation)) {
    // Only FirstFrame goes back to the start. A Normal clip that is cut short lands on its last
    // frame, as if it had played out.
    const bool isFirst = animationToPlay.animationPlayType == PlayType::FirstFrame;
    part->animationPlayer->Pose(animationToPlay.animation->name, isFirst ? 0.f : -1.f);
  }
  if (!part->spriteSequencePlayer) return;
  if (animationToPlay.sprite) part->spriteSequencePlayer->SpriteRenderer()->sprite = animationToPlay.sprite;
  if (animationToPlay.spriteSequence) part->spriteSequencePlayer->Stop();
}

void DelayedCharacterDisplay::HandleTextBubble(bool hide) const {
  if (!character) return;
  // Hiding goes before any message. Without it, an empty message leaves the bubble as it was.
  if (hide) {
    character->textBubble.Hide();
  } else if (!textBubbleMessage.empty()) {
    character->textBubble.Show(textBubbleMessage);
  }
}

void DelayedCharacterDisplay::CleanupAudio() const {
  if (!voiceOver) return;
  // This can run twice for one voice: when it ends before the animations, and again from
  // InterruptReset.
  voiceOver->Stop(false);
  voiceOver->Unload();
}

}  // namespace Games::PttGrolle_6R
