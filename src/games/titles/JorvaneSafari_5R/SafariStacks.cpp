/*
 * Picks the badge of a king stack by its multiplier, and runs one more delay element beside the
 * base animation when the stack is five reels wide and its symbol is not low.
 */
#include "SafariStacks.h"

namespace Games::JorvaneSafari_5R {

static const Registered<JVSKingstackAnimationController> registeredJVSKingstackAnimationController;
static const Registered<JVSKingstackContainsWinConditional> registeredJVSKingstackContainsWinConditional;

void JVSKingstackAnimationController::Describe(Fields& fields) {
  DrvProgKingStackAnimationController::Describe(fields);
  fields(NAMED(movieDelayElement));
}

int JVSKingstackAnimationController::BadgeOf(const KingStackInfo&) const {
  static constexpr std::int64_t badges[] = {5, 25, 125, 625};
  // The place in the list is the badge: 125 gives 2, and a multiplier that is not listed gives -1.
  const auto badge = std::ranges::find(badges, multiplier);
  return badge == std::end(badges) ? -1 : static_cast<int>(badge - badges);
}

void JVSKingstackAnimationController::PlayKingStack(const KingStackInfo& info) {
  const bool isHerd = info.Width() == 5 && !StackSymbols::IsLow(info.stackedSymbol);
  if (isHerd && movieDelayElement) movieDelayElement->PerformDelayAction({});
  DrvProgKingStackAnimationController::PlayKingStack(info);
}

void JVSKingstackAnimationController::StopKingStack() {
  DrvProgKingStackAnimationController::StopKingStack();
  // Reset on each stop, whether or not PlayKingStack had started it.
  if (movieDelayElement) movieDelayElement->InterruptReset(true);
}

}  // namespace Games::JorvaneSafari_5R
