/*
 * Chooses which clip moves a winning symbol. One controller handles arrows and looks up what each
 * counts as in the true symbols, while the other handles stacks and turns symbols aside that have
 * their own kind below them. The player then maps a symbol's stackID to a clip player, a clip and
 * a reset clip, and starting, timing and stopping all go through that one mapping. The stack
 * controller remembers the places it has turned aside until Cleanup puts them back.
 */
#include "SunWins.h"

#include "PlayClip.h"

namespace Games::Shared {

static const Registered<QTASunFeatureWinCycleDelay> registeredQTASunFeatureWinCycleDelay;
static const Registered<QTASymbolAnimationController> registeredQTASymbolAnimationController;
static const Registered<QTAStackSymbolAnimationPlayer> registeredQTAStackSymbolAnimationPlayer;

// Arrows

void QTASunFeatureWinCycleDelay::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  trueSymbols.Describe(fields);
  fields(NAMED(arrowFeatureDataForwarder));
}

// Locations and Multipliers run side by side: the arrow found third in the one has its factor
// third in the other. Multipliers must therefore be at least as long as Locations. A place without
// an arrow, or a factor of 1, does not count as multiplying.
bool QTASunFeatureWinCycleDelay::Multiplies(const SymbolLocation& location) const {
  if (!arrowFeatureDataForwarder) return false;
  const IQTAArrowFeatureParameters& data = arrowFeatureDataForwarder->GetCurrentData();
  const auto found = std::ranges::find(*data.Locations, location);
  return found != data.Locations->end() && (*data.Multipliers)[found - data.Locations->begin()] > 1;
}

// Of the holders that fit, the one with the greatest minSymbolCount wins, and the first of equals
// stays. Asked with a count of 10, holders that need 3, 4 and 5 give the one for 5. It is empty if
// none fits.
Ref<SymbolAnimationHolder> QTASunFeatureWinCycleDelay::GetSymbolAnimation(const std::string& symbolName,
                                                                          int symbolCount) const {
  Ref<SymbolAnimationHolder> highest;
  for (const auto& holder : symbolAnimations) {
    const bool fits = holder && holder->animationPlayer && holder->minSymbolCount <= symbolCount &&
                      std::ranges::count(holder->applicableSymbolNames, symbolName) > 0;
    if (fits && (!highest || holder->minSymbolCount > highest->minSymbolCount)) highest = holder;
  }
  return highest;
}

void QTASunFeatureWinCycleDelay::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                                               const WinCyclePresentationCallback& complete) {
  static constexpr int any = 10;
  const Ref<Symbol> symbol = GetSymbol(location);
  // Other symbols in the win are left alone here, even if they have won.
  if (!symbol || symbol->symbolName != "AR") return;
  const std::string name = trueSymbols.At(location);
  // A WW that multiplies has a clip of its own, played directly instead of through a holder.
  if (name == "WW" && Multiplies(location)) {
    PlayClip(symbol->Get<ClipPlayer>(), "QTA_AR_Mult");
  } else {
    SymbolAnimationController::AnimateSymbol(symbol, GetSymbolAnimation(name, any), win, complete);
  }
}

// Stacks

void QTASymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  trueSymbols.Describe(fields);
}

// The same symbol stands below it, and has won as well.
bool QTASymbolAnimationController::IsWithinStack(const Symbol& symbol, const SymbolLocation& location,
                                                 const IWinData& win) const {
  const std::string& name = symbol.symbolName;
  const auto isBelow = [&](const SymbolLocation& each) { return each.row == location.row + 1; };
  return (name == "M1" || name == "M2" || name == "M3") && std::ranges::any_of(win.SymbolLocations, isBelow) &&
         trueSymbols.At({location.reel, std::min(location.row + 1, 3)}) == name;
}

void QTASymbolAnimationController::AnimateSymbol(const SymbolLocation& location, const Counted<IWinData>& win,
                                                 const WinCyclePresentationCallback& complete) {
  const Ref<Symbol> symbol = GetSymbol(location);
  if (!symbol || !IsWithinStack(*symbol, location, *win)) {
    return SymbolAnimationController::AnimateSymbol(location, win, complete);
  }
  const Ref<QTAStackSymbol> part = symbol.As<QTAStackSymbol>();
  // Within a stack, a part with another stackID gets no clip from here. One with stackID 1 is
  // turned aside and noted for Cleanup, once, however often the win is shown.
  if (!part || part->stackID != 1) return;
  if (std::ranges::count(activeSymbols, location) == 0) activeSymbols.push_back(location);
  PlayClip(ClipsOf(part->oneStackGroup), "QTA_SymbolDisabled");
}

void QTASymbolAnimationController::Cleanup() {
  // The list is emptied before the work starts, so each place is put back once. The symbol is
  // looked up anew, as another may stand there by now, and its name makes the clip: M1 gives
  // QTA_M1_1Stack_Idle.
  for (const SymbolLocation& location : std::exchange(activeSymbols, {})) {
    const Ref<QTAStackSymbol> part = GetSymbol(location).As<QTAStackSymbol>();
    const Ref<ClipPlayer> clips = part && part->stackID == 1 ? ClipsOf(part->oneStackGroup) : nullptr;
    if (clips) clips->Pose("QTA_" + part->symbolName + "_1Stack_Idle");
  }
}

void QTAStackSymbolAnimationPlayer::Describe(Fields& fields) {
  fields(NAMED(oneStackAnimation, twoStackAnimation, threeStackAnimation, fourStackAnimation, oneStackResetAnimation,
               twoStackResetAnimation, threeStackResetAnimation, fourStackResetAnimation));
}

// An arrow moves by its own clip player and knows two heights, where anything but 2 counts as 1.
// Other stack symbols move by the group for their height. A stackID outside 1 to 4 gives an empty
// Movement, so callers must check the player before they use it.
auto QTAStackSymbolAnimationPlayer::GetAnimationPlayer(Symbol& symbol) const -> Movement {
  const auto* const part = dynamic_cast<const QTAStackSymbol*>(&symbol);
  if (!part) return {symbol.Get<ClipPlayer>(), {}, {}};
  if (part->symbolName == "AR") {
    const bool isTwo = part->stackID == 2;
    return {symbol.Get<ClipPlayer>(), isTwo ? twoStackAnimation : oneStackAnimation,
            isTwo ? twoStackResetAnimation : oneStackResetAnimation};
  }
  switch (part->stackID) {
    case 1:
      return {ClipsOf(part->oneStackGroup), oneStackAnimation, oneStackResetAnimation};
    case 2:
      return {ClipsOf(part->twoStackGroup), twoStackAnimation, twoStackResetAnimation};
    case 3:
      return {ClipsOf(part->threeStackGroup), threeStackAnimation, threeStackResetAnimation};
    case 4:
      return {ClipsOf(part->fourStackGroup), fourStackAnimation, fourStackResetAnimation};
  }
  return {};
}

void QTAStackSymbolAnimationPlayer::PerformAnimation(Symbol& symbol) {
  const Movement movement = GetAnimationPlayer(symbol);
  if (!movement.player || !movement.animation) return;
  // The player is stopped and switched off and on before Play, so the clip starts on a player that
  // has just come on.
  movement.player->Stop();
  movement.player->SwitchOn(false);
  movement.player->SwitchOn(true);
  movement.player->Play(movement.animation->name);
}

std::optional<float> QTAStackSymbolAnimationPlayer::DurationOn(Symbol& symbol) const {
  const Movement movement = GetAnimationPlayer(symbol);
  if (!movement.player || !movement.animation) return 0;
  // A looping clip has no end, so its duration is empty, which is not the same as the 0 for
  // nothing to play.
  return movement.animation->loops ? std::optional<float>() : movement.animation->length;
}

void QTAStackSymbolAnimationPlayer::BasicStopAnimation(Symbol& symbol) {
  const Movement movement = GetAnimationPlayer(symbol);
  if (!movement.player) return;
  movement.player->Stop();
  // Without a reset clip, the symbol is posed with the clip it was playing instead.
  if (movement.reset) {
    movement.player->Play(movement.reset->name);
  } else if (movement.animation) {
    movement.player->Pose(movement.animation->name);
  }
}

}  // namespace Games::Shared
