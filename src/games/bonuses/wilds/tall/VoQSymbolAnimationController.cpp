#include "VoQSymbolAnimationController.h"

namespace Games::Shared {

static const Registered<VoQSymbolAnimationController> registeredVoQSymbolAnimationController;

void VoQSymbolAnimationController::Describe(Fields& fields) {
  LegacySymbolAnimationController::Describe(fields);
  fields(NAMED(playBonusReinitiationCondition));
}

void VoQSymbolAnimationController::AnimateSymbols(const std::vector<SymbolLocation>& symbolsToAnimate,
                                                  const std::string& winName) {
  if (winName == "B1" && playBonusReinitiationCondition && !playBonusReinitiationCondition.Passes()) return;
  LegacySymbolAnimationController::AnimateSymbols(symbolsToAnimate, winName);
}

// A symbol of several parts has its flip-book on the first of them.
void VoQSymbolAnimationController::UpdateCurrentAnimation(Cell& cell, int symbolCount, const std::string& winName,
                                                          bool playIntros) {
  LegacySymbolAnimationController::UpdateCurrentAnimation(cell, symbolCount, winName, playIntros);
  cell.entry.useCustomSortingGroupOil = false;
  if (!cell.symbol || cell.clips || cell.sprites) return;
  const auto& parts = cell.symbol->Owner().Children();
  if (!parts.empty()) cell.sprites = parts.front()->Get<SpriteSequencePlayer>();
}

void VoQSymbolAnimationController::AnimateSymbol(Cell& cell) {
  LegacySymbolAnimationController::AnimateSymbol(cell);
  if (!cell.sprites) return;
  const std::string& name = cell.sprites->Owner().name;
  const bool isHalf = name.find("WX_") != std::string::npos || name.find("WY_") != std::string::npos;
  if (isHalf) cell.sprites->Owner().localPosition = {0, 0, -0.75f};
}

}  // namespace Games::Shared
