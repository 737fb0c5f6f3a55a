/*
 * Rebuilds the tall symbols on standing reels from the stacks that the helper finds. Two flags and
 * the bonus window decide which stacks are used; each reel is then reset to single symbols before
 * its stacks are enabled. An arrow is also given the name of the symbol that the window has in its
 * place.
 */
#include "StackMaker.h"

namespace Games::Shared {

static const Registered<QTAPostSpinStackMaker> registeredQTAPostSpinStackMaker;

void QTAPostSpinStackMaker::Describe(Fields& fields) {
  fields(NAMED(stackHelper, reelContainer, bonusCompleteStackMaker, powerHitStackMaker, trueSymbolWindowForwarder,
               bonusCompleteSymbolWindowForwarder));
}

QTASpinByStackHelper::Stacks QTAPostSpinStackMaker::Stacks() const {
  const bool hasWindow =
      bonusCompleteSymbolWindowForwarder && !bonusCompleteSymbolWindowForwarder->SymbolWindow().empty();
  return bonusCompleteStackMaker || (powerHitStackMaker && hasWindow)
             ? stackHelper->GetBonusCompleteStacks()
             : stackHelper->GetStacksIncludingTransformedArrowSymbols();
}

// While nobody has told of any window, stacks stay as they have landed.
void QTAPostSpinStackMaker::Perform() {
  const auto stacks = makeStacks && stackHelper ? Stacks() : QTASpinByStackHelper::Stacks();
  // Without stacks no reel is visited, so nothing is reset either.
  const int reels = !stacks.empty() && reelContainer ? reelContainer->ReelCount() : 0;
  for (int i = 0; i < reels; ++i) {
    const Ref<IReel> reel = reelContainer->Reel(i);
    for (int row = 0; row <= reel->ReelHeight(); ++row) {
      if (const auto symbol = reel->GetSymbol(row).As<QTAStackSymbol>()) symbol->ResetStack();
    }
    // A reel beyond the end of the list has been reset but gets no stacks.
    for (const QTAStack& stack : i < static_cast<int>(stacks.size()) ? stacks[i] : std::vector<QTAStack>()) {
      if (const auto symbol = reel->GetSymbol(stack.bottomIndex).As<QTAStackSymbol>()) Enable(*symbol, stack, i);
    }
  }
  Finish();
}

// An arrow at its foot shows the whole of it.
void QTAPostSpinStackMaker::Enable(QTAStackSymbol& symbol, const QTAStack& stack, int reel) const {
  const auto& forwarder = bonusCompleteStackMaker ? bonusCompleteSymbolWindowForwarder : trueSymbolWindowForwarder;
  const SymbolNames window = forwarder ? forwarder->SymbolWindow() : SymbolNames();
  const bool isKnown = reel < std::ssize(window) && stack.bottomIndex < std::ssize(window[reel]);
  // An arrow in row 2 with a stack of 3, where the window says "M1", is enabled with 3 and "M1".
  // Other symbols, and cells outside the window, get an empty name.
  symbol.EnableStack(stack.stackHeight, symbol.symbolName == "AR" && isKnown ? window[reel][stack.bottomIndex] : "");
}

}  // namespace Games::Shared
