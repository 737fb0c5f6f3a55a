/*
 * Draws an orb's coins or jackpot and switches the orb between lit and dim. The value arrives
 * through SetSymbolValue and stays until another is set or the orb is disabled. The light follows
 * jackpotAvailabilityCondition: it is read when the orb starts and whenever it is enabled, and its
 * event brings later changes. An orb without that condition is left as its other callers set it.
 */
#include "HoldAndRespinOrbSymbol.h"

#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

using namespace AnimationExtensions;

static const Registered<HoldAndRespinOrbSymbol> registeredHoldAndRespinOrbSymbol;

// The jackpot -1 stands for plain coins. With four jackpot objects, 2 lights the third and hides
// the others and the coins; a number past the list hides them all.
void OrbFace::Show(std::int64_t coins, int jackpot) const {
  WriteInto(ValueObjects, ShortCoins(coins, true));
  if (ValueParentObject) ValueParentObject->SetActive(jackpot == -1);
  for (size_t i = 0; i < ProgressiveObjects.size(); ++i) {
    if (ProgressiveObjects[i]) ProgressiveObjects[i]->SetActive(static_cast<int>(i) == jackpot);
  }
}

void OrbFace::ShowNothing() const {
  if (ValueParentObject) ValueParentObject->SetActive(false);
  for (const Ref<SceneObject>& jackpot : ProgressiveObjects) {
    if (jackpot) jackpot->SetActive(false);
  }
}

void HoldAndRespinOrbSymbol::Describe(Fields& fields) {
  face.Describe(fields);
  fields(NAMED(OrbLoopSpriteSequence, resetAnimation, orbAnimationComponent, dimOrbAnimation, litOrbAnimation,
               jackpotAvailabilityCondition, orbGoldGlowAnimation));
}

void HoldAndRespinOrbSymbol::OnStarted() {
  if (!jackpotAvailabilityCondition) return;
  jackpotAvailabilityCondition->ConditionChangedEvent.Add(this,
                                                          &HoldAndRespinOrbSymbol::JackpotAvailabilityConditionChanged);
  SetDim(!jackpotAvailabilityCondition->Passes());
  // SetDim has just stopped the loop of a dim orb, but it may be begun again within this frame, so
  // Update looks once more.
  checkOrbLoopNextFrame = true;
}

void HoldAndRespinOrbSymbol::OnEnabled() {
  if (!jackpotAvailabilityCondition) return;
  SetDim(!jackpotAvailabilityCondition->Passes());
  checkOrbLoopNextFrame = true;
}

// An orb that is used again must not come back with its last pose or value.
void HoldAndRespinOrbSymbol::OnDisabled() {
  ResetOrbAniamtion();
  TurnOffAllValues();
}

// Whoever has switched the orb on may have begun the loop after it.
void HoldAndRespinOrbSymbol::Update() {
  // The exchange clears the flag, so the check runs once for each time that it was set, not on
  // every frame.
  if (!std::exchange(checkOrbLoopNextFrame, false)) return;
  if (jackpotAvailabilityCondition && !jackpotAvailabilityCondition->Passes()) StopOrbLoopSpriteSequence();
}

void HoldAndRespinOrbSymbol::SetSymbolValue(const IHoldAndRespinSymbolData& symbolInfo) {
  face.Show(symbolInfo.Value, symbolInfo.ProgressiveAward);
}

void HoldAndRespinOrbSymbol::SetDim(bool dim) {
  // Without this component the loop is left alone, too, whatever the condition says.
  if (!orbAnimationComponent) return;
  PlayFromStart(orbAnimationComponent, dim ? dimOrbAnimation : litOrbAnimation);
  dim ? StopOrbLoopSpriteSequence() : PlayOrbLoopSpriteSequence();
}

void HoldAndRespinOrbSymbol::PlayOrbLoopSpriteSequence() {
  if (OrbLoopSpriteSequence) OrbLoopSpriteSequence->Play();
}

void HoldAndRespinOrbSymbol::StopOrbLoopSpriteSequence() {
  if (OrbLoopSpriteSequence) OrbLoopSpriteSequence->Stop();
}

void HoldAndRespinOrbSymbol::ResetOrbAniamtion() {
  if (EnsureClip(Get<ClipPlayer>(), resetAnimation))
    SampleAnimationWithoutPlaying(Get<ClipPlayer>(), resetAnimation, 0);
}

void HoldAndRespinOrbSymbol::PlayGoldGlowAnimation() { PlayFromStart(Get<ClipPlayer>(), orbGoldGlowAnimation); }

void HoldAndRespinOrbSymbol::ResetGoldGlowAnimation() {
  if (!EnsureClip(Get<ClipPlayer>(), orbGoldGlowAnimation)) return;
  // Sampling at 0 puts back the look from before the glow without playing the clip.
  SampleAnimationWithoutPlaying(Get<ClipPlayer>(), orbGoldGlowAnimation, 0);
}

}  // namespace Games::Shared
