#include "SymbolSteps.h"

#include "engine/input/Collider2D.h"
#include "games/core/reels/ReelBase.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

static const Registered<DelayedSetSymbolSortingOrder> registeredDelayedSetSymbolSortingOrder;
static const Registered<DelayedSetSymbolZ> registeredDelayedSetSymbolZ;
static const Registered<DelayedEnableSymbolColliders> registeredDelayedEnableSymbolColliders;

static bool IsChosen(const Ref<Symbol>& symbol, const std::vector<std::string>& names) {
  return symbol && (names.empty() || std::ranges::count(names, symbol->symbolName) > 0);
}

void DelayedSetSymbolSortingOrder::Describe(Fields& fields) {
  fields(NAMED(sortingOrder, applicableSymbols, reels, winBoxes, paylines));
}

void DelayedSetSymbolSortingOrder::Perform() {
  for (const auto& reel : reels) {
    for (const auto& symbol : reel->DisplayingSymbolsWithHalfStops()) {
      if (!IsChosen(symbol, applicableSymbols)) continue;
      for (auto* const picture : symbol->Owner().AllBelow<SpriteRenderer>(true)) picture->sortingOrder = sortingOrder;
    }
  }
  for (const auto* lines : {&winBoxes, &paylines}) {
    for (const auto& line : *lines) {
      if (line) line->sortingOrder = sortingOrder;
    }
  }
  Finish();
}

void DelayedSetSymbolZ::Describe(Fields& fields) {
  fields(NAMED(zValue, offsetCurrentZ, applicableSymbols, reels, displayingWindowOnly));
}

void DelayedSetSymbolZ::PerformDelayAction(const DelayCallback& delayFinished) {
  originalPositions.clear();
  for (const auto& reel : reels) {
    const auto symbols = displayingWindowOnly ? reel->DisplayingSymbols() : reel->DisplayingSymbolsWithHalfStops();
    for (const auto& symbol : symbols) {
      if (!IsChosen(symbol, applicableSymbols)) continue;
      glm::vec3& position = symbol->Owner().localPosition;
      originalPositions.emplace_back(&symbol->Owner(), position);
      position.z = offsetCurrentZ ? position.z + zValue : zValue;
    }
  }
  delayFinished(*this);
}

void DelayedSetSymbolZ::Cleanup() {
  for (const auto& [symbol, position] : std::exchange(originalPositions, {})) {
    if (symbol) symbol->localPosition = position;
  }
}

void DelayedEnableSymbolColliders::Perform() {
  EnableColliders(enable);
  Finish();
}

void DelayedEnableSymbolColliders::EnableColliders(bool newEnabled) {
  if (!reelContainer) return;
  for (const auto& reel : reelContainer->DisplayingSymbols()) {
    for (const auto& symbol : reel) {
      if (!IsChosen(symbol, applicableSymbolNames)) continue;
      if (auto* const collider = symbol->Owner().GetBelow<Collider2D>()) collider->SwitchOn(newEnabled);
    }
  }
}

}  // namespace Games::Shared
