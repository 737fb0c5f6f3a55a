#include "SpriteSequencePlayer.h"

namespace Games::Shared {

static const Registered<SpriteSequencePlayer> registeredSpriteSequencePlayer;

void SpriteSequencePlayer::Describe(Fields& fields) {
  fields(NAMED(spriteSequences, playOnEnable, resetSequenceOnDisable, defaultSprite));
}

Ref<SpriteRenderer> SpriteSequencePlayer::SpriteRenderer() {
  if (!spriteRenderer) spriteRenderer = Get<Engine::SpriteRenderer>();
  return spriteRenderer;
}

Ref<SpriteSequence> SpriteSequencePlayer::GetSequence(const std::string& sequenceName) const {
  for (const auto& sequence : spriteSequences) {
    if (sequence && !sequenceName.empty() && sequence->sequenceName == sequenceName) return sequence;
  }
  return nullptr;
}

float SpriteSequencePlayer::Duration(const std::string& sequenceName) const {
  const auto sequence = GetSequence(sequenceName);
  return sequence ? sequence->Duration() : 0;
}

bool SpriteSequencePlayer::IsPlaying(const std::string& sequenceName) const {
  return IsPlaying() && currentSequence && currentSequence->sequenceName == sequenceName;
}

void SpriteSequencePlayer::OnEnabled() {
  Stop(true);
  if (playOnEnable && !spriteSequences.empty()) Play(spriteSequences.front());
  const std::string next = std::exchange(sequenceToPlayOnNextEnable, "");
  if (!next.empty()) Play(next, callbackForPlayOnNextEnable.Take());
}

void SpriteSequencePlayer::OnDisabled() {
  if (resetSequenceOnDisable) JumpToFrame(0);
}

bool SpriteSequencePlayer::Play(const std::string& sequenceName, const Event<>& callBack) {
  return Play(GetSequence(sequenceName), callBack);
}

bool SpriteSequencePlayer::Play(const Event<>& callBack) {
  if (!currentSequence && !spriteSequences.empty()) currentSequence = spriteSequences.front();
  return Play(currentSequence, callBack);
}

void SpriteSequencePlayer::PlayNowOrNextEnable(const std::string& sequenceName, const Event<>& callBack) {
  if (Play(sequenceName, callBack)) return;
  sequenceToPlayOnNextEnable = sequenceName;
  callbackForPlayOnNextEnable = callBack;
}

bool SpriteSequencePlayer::Play(const Ref<SpriteSequence>& sequence, const Event<>& callBack, float startTime) {
  if (!sequence || IsPlaying(sequence)) return false;
  if (playing) Stop();
  Owner().SetActive(true);
  if (!Owner().ActiveInScene()) return false;
  if (playing) Stop();  // the object has just started one by itself
  playing = true;
  currentSequence = sequence;
  StartRoutine(PlayFrames(callBack, startTime));
  return true;
}

Routine SpriteSequencePlayer::PlayFrames(Event<> callBack, float startTime) {
  const float frameRate = currentSequence->frameRate;
  const float speed = std::abs(frameRate);
  const bool backwards = frameRate < 0;
  float timePlayed = backwards ? currentSequence->Duration() - startTime - 1 / speed : startTime;
  while (JumpToFrame(RoundEven<int>(timePlayed * speed))) {
    co_await NextFrame();
    timePlayed += backwards ? -Clock::FrameTime() : Clock::FrameTime();
  }
  Stop(true);
  callBack();
}

void SpriteSequencePlayer::Stop(bool resetSpriteRenderer) {
  StopRoutines();
  if (!std::exchange(playing, false) || !currentSequence) return;
  if (resetSpriteRenderer && defaultSprite && SpriteRenderer()) {
    SpriteRenderer()->sprite = defaultSprite;
  } else {
    const bool endsOnFirst = currentSequence->endOnFirstFrame || currentSequence->frameRate < 0;
    JumpToFrame(endsOnFirst ? 0 : currentSequence->Count() - 1);
  }
}

bool SpriteSequencePlayer::JumpToFrame(const Ref<SpriteSequence>& sequence, int frame) {
  if (!sequence || sequence->Count() == 0 || !SpriteRenderer()) return false;
  if (!sequence->loop && (frame < 0 || frame >= sequence->Count())) return false;
  currentFrame = sequence->Wrap(frame);
  SpriteRenderer()->sprite = (*sequence)[frame];
  return true;
}

bool SpriteSequencePlayer::HoldFrame(const std::string& sequenceName, int frame) {
  return HoldFrame(GetSequence(sequenceName), frame);
}

bool SpriteSequencePlayer::HoldFrame(const Ref<SpriteSequence>& sequence, int frame) {
  if (sequence && currentSequence && currentSequence->sequenceName == sequence->sequenceName) Stop();
  return JumpToFrame(sequence, frame);
}

}  // namespace Games::Shared
