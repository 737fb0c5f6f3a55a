/*
 * Shrinks the orbs that cover arrows and wins, so that the symbols under them can be seen. The
 * presentation finds its orbs through the arrow parameters and shrinks them when the feature
 * starts or is slammed. The win cycle step shrinks orbs over winning places and then asks the
 * presentation for those on multiplying arrows. The stack maker is independent of both.
 */
#include "YvanDorraGems.h"

namespace Games::YvnDorra_5R {

static const Registered<YvanDorraDelayedGemFeaturePresentation> registeredYvanDorraDelayedGemFeaturePresentation;
static const Registered<YvanDorraPostGVRStackMaker> registeredYvanDorraPostGVRStackMaker;
static const Registered<YvanShrinkGVROrbsForWinCycle> registeredYvanShrinkGVROrbsForWinCycle;

// What the gems decide

void YvanDorraDelayedGemFeaturePresentation::Describe(Fields& fields) {
  QTADelayedArrowFeaturePresentation::Describe(fields);
  fields(NAMED(touchInputDetector, isGVRGame));
}

// Keeps one entry for each arrow, null where no orb is found, so that index i also fits
// arrowParams->Multipliers. Without arrowParams the list is empty, and callers that loop over it
// never touch the missing parameters.
std::vector<Ref<HoldAndRespinOverlaySymbol>> YvanDorraDelayedGemFeaturePresentation::OrbsOnArrows() const {
  std::vector<Ref<HoldAndRespinOverlaySymbol>> orbs;
  if (!isGVRGame || !arrowParams) return orbs;
  for (const SymbolLocation& place : *arrowParams->Locations) {
    const Ref<Symbol> symbol = GetSymbol(place);
    orbs.push_back(symbol ? symbol->Get<HoldAndRespinOverlaySymbol>() : nullptr);
  }
  return orbs;
}

// The orbs are looked up through arrowParams, so they are reset before the base class has its
// turn.
void YvanDorraDelayedGemFeaturePresentation::Cleanup() {
  for (const auto& orb : OrbsOnArrows()) {
    if (orb && orb->OverlayEnabled()) orb->ResetOverlayAnimation();
  }
  QTADelayedArrowFeaturePresentation::Cleanup();
}

// The reset comes first, so that the shrinking starts from the full overlay.
static void ShrinkAnew(const Ref<HoldAndRespinOverlaySymbol>& orb) {
  if (!orb || !orb->OverlayEnabled()) return;
  orb->ResetOverlayAnimation();
  orb->ShrinkOrbOverlay(false);
}

void YvanDorraDelayedGemFeaturePresentation::StartSunFeaturePresentation() {
  for (const auto& orb : OrbsOnArrows()) ShrinkAnew(orb);
  QTADelayedArrowFeaturePresentation::StartSunFeaturePresentation();
}

void YvanDorraDelayedGemFeaturePresentation::OnSlamDetected() {
  for (const auto& orb : OrbsOnArrows()) {
    if (orb && orb->OverlayEnabled()) orb->ShrinkOrbOverlay(true);
  }
  QTADelayedArrowFeaturePresentation::OnSlamDetected();
}

// With multipliers 1, 3 and 2 only the orbs at indexes 1 and 2 shrink.
void YvanDorraDelayedGemFeaturePresentation::ShrinkAllArrowPositions() {
  const auto orbs = OrbsOnArrows();
  for (size_t i = 0; i < orbs.size(); ++i) {
    const bool multiplies = (*arrowParams->Multipliers)[i] > 1;
    if (multiplies && orbs[i] && orbs[i]->OverlayEnabled()) orbs[i]->ShrinkOrbOverlay(false);
  }
}

// Afterwards

void YvanDorraPostGVRStackMaker::Enable(QTAStackSymbol& symbol, const QTAStack& stack, int) const {
  if (symbol.symbolName != "AR") symbol.EnableStack(stack.stackHeight);
}

void YvanShrinkGVROrbsForWinCycle::Describe(Fields& fields) {
  DelayedShrinkOverlayOrbsForWinCycle::Describe(fields);
  fields(NAMED(ShrinkArrowOrbs));
}

// Returns 0 where nothing shrinks, which leaves the maximum in MoveOrbs as it is.
float YvanShrinkGVROrbsForWinCycle::Shrink(const SymbolLocation& place) const {
  const auto orb = HoldAndRespinOverlaySymbol::At(Reels(), place);
  return orb && orb->OverlayEnabled() ? orb->ShrinkOrbOverlay(false) : 0;
}

void YvanShrinkGVROrbsForWinCycle::ShrinkArrows(const std::vector<SymbolLocation>& winning) const {
  if (ShrinkArrowOrbs && !winning.empty()) ShrinkArrowOrbs->ShrinkAllArrowPositions();
}

// Returns the longest single shrink, not the sum: 0.5, 0 and 0.8 give 0.8. The orbs on arrows
// shrink too, but their time isn't counted.
float YvanShrinkGVROrbsForWinCycle::MoveOrbs() {
  const std::vector<SymbolLocation> winning = GetListOfWinsSymbolLocations();
  float longest = 0;
  for (const SymbolLocation& place : winning) {
    if (HoldsOrb(place)) longest = std::max(longest, Shrink(place));
  }
  ShrinkArrows(winning);
  return longest;
}

// Here only locked orbs shrink, and only for the win named OrbWinName. Nobody waits for them, so
// the times are dropped.
void YvanShrinkGVROrbsForWinCycle::Stop(const Counted<IWinData>& win) {
  if (!win || win->WinName != OrbWinName) return;
  const std::vector<SymbolLocation> winning = GetListOfWinsSymbolLocations();
  for (const SymbolLocation& place : winning) {
    if (HoldsLockedOrb(place)) Shrink(place);
  }
  ShrinkArrows(winning);
}

}  // namespace Games::YvnDorra_5R
