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
  const auto wilds = UVXJumpingWildsController::Instance();
  if (wilds) wilds->OnJumpingWildLanded.AddUnique(this, &UVXJumpingWildsReelController::OnJumpingWildLanded);
}

void UVXJumpingWildsReelController::OnJumpingWildLanded(int reel, int row, UVXConstants::ReelSection section) {
  if (!Owner().ActiveInScene() || section != reelSection) return;
  const Ref<Symbol> symbol =
      reelContainer->DisplayingSymbols().at(static_cast<size_t>(reel)).at(static_cast<size_t>(row));
  if (!symbol) return;
  if (const auto picture = symbol->Owner().GetBelow<SpriteRenderer>()) picture->SwitchOn(false);
  if (const auto part = symbol->Get<UVXOverlaySymbol>()) symbolsWhereJumpingWildsLanded.push_back(part);
}

void UVXJumpingWildsReelController::Spin() {
  for (const auto& symbol : std::exchange(symbolsWhereJumpingWildsLanded, {})) {
    if (symbol) symbol->SpinOff();
  }
  ReelController::Spin();
}

}  // namespace Games::UmbrvXlo
