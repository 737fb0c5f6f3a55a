#include "MRZ2SymbolAward.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MarrOzzo_5R_720W {

static const Registered<MRZ2SymbolAward> registeredMRZ2SymbolAward;

void MRZ2SymbolAward::Describe(Fields& fields) {
  fields(NAMED(positions, symbolParent, wildSymbol, symbols, crownParent, crownAnimationPlayer, crownLoop, crownReset,
               extraSpinsParent, spinCountObjects, multiplierParent, x5Multiplier, x3Multiplier));
}

static bool IsShown(const Ref<SceneObject>& object) { return object && object->Active(); }
static void Show(const Ref<SceneObject>& object, bool show) {
  if (object) object->SetActive(show);
}

void MRZ2SymbolAward::SetObjectPosition(const Ref<SceneObject>& object) {
  const auto place = static_cast<size_t>(shownAwardCount++);
  if (object && place < positions.size() && positions[place])
    object->SetWorldPosition(positions[place]->WorldPosition());
}

void MRZ2SymbolAward::ShowWild() {
  if (IsShown(wildSymbol)) return;
  Show(symbolParent, true);
  Show(wildSymbol, true);
  SetObjectPosition(wildSymbol);
}

void MRZ2SymbolAward::ShowSymbol(const std::string& symbol, bool isKingStack, bool playLoop) {
  if (IsShown(symbolParent)) return;
  for (const MRZ2SymbolObject& each : symbols) each.CheckEnable(symbol);
  Show(symbolParent, true);
  Show(crownParent, isKingStack);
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
  for (size_t i = 0; i < spinCountObjects.size(); ++i) Show(spinCountObjects[i], spinCount == static_cast<int>(i) + 1);
  Show(extraSpinsParent, true);
  SetObjectPosition(extraSpinsParent);
}

void MRZ2SymbolAward::ShowMultiplier(int multiplier) {
  if (IsShown(multiplierParent)) return;
  Show(x5Multiplier, multiplier == 5);
  Show(x3Multiplier, multiplier == 3);
  Show(multiplierParent, true);
  SetObjectPosition(multiplierParent);
}

void MRZ2SymbolAward::ResetDisplay() {
  for (const auto& object : {extraSpinsParent, crownParent, symbolParent, multiplierParent, wildSymbol}) {
    Show(object, false);
  }
  for (const MRZ2SymbolObject& each : symbols) each.Disable();
  shownAwardCount = 0;
}

}  // namespace Games::MarrOzzo_5R_720W
