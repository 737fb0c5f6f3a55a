/*
 * Shows the awards of one float: each kind that appears takes the next of the given positions, in
 * the order of the calls. A kind that is already visible is left alone, so that a repeated call
 * takes no second place, until ResetDisplay hides them and starts again at the first position.
 */
#include "MRZ2SymbolAward.h"

#include "engine/scenes/Switch.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MarrOzzo_5R_720W {

static const Registered<MRZ2SymbolAward> registeredMRZ2SymbolAward;

void MRZ2SymbolAward::Describe(Fields& fields) {
  fields(NAMED(positions, symbolParent, wildSymbol, symbols, crownParent, crownAnimationPlayer, crownLoop, crownReset,
               extraSpinsParent, spinCountObjects, multiplierParent, x5Multiplier, x3Multiplier));
}

static bool IsShown(const Ref<SceneObject>& object) { return object && object->Active(); }

void MRZ2SymbolAward::SetObjectPosition(const Ref<SceneObject>& object) {
  // Counts on even when there is no such position: the first award goes to positions[0], the
  // second to positions[1], and one beyond the list stays where it is.
  const auto place = static_cast<size_t>(shownAwardCount++);
  if (object && place < positions.size() && positions[place])
    object->SetWorldPosition(positions[place]->WorldPosition());
}

void MRZ2SymbolAward::ShowWild() {
  if (IsShown(wildSymbol)) return;
  // Once symbolParent is on, a later ShowSymbol returns at once until the next reset.
  Switch(symbolParent, true);
  Switch(wildSymbol, true);
  SetObjectPosition(wildSymbol);
}

void MRZ2SymbolAward::ShowSymbol(const std::string& symbol, bool isKingStack, bool playLoop) {
  if (IsShown(symbolParent)) return;
  for (const MRZ2SymbolObject& each : symbols) each.CheckEnable(symbol);
  Switch(symbolParent, true);
  Switch(crownParent, isKingStack);
  if (isKingStack && crownAnimationPlayer) {
    crownAnimationPlayer->Stop();
    if (playLoop && AnimationExtensions::EnsureClip(crownAnimationPlayer, crownLoop)) {
      crownAnimationPlayer->Play(crownLoop->name);
    } else if (!playLoop) {
      AnimationExtensions::SampleAnimationWithoutPlaying(crownAnimationPlayer, crownReset);
    }
  }
  SetObjectPosition(symbolParent);
}

void MRZ2SymbolAward::ShowExtraSpins(int spinCount) {
  if (IsShown(extraSpinsParent)) return;
  for (size_t i = 0; i < spinCountObjects.size(); ++i) {
    // Entry i stands for i + 1 spins, so 3 spins switch on spinCountObjects[2] and the others off.
    Switch(spinCountObjects[i], spinCount == static_cast<int>(i) + 1);
  }
  Switch(extraSpinsParent, true);
  SetObjectPosition(extraSpinsParent);
}

void MRZ2SymbolAward::ShowMultiplier(int multiplier) {
  if (IsShown(multiplierParent)) return;
  Switch(x5Multiplier, multiplier == 5);
  Switch(x3Multiplier, multiplier == 3);
  Switch(multiplierParent, true);
  SetObjectPosition(multiplierParent);
}

void MRZ2SymbolAward::ResetDisplay() {
  for (const auto& object : {extraSpinsParent, crownParent, symbolParent, multiplierParent, wildSymbol}) {
    Switch(object, false);
  }
  for (const MRZ2SymbolObject& each : symbols) each.Disable();
  // Without this the next awards would begin at the position after the last one used.
  shownAwardCount = 0;
}

}  // namespace Games::MarrOzzo_5R_720W
