/*
 * Picks the animation that suits the symbol's reel height just before the base players start or
 * stop it. The clip player looks its clips up in lists, while the skeleton player notes the height
 * in reelHeight and builds a name from it when the base class asks for the animation.
 */
#include "MassiveWaysSymbolAnimationPlayers.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<MassiveWaysSymbolAnimationPlayer> registeredMassiveWaysSymbolAnimationPlayer;
static const Registered<MassiveWaysSpineSymbolAnimationPlayer> registeredMassiveWaysSpineSymbolAnimationPlayer;

void MassiveWaysSymbolAnimationPlayer::Describe(Fields& fields) {
  SymbolAnimationPlayer::Describe(fields);
  fields(NAMED(massiveWaysSymbolAnimations, massiveWaysResetAnimations));
}

void MassiveWaysSymbolAnimationPlayer::ChooseClipsFor(const Symbol& symbol) {
  const auto* const sized = dynamic_cast<const MassiveWaysSymbol*>(&symbol);
  if (!sized) return;
  // Height 3 takes clips[2]. A height outside the list gives null rather than a neighbouring clip.
  const auto clipFor = [&](const std::vector<Ref<Clip>>& clips) {
    const int index = sized->ReelHeight() - 1;
    return index >= 0 && index < static_cast<int>(clips.size()) ? clips[static_cast<size_t>(index)] : nullptr;
  };
  // Both are set anew with each call, because the last symbol may have had another height.
  symbolAnimation = clipFor(massiveWaysSymbolAnimations);
  resetAnimation = clipFor(massiveWaysResetAnimations);
  if (symbolAnimation) return;
  Platform::Log::Warning(
      "ReelHeight on MassiveWaysSymbol invalid for number of symbols hooked up to massiveWaysSymbolAnimations");
}

void MassiveWaysSymbolAnimationPlayer::PerformAnimation(Symbol& symbol) {
  ChooseClipsFor(symbol);
  SymbolAnimationPlayer::PerformAnimation(symbol);
}

void MassiveWaysSymbolAnimationPlayer::BasicStopAnimation(Symbol& symbol) {
  ChooseClipsFor(symbol);
  SymbolAnimationPlayer::BasicStopAnimation(symbol);
}

// Figures

bool MassiveWaysSpineSymbolAnimationPlayer::TakeHeightOf(const Symbol& symbol) {
  const auto* const sized = dynamic_cast<const MassiveWaysSymbol*>(&symbol);
  reelHeight = sized ? sized->ReelHeight() : 0;
  return sized;
}

void MassiveWaysSpineSymbolAnimationPlayer::PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) {
  // A symbol without a height has nothing to play, but its callback still comes, so that nobody
  // waits for it in vain.
  if (!TakeHeightOf(symbol)) return complete(*this, symbol);
  SkeletonSymbolAnimationPlayer::PerformAnimation(symbol, complete);
}

void MassiveWaysSpineSymbolAnimationPlayer::StopAnimation(Symbol& symbol) {
  // The result does not matter here: the base class stops a symbol of another kind too, with
  // reelHeight at 0.
  TakeHeightOf(symbol);
  SkeletonSymbolAnimationPlayer::StopAnimation(symbol);
}

Ref<Clip> MassiveWaysSpineSymbolAnimationPlayer::GetAnimationOnPlayer(const Skeleton& skeleton, int reelHeight) const {
  return skeleton.FindAnimation(ReplaceAll(animationStateName, "{0}", std::to_string(reelHeight)));
}

}  // namespace Games::Shared
