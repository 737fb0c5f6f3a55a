/*
 * Adapts the legacy symbol animations to wilds made of two halves and to a "B1" win that may be
 * held back by a condition. The base class does the animating, and the overrides here filter the
 * win beforehand or adjust the cell afterwards.
 */
#include "VoQSymbolAnimationController.h"

namespace Games::Shared {

static const Registered<VoQSymbolAnimationController> registeredVoQSymbolAnimationController;

void VoQSymbolAnimationController::Describe(Fields& fields) {
  LegacySymbolAnimationController::Describe(fields);
  fields(NAMED(playBonusReinitiationCondition));
}

void VoQSymbolAnimationController::AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate,
                                                  const std::string& winName) {
  // An unset condition lets "B1" through, and other wins never ask it.
  if (winName == "B1" && playBonusReinitiationCondition && !playBonusReinitiationCondition.Passes()) return;
  LegacySymbolAnimationController::AnimateSymbols(symbolsToAnimate, winName);
}

// A symbol of several parts has its flip-book on the first of them.
Ref<SpriteSequencePlayer> VoQSymbolAnimationController::SpritesOf(const Symbol& symbol) const {
  const auto own = LegacySymbolAnimationController::SpritesOf(symbol);
  const auto& parts = symbol.Owner().Children();
  // The first part is only a fallback, for a symbol with neither sprites nor clips of its own.
  if (own || ClipsOf(symbol) || parts.empty()) return own;
  return parts.front()->Get<SpriteSequencePlayer>();
}

void VoQSymbolAnimationController::UpdateCurrentAnimation(Cell& cell, int symbolCount, const std::string& winName,
                                                          bool playIntros) {
  LegacySymbolAnimationController::UpdateCurrentAnimation(cell, symbolCount, winName, playIntros);
  // Cleared after the base call, so that it holds whatever the base did with the entry.
  cell.entry.useCustomSortingGroupOil = false;
}

void VoQSymbolAnimationController::AnimateSymbol(Cell& cell) {
  LegacySymbolAnimationController::AnimateSymbol(cell);
  if (!cell.sprites) return;
  const std::string& name = cell.sprites->Owner().name;
  const bool isHalf = name.find("WX_") != std::string::npos || name.find("WY_") != std::string::npos;
  // Both halves get the same offset, so neither shifts against the other.
  if (isHalf) cell.sprites->Owner().localPosition = {0, 0, -0.75f};
}

}  // namespace Games::Shared
