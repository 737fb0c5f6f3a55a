#include "PLCDimDelays.h"

#include "games/core/effects/SymbolMoves.h"

namespace Games::Pellucine {

static const Registered<PLCBonusSymbolDimDelay> registeredPLCBonusSymbolDimDelay;
static const Registered<PLCBonusInitiatedGMJOverlayDimDelay> registeredPLCBonusInitiatedGMJOverlayDimDelay;
static const Registered<PLCDelayedDimFLPOverlays> registeredPLCDelayedDimFLPOverlays;

void PLCBonusSymbolDimDelay::Describe(Fields& fields) {
  BonusSymbolDimDelay::Describe(fields);
  fields(NAMED(reelContainer));
}

void PLCBonusSymbolDimDelay::ActivateDimmerObjects() {
  BonusSymbolDimDelay::ActivateDimmerObjects();
  playingAnimations.clear();
  for (size_t reel = 0; reel < symbolWindow.size(); ++reel) {
    for (size_t row = 0; row < symbolWindow[reel].size(); ++row) {
      if (StaysBright(symbolWindow[reel][row])) AnimateSymbol({static_cast<int>(reel), static_cast<int>(row)});
    }
  }
}

void PLCBonusSymbolDimDelay::AnimateSymbol(const SymbolLocation& location) {
  const auto reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  const auto symbol = reel ? reel->GetSymbol(location.row) : nullptr;
  const Ref<ClipPlayer> player = symbol ? PlayerOf<ClipPlayer>(*symbol) : nullptr;
  if (player && player->Play("PLC_" + symbol->symbolName + "_Bonus")) playingAnimations.push_back(player);
}

void PLCBonusSymbolDimDelay::Cleanup() {
  BonusSymbolDimDelay::Cleanup();
  for (const auto& player : std::exchange(playingAnimations, {})) {
    if (player) player->Stop();
  }
}

void PLCBonusInitiatedGMJOverlayDimDelay::Describe(Fields& fields) {
  fields(NAMED(Dim, GMJDimmers, GMJCelebrationController, GMJOverlayController));
}

void PLCBonusInitiatedGMJOverlayDimDelay::Perform() {
  if (Dim && GMJCelebrationController) {
    GMJCelebrationController->Stop();
    GMJCelebrationController->ResetCelebration();
  }
  if (Dim && GMJOverlayController) GMJOverlayController->StopLoopAnimations();
  for (const auto& dimmer : GMJDimmers) {
    if (dimmer && dimmer->Running()) Dim ? dimmer->ApplyDim() : dimmer->ResetDim();
  }
  Finish();
}

}  // namespace Games::Pellucine
