/*
 * Plays a character's clip together with a spoken line and its text bubble, and reports completion
 * once both have ended. The base class asks GetPlayParameters what to play, starts one timed
 * routine per part and tracks each with a flag; whichever ends last calls InterruptReset, which
 * cleans up and deals with the waiting callbacks. Voices are loaded on enabling and unloaded on
 * disabling. The derived classes only choose clips and lines: one at random, the other by whether
 * the free games go on.
 */
#include "Characters.h"

#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/media/GameLayerAudio.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::DovCrestle_5R {

static const Registered<DVCCharacterDialog> registeredDVCCharacterDialog;
static const Registered<DVCBasicCharacterAnimation> registeredDVCBasicCharacterAnimation;
static const Registered<DVCWinCharacterAnimation> registeredDVCWinCharacterAnimation;

void DVCCharacterAnimationBase::Describe(Fields& fields) {
  fields(NAMED(characterAnimationPlayer, textBubble, dialogDisplay, interruptAnimationMode, interruptAnimation));
}

void DVCCharacterAnimationBase::OnEnabled() {
  // Each line with a voice adds its own entry, so a clip shared by two lines is loaded twice and
  // unloaded twice.
  for (const auto& dialog : AllDialogs()) {
    if (dialog && dialog->voiceOver) {
      loadedVoices.push_back(GameLayerAudio::Grouping().LoadAudioClip(dialog->voiceOver));
    }
  }
}

void DVCCharacterAnimationBase::OnDisabled() {
  ShowBubble("");  // nobody would take it away any more
  // The exchange leaves the list empty, so the next enabling starts afresh and no voice is
  // unloaded twice.
  for (const int voice : std::exchange(loadedVoices, {})) GameLayerAudio::Grouping().UnloadAudioClip(voice);
}

void DVCCharacterAnimationBase::ShowBubble(const std::string& text) const {
  if (!textBubble) return;
  if (dialogDisplay && !text.empty()) dialogDisplay->text = text;
  // Without a label the bubble stays hidden even when there is text. An empty text hides it and
  // leaves the label's old words alone.
  textBubble->SetActive(dialogDisplay && !text.empty());
}

void DVCCharacterAnimationBase::PerformDelayAction(const DelayCallback& delayFinished) {
  // Must come before InterruptReset, which hands delayComplete on for processing; callbacks taken
  // out here survive the restart and are added again below.
  const DelayCallback others = delayComplete.Take();  // they wait for the new line, too
  InterruptReset(false);
  delayComplete.Add(others);
  delayComplete.Add(delayFinished);
  Ref<Clip> clip;
  Ref<DVCCharacterDialog> dialog;
  GetPlayParameters(clip, dialog);
  // Both flags are set before either routine starts, since each ending looks at the other's flag
  // to decide whether the step is over.
  playingAnimation = Running() && AnimationExtensions::EnsureClip(characterAnimationPlayer, clip);
  playingVoiceOver = Running() && dialog && dialog->voiceOver;
  if (playingAnimation) {
    characterAnimationPlayer->Stop();
    characterAnimationPlayer->Rewind(clip->name);
    characterAnimationPlayer->Play(clip->name);
    StartRoutine(WaitForAnimation(clip->length));
  }
  if (playingVoiceOver) {
    voiceOverID = Foundation::AudioGrouping::GetAudioClipIdentifier(dialog->voiceOver);
    GameLayerAudio::Grouping().PlayClip(voiceOverID, {});
    StartRoutine(WaitForVoice(dialog->voiceOver->Length()));
    ShowBubble(dialog->dialogDisplay);
  }
  // With nothing to play no routine would ever end the step, so it finishes at once.
  if (!playingAnimation && !playingVoiceOver) InterruptReset(true);
}

Routine DVCCharacterAnimationBase::WaitForAnimation(float length) {
  co_await Seconds(length);
  HandleAnimationComplete();
}

Routine DVCCharacterAnimationBase::WaitForVoice(float length) {
  co_await Seconds(length);
  OnVoiceOverComplete();
}

void DVCCharacterAnimationBase::HandleAnimationComplete() {
  // With a clip of 2 seconds and a voice of 3, the figure goes to rest at 2 and the step ends at
  // 3. Clearing the flag first keeps InterruptReset from starting the rest pose a second time.
  playingAnimation = false;
  PlayInterruptAnimation();
  if (!playingVoiceOver) InterruptReset(true);
}

void DVCCharacterAnimationBase::OnVoiceOverComplete() {
  // Lowering the flag here also keeps InterruptReset from stopping playback of a voice that has
  // run its time.
  if (!std::exchange(playingVoiceOver, false)) return;
  ShowBubble("");
  if (!playingAnimation) InterruptReset(true);
}

void DVCCharacterAnimationBase::PlayInterruptAnimation() const {
  if (!characterAnimationPlayer) return;
  // Stops even when there is no rest clip to follow, so the old movement doesn't run on.
  characterAnimationPlayer->Stop();
  if (!AnimationExtensions::EnsureClip(characterAnimationPlayer, interruptAnimation)) return;
  if (interruptAnimationMode == PlayType::Normal) {
    characterAnimationPlayer->Play(interruptAnimation->name);
  } else {
    const float time = interruptAnimationMode == PlayType::FirstFrame ? 0.f : -1.f;
    AnimationExtensions::SampleAnimationWithoutPlaying(characterAnimationPlayer, interruptAnimation, time);
  }
}

void DVCCharacterAnimationBase::InterruptReset(bool callDelayFinished) {
  // The waits go first, or one left from an interrupted line could end the next line too early.
  StopRoutines();
  if (std::exchange(playingAnimation, false)) PlayInterruptAnimation();
  if (std::exchange(playingVoiceOver, false)) GameLayerAudio::Grouping().StopAllPlayback(voiceOverID);
  ShowBubble("");
  // Comes last because a callback may start another line: by now flags and bubble are cleared, and
  // nothing below would disturb it.
  FlowUtility::ProcessDelayFinishedEvent(*this, delayComplete, callDelayFinished);
}

// Who says what

template <class T>
static T AnyOf(const std::vector<T>& things) {
  // An empty list gives an empty reference, which means no clip or no line to the caller.
  return things.empty() ? T() : things[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(things.size())))];
}

void DVCBasicCharacterAnimation::Describe(Fields& fields) {
  DVCCharacterAnimationBase::Describe(fields);
  fields(NAMED(characterAnimation, characterDialogs));
}

void DVCBasicCharacterAnimation::GetPlayParameters(Ref<Clip>& animationClip, Ref<DVCCharacterDialog>& characterDialog) {
  animationClip = characterAnimation;
  characterDialog = AnyOf(characterDialogs);
}

void DVCWinCharacterAnimation::Describe(Fields& fields) {
  DVCCharacterAnimationBase::Describe(fields);
  fields(NAMED(basicWinAnimations, basicWinDialogs, gameOverAnimations, gameOverDialogs));
}

DVCCharacterAnimationBase::Dialogs DVCWinCharacterAnimation::AllDialogs() const {
  // Both lists, so the voices for either outcome are loaded before it is known which one will be
  // needed.
  Dialogs all = basicWinDialogs;
  all.insert(all.end(), gameOverDialogs.begin(), gameOverDialogs.end());
  return all;
}

void DVCWinCharacterAnimation::GetPlayParameters(Ref<Clip>& animationClip, Ref<DVCCharacterDialog>& characterDialog) {
  const auto locations = GameLocationManager::Instance();
  // Without a manager or its data the free games count as still running.
  const bool isOver = locations && locations->Data() && locations->Data()->NextLocation != "FreeGames";
  if (isOver) {
    animationClip = AnyOf(gameOverAnimations);
    characterDialog = AnyOf(gameOverDialogs);
    return;
  }
  const int lines = static_cast<int>(basicWinDialogs.size());
  // Drawn again while it equals the last line: with 3 lines and 1 said before, only 0 or 2 can
  // come out. A single line may repeat, and an empty list gives -1, which leaves the dialog unset.
  int line = lines > 0 ? Random::Shared().Range(0, lines) : -1;
  while (lines > 1 && line == previousDialogue) line = Random::Shared().Range(0, lines);
  animationClip = AnyOf(basicWinAnimations);
  if (line >= 0) characterDialog = basicWinDialogs[static_cast<size_t>(line)];
  previousDialogue = line;
}

}  // namespace Games::DovCrestle_5R
