/*
 * Drives a single multiplier through its life: it takes its place, shines while it waits or is
 * active, counts up to a new value, moves, and plays its win animation. HandleNewData must come
 * before Shift, since the stored data decides whether it moves to the active place or along the
 * queue. Counting runs as a routine that ends in ShowCurrent, and SlamTranslation reaches the same
 * end at once. Shining clips copy their time from a leader, so that several objects flash
 * together.
 */
#include "QodMultiplier.h"

#include "QodMultiplierController.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::QmblDrr_5R {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<QodMultiplier> registeredQodMultiplier;

void QodMultiplier::Describe(Fields& fields) {
  fields(NAMED(animationComponent, incrementClip, amAnticipationClip, fmAnticipationClip, fmIntroAnimationClip,
               amWinIntroClip, amWinLoopClip, activationTranslationAnimation, shiftUpTranslationAnimation,
               multiplierPositions, activeMultiplierParent, multiplierSprites, multiplierDisplay, newMultiplierDisplay,
               currentMultiplier, glow, newMultiplier));
}

void QodMultiplier::Initialize(const MultiplierData& startingData, const Ref<QodMessageAnimationSync>& syncAnimation,
                               int multiplierIndex, bool goldGlow) {
  data = startingData;
  messageSync = syncAnimation;
  if (!data.active) {
    // Places lie 83 apart, downwards from 125: index 0 is at 125, 1 at 42 and 2 at -41.
    Owner().localPosition.y = TOP_POSITION_Y_VALUE - SYMBOL_SEPARATION * static_cast<float>(multiplierIndex);
  }
  Owner().name = Format("Multiplier: ID - {0}, Value - {1}", data.id, data.currentMultiplier);
  // The colour goes by the starting value, so it stays the same when the multiplier counts up. It
  // must be set before ShowNumber, which hands it to the display.
  glowColor = goldGlow ? multiplierSprites->GoldGlow()
                       : multiplierSprites->FindTierColor(data.startingMultiplier).value_or(Color());
  ShowNumber(multiplierDisplay, data.currentMultiplier);
  for (const auto& translation : {activationTranslationAnimation, shiftUpTranslationAnimation}) {
    if (translation) translation->SetObjectToAnimate(&Owner());
  }
  CheckPlayAnticipation();
}

void QodMultiplier::ShowNumber(const Ref<QodMultiplierDisplay>& display, int value) const {
  // A value without sprites leaves the display as it was.
  const QodMultiplierSprite* const entry = display ? multiplierSprites->FindSprites(value) : nullptr;
  if (entry) display->SetDisplay(*entry, glowColor);
}

// How it shines

Ref<ClipState> QodMultiplier::Playing(const Ref<Clip>& clip) const {
  return clip && animationComponent->IsPlaying(clip->name) ? animationComponent->State(clip->name) : nullptr;
}

void QodMultiplier::Play(const Ref<Clip>& clip) {
  if (clip) animationComponent->Play(clip->name);
}

void QodMultiplier::PlayInStep(const Ref<Clip>& clip, const Ref<ClipState>& leader) {
  // A clip that already plays keeps its time; starting it again would make it jump.
  if (!clip || Playing(clip)) return;
  Play(clip);
  if (leader) animationComponent->State(clip->name)->time = leader->time;
}

// Whoever has waited for long can hardly wait any longer.
void QodMultiplier::CheckPlayAnticipation() {
  // An applied one has its win animation, which a shining clip would replace.
  if (data.applied) return;
  if (data.active) {
    PlayInStep(amAnticipationClip, messageSync ? messageSync->GetCurrentState() : nullptr);
  } else if (data.spinsActive >= 4) {
    PlayInStep(fmAnticipationClip, anticipationMatchState);
  }
}

void QodMultiplier::SetAnticipationMatchState(const Ref<ClipState>& state) {
  // Kept even while this one doesn't shine, so that CheckPlayAnticipation can start the clip in
  // step later on.
  anticipationMatchState = state;
  const Ref<ClipState> own = AnticipationMatchState();
  if (own && state) own->time = state->time;
}

// The next spin

bool QodMultiplier::HandleNewData(const MultiplierData& newData) {
  if (Playing(fmIntroAnimationClip)) SampleAnimationWithoutPlaying(animationComponent, fmIntroAnimationClip);
  const int before = data.currentMultiplier;
  // Runs before data is replaced and so judges by the old values. One that has just become active
  // therefore doesn't start its active clip here, but in Shift, when it moves.
  if (newData.currentMultiplier == before) CheckPlayAnticipation();
  data = newData;
  if (newData.currentMultiplier != before) {
    // Set before the routine starts, because without an incrementClip ShowCurrent follows with no
    // wait and clears it.
    incrementing = true;
    counting = StartRoutine(IncrementMultiplier());
  }
  return incrementing;
}

Routine QodMultiplier::IncrementMultiplier() {
  ShowNumber(newMultiplierDisplay, data.currentMultiplier);
  if (incrementClip) {
    Play(incrementClip);
    co_await Seconds(incrementClip->length);
  }
  ShowCurrent();
}

void QodMultiplier::ShowCurrent() {
  ShowNumber(multiplierDisplay, data.currentMultiplier);
  for (const auto& shown : {currentMultiplier, glow}) {
    if (shown) shown->Owner().SetActive(true);
  }
  if (newMultiplier) newMultiplier->Owner().SetActive(false);
  incrementing = false;
  CheckPlayAnticipation();
}

float QodMultiplier::Shift(int place) {
  const Ref<ProgramaticAnimation> way = data.active ? activationTranslationAnimation : shiftUpTranslationAnimation;
  if (data.active) {
    PlayInStep(amAnticipationClip, nullptr);
    // Keeping the world placement prevents a jump when the parent changes; the translation then
    // covers the distance.
    Owner().SetParent(*activeMultiplierParent, SceneObject::Keep::WorldPlacement);
    way->Initialize(activeMultiplierParent->WorldPosition());
  } else {
    const bool exists = place >= 0 && place < static_cast<int>(multiplierPositions.size());
    // A place in the queue is given as a local position, unlike the active one above. A place
    // outside the list leads to the origin.
    way->Initialize(exists ? multiplierPositions[static_cast<size_t>(place)]->localPosition : glm::vec3(0), true);
  }
  way->Play();
  return way->Duration();
}

void QodMultiplier::SlamTranslation() {
  if (incrementing) {
    counting.Stop();
    // The pose of the clip comes first, so that ShowCurrent has the last word on which sprites are
    // visible and may start the shining clip.
    SampleAnimationWithoutPlaying(animationComponent, incrementClip);
    ShowCurrent();
  }
  for (const auto& translation : {activationTranslationAnimation, shiftUpTranslationAnimation}) {
    if (translation && translation->IsAnimating()) translation->Stop();
  }
}

Routine QodMultiplier::PlayMultiplierWinsAnimation() {
  if (newMultiplier) newMultiplier->Owner().SetActive(false);
  if (amWinIntroClip) {
    Play(amWinIntroClip);
    co_await Seconds(amWinIntroClip->length);
  }
  Play(amWinLoopClip);
}

}  // namespace Games::QmblDrr_5R
