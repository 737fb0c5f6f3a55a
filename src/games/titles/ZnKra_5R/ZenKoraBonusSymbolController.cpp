/*
 * Finds the bonus symbols on the chosen reels and plays clips on them in three sequences, each of
 * which ends by raising SequenceComplete. The trigger remembers the clip players that it rings,
 * the return from the wheel rings those again, and the sequence before a spin forgets them and
 * puts the symbols on show into their reset pose. The step subscribes before it starts a sequence,
 * because some sequences end inside the call itself.
 */
#include "ZenKoraBonusSymbolController.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::ZnKra_5R {

using AnimationExtensions::EnsureClip;

static const Registered<ZenKoraBonusSymbolController> registeredZenKoraBonusSymbolController;
static const Registered<ZenKoraBonusSymbolUpdateDelay> registeredZenKoraBonusSymbolUpdateDelay;

void ZenKoraBonusSymbolController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, intro, loop, reset, applicableSymbols, applicableReelIndices));
}

// A missing container or reel counts as one without symbols, so callers must expect a shorter
// list, even an empty one.
std::vector<Ref<Symbol>> ZenKoraBonusSymbolController::GetBonusSymbols() const {
  std::vector<Ref<Symbol>> bells;
  for (const int index : applicableReelIndices) {
    const Ref<IReel> reel = reelContainer ? reelContainer->Reel(index) : nullptr;
    for (const Ref<Symbol>& symbol : reel ? reel->DisplayingSymbols() : std::vector<Ref<Symbol>>()) {
      if (symbol && std::ranges::count(applicableSymbols, symbol->symbolName)) bells.push_back(symbol);
    }
  }
  return bells;
}

// Symbols without a ClipPlayer are left out, so this list can be shorter than that of
// GetBonusSymbols().
std::vector<Ref<ClipPlayer>> ZenKoraBonusSymbolController::FindAnimations() const {
  std::vector<Ref<ClipPlayer>> animations;
  for (const Ref<Symbol>& symbol : GetBonusSymbols()) {
    if (ClipPlayer* const animation = symbol->Get<ClipPlayer>()) animations.push_back(animation);
  }
  return animations;
}

void ZenKoraBonusSymbolController::PlaySequence(BonusSequence sequence) {
  switch (sequence) {
    case BonusSequence::BonusTriggered:
      return BonusTriggered();
    case BonusSequence::ReturnFromBonus:
      return ReturnFromBonus();
    case BonusSequence::PreSpin:
      return PreSpin();
  }
}

void ZenKoraBonusSymbolController::BonusTriggered() {
  const auto bells = intro && loop ? FindAnimations() : std::vector<Ref<ClipPlayer>>();
  // With no clip or no bell there is no routine to raise the event, and a step that waits for it
  // would never finish.
  if (bells.empty()) return InvokeSequenceComplete();
  bonusAnimationComponents.insert(bonusAnimationComponents.end(), bells.begin(), bells.end());
  for (const Ref<ClipPlayer>& bell : bells) StartRoutine(Ring(bell));
}

// Each bell runs its own routine, so three bells raise the event three times. The waits do not
// depend on EnsureClip: with an intro of 1 second and a loop of 2, the event comes after 3 seconds
// even if a clip could not be played. The bell is taken by value because the caller's list is gone
// before the routine ends.
Routine ZenKoraBonusSymbolController::Ring(Ref<ClipPlayer> bell) {
  if (EnsureClip(bell, intro)) bell->Play(intro->name);
  co_await Seconds(intro->length);
  if (EnsureClip(bell, loop)) bell->Play(loop->name);
  co_await Seconds(loop->length);
  InvokeSequenceComplete();
}

void ZenKoraBonusSymbolController::ReturnFromBonus() {
  // Nothing is remembered when no bell has rung since the last PreSpin(), so the reels are
  // searched again.
  if (bonusAnimationComponents.empty()) bonusAnimationComponents = FindAnimations();
  for (const Ref<ClipPlayer>& bell : bonusAnimationComponents) {
    if (!EnsureClip(bell, loop)) continue;
    bell->Stop();
    bell->Play(loop->name);
  }
  StartRoutine(CompleteAfterLoop());
}

// One routine serves all bells, so the event comes once however many there are, and also when
// there are none.
Routine ZenKoraBonusSymbolController::CompleteAfterLoop() {
  if (loop) co_await Seconds(loop->length);
  InvokeSequenceComplete();
}

void ZenKoraBonusSymbolController::PreSpin() {
  // Otherwise the next ReturnFromBonus() would ring the bells of an earlier spin.
  bonusAnimationComponents.clear();
  for (const Ref<ClipPlayer>& bell : FindAnimations()) {
    bell->Stop();
    if (EnsureClip(bell, reset)) AnimationExtensions::SampleAnimationWithoutPlaying(bell, reset);
  }
  InvokeSequenceComplete();
}

void ZenKoraBonusSymbolController::OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData&,
                                                                 const INetworkData&) {
  // A part of the name is enough, so both "Base.WheelBonus" and "FreeGames.WheelBonus" ring the
  // bells.
  if (featureName.find("WheelBonus") != std::string::npos) PlaySequence(BonusSequence::ReturnFromBonus);
}

// The step

void ZenKoraBonusSymbolUpdateDelay::Perform() {
  if (!symbolController) return Finish();
  symbolController->SequenceComplete.AddUnique(this, &ZenKoraBonusSymbolUpdateDelay::OnSequenceComplete);
  symbolController->PlaySequence(sequence);
}

void ZenKoraBonusSymbolUpdateDelay::Rest() {
  if (!symbolController) return;
  symbolController->SequenceComplete.Remove(this, &ZenKoraBonusSymbolUpdateDelay::OnSequenceComplete);
}

}  // namespace Games::ZnKra_5R
