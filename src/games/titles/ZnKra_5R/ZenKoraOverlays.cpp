/*
 * Chooses how an overlay shrinks and grows by whether the symbol beneath it shows a multiplier,
 * which has clips of its own. Both classes ask the same helper, so they agree on what counts as
 * shown.
 */
#include "ZenKoraOverlays.h"

#include "ZenKoraReel.h"

namespace Games::ZnKra_5R {

static const Registered<ZenKoraGvrOverlaySymbol> registeredZenKoraGvrOverlaySymbol;
static const Registered<ZenKoraM3ShrinkController> registeredZenKoraM3ShrinkController;

// Having an overlay is not enough, it must be active in the scene. No symbol means no multiplier.
static bool ShowsMultiplier(const ZenKoraSymbol* symbol) {
  return symbol && symbol->overlay && symbol->overlay->ActiveInScene();
}

void ZenKoraGvrOverlaySymbol::Describe(Fields& fields) {
  HoldAndRespinOverlaySymbol::Describe(fields);
  fields(NAMED(multiplierShrinkAnimation, multiplierGrowAnimation, symbol));
}

bool ZenKoraGvrOverlaySymbol::HasMultiplier() const {
  return ShowsMultiplier(symbol ? symbol.Get() : Get<ZenKoraSymbol>());
}

Ref<Clip> ZenKoraGvrOverlaySymbol::ShrinkClip() const {
  // Asked anew for each clip, so the answer follows the overlay's present state.
  return HasMultiplier() ? multiplierShrinkAnimation : HoldAndRespinOverlaySymbol::ShrinkClip();
}

// What has not made room goes on with what it does.
Ref<Clip> ZenKoraGvrOverlaySymbol::GrowClip() const {
  if (!HasShrunk()) return nullptr;
  return HasMultiplier() ? multiplierGrowAnimation : HoldAndRespinOverlaySymbol::GrowClip();
}

bool ZenKoraM3ShrinkController::Multiplies(const SceneObject& below) const {
  return ShowsMultiplier(below.GetAbove<ZenKoraSymbol>());
}

}  // namespace Games::ZnKra_5R
