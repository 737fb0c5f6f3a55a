/*
 * Combines modifiers of win lists, either in a chain or behind a condition.
 */
#include "WinsListModifiers.h"

namespace Games::Shared {

static const Registered<MultiWinsListModifiers> registeredMultiWinsListModifiers;
static const Registered<ConditionalWinsListModifier> registeredConditionalWinsListModifier;

WinList MultiWinsListModifiers::AdjustWinsList(const WinList& wins) {
  WinList adjusted = wins;
  for (const auto& filter : filters) {
    // Each modifier works on the result of the one before, so their order matters: cutting to
    // three before filtering can leave fewer than filtering first.
    if (filter) adjusted = filter->AdjustWinsList(adjusted);
  }
  return adjusted;
}

void ConditionalWinsListModifier::Describe(Fields& fields) {
  fields(NAMED(condition));
  fields("_winsListModifier", winsListModifier);
}

WinList ConditionalWinsListModifier::AdjustWinsList(const WinList& wins) {
  // Without a modifier the condition isn't even evaluated.
  return winsListModifier && condition.Passes() ? winsListModifier->AdjustWinsList(wins) : wins;
}

}  // namespace Games::Shared
