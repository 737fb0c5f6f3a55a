/*
 * Hides the symbol beneath each wild that lands on the reels of this section and lets go of it at
 * the next spin. Initialize subscribes to the shared wilds controller, OnJumpingWildLanded
 * switches the picture off and remembers the symbol, and Spin works through what was remembered.
 */
#include "UVXJumpingWildsReelController.h"

namespace Games::UmbrvXlo {

static const Registered<UVXJumpingWildsReelController> registeredUVXJumpingWildsReelController;

void UVXJumpingWildsReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(reelSection));
}

void UVXJumpingWildsReelController::Initialize(std::optional<int> reelHeight, const SymbolNames& reelStrips,
                                               const PaylinePatterns& paylinePatterns, std::vector<int> coldReelStops) {
  ReelController::Initialize(reelHeight, reelStrips, paylinePatterns, std::move(coldReelStops));
  symbolsWhereJumpingWildsLanded.clear();
  // While no controller exists nothing is subscribed, and landings go unnoticed until Initialize
  // runs again.
  const auto wilds = UVXJumpingWildsController::Instance();
  if (wilds) wilds->OnJumpingWildLanded.AddUnique(this, &UVXJumpingWildsReelController::OnJumpingWildLanded);
}

void UVXJumpingWildsReelController::OnJumpingWildLanded(int reel, int row, UVXConstants::ReelSection section) {
  // The event is raised for both sections, so each reel controller picks out its own.
  if (!Owner().ActiveInScene() || section != reelSection) return;
  const Ref<Symbol> symbol =
      reelContainer->DisplayingSymbols().at(static_cast<size_t>(reel)).at(static_cast<size_t>(row));
  if (!symbol) return;
  const auto part = symbol->Get<UVXOverlaySymbol>();
  const Ref<SpriteRenderer> own = part ? part->spriteRenderer : nullptr;  // a coin may lie over it
  if (const auto picture = own ? own : symbol->Owner().GetBelow<SpriteRenderer>()) picture->SwitchOn(false);
  if (part) symbolsWhereJumpingWildsLanded.push_back(part);
}

void UVXJumpingWildsReelController::Spin() {
  // The exchange leaves the list empty, so no symbol is spun off twice for one landing.
  for (const auto& symbol : std::exchange(symbolsWhereJumpingWildsLanded, {})) {
    if (symbol) symbol->SpinOff();
  }
  ReelController::Spin();
}

}  // namespace Games::UmbrvXlo
