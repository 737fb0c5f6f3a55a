/*
 * Moves chips aside on reels under a king stack of low symbols, and brings them back. The shrink
 * step sends such chips to FadeOutKingStack, and the fade step picks reels by the same test and
 * calls FadeInKingStack. Two flags on the chip join the pair: IsShrunk keeps it from shrinking
 * twice, and isFaded lets it fade in only if it shrank this way.
 */
#include "SafariChips.h"

#include "games/bonuses/kingstacks/progressives/StackRules.h"

namespace Games::JorvaneSafari_5R {

static const Registered<JVSMatch3OverlayChip> registeredJVSMatch3OverlayChip;
static const Registered<JVSShrinkOverlayChips> registeredJVSShrinkOverlayChips;
static const Registered<JVSFadeInOverlayChips> registeredJVSFadeInOverlayChips;

void JVSMatch3OverlayChip::Describe(Fields& fields) {
  Match3OverlayChip::Describe(fields);
  fields(NAMED(kingStackShrinkDelay, kingStackDimShrinkDelay, kingStackFadeInDelay, kingStackDimFadeInDelay));
}

void JVSMatch3OverlayChip::OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) {
  isFaded = false;
  Match3OverlayChip::OnSpawn(symbol, overlayName, instant, slammed);
}

void JVSMatch3OverlayChip::OnDisabled() {
  Match3OverlayChip::OnDisabled();
  isFaded = false;
}

void JVSMatch3OverlayChip::FadeOutKingStack(const DelayCallback& shrinkFinished) {
  // A chip that is shrunk already answers at once and leaves isFaded as it was, so one that shrank
  // for another reason does not fade in later.
  if (std::exchange(IsShrunk, true)) return shrinkFinished(NoDelay::Instance());
  isFaded = true;
  steps->Play(JackpotAvailable() ? kingStackShrinkDelay : kingStackDimShrinkDelay, shrinkFinished);
}

// It still counts as shrunk, until it lies on another symbol.
void JVSMatch3OverlayChip::FadeInKingStack(const DelayCallback& fadeFinished) {
  // The flag is taken down as it is read, so a second call ends at once, with its callback still
  // called.
  if (!std::exchange(isFaded, false)) return fadeFinished(NoDelay::Instance());
  steps->Play(JackpotAvailable() ? kingStackFadeInDelay : kingStackDimFadeInDelay, fadeFinished);
}

static bool IsUnderLowStack(const Ref<KingStackController>& stacks, int reel) {
  // Without a controller no reel counts as covered: the shrink step then treats chips in the
  // ordinary way, and the fade step concerns none.
  if (!stacks) return false;
  const KingStackInfo& stack = stacks->GetKingStackInfo();
  return stack.Covers(reel) && StackSymbols::IsLow(stack.stackedSymbol);
}

void JVSShrinkOverlayChips::MoveChip(Match3OverlayChip& chip, const SymbolLocation& location,
                                     const DelayCallback& done) {
  if (!IsUnderLowStack(kingStackController, location.reel)) {
    return DelayedShrinkOverlayChips::MoveChip(chip, location, done);
  }
  auto* const fading = dynamic_cast<JVSMatch3OverlayChip*>(&chip);
  // Another kind of chip cannot fade, but done is called for it all the same.
  fading ? fading->FadeOutKingStack(done) : done(*this);
}

bool JVSFadeInOverlayChips::Concerns(const SymbolLocation& location) const {
  return IsUnderLowStack(kingStackController, location.reel);
}

void JVSFadeInOverlayChips::MoveChip(Match3OverlayChip& chip, const SymbolLocation&, const DelayCallback& done) {
  auto* const fading = dynamic_cast<JVSMatch3OverlayChip*>(&chip);
  fading ? fading->FadeInKingStack(done) : done(*this);
}

}  // namespace Games::JorvaneSafari_5R
