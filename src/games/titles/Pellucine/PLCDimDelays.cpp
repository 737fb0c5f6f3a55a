#include "PLCDimDelays.h"

#include "games/core/reels/symbols/Symbol.h"

namespace Games::Pellucine {

static const Registered<PLCBonusSymbolDimDelay> registeredPLCBonusSymbolDimDelay;
static const Registered<PLCBonusInitiatedGMJOverlayDimDelay> registeredPLCBonusInitiatedGMJOverlayDimDelay;
static const Registered<PLCDelayedDimFLPOverlays> registeredPLCDelayedDimFLPOverlays;

static void Switch(const std::vector<Ref<SceneObject>>& objects, bool on) {
  for (const auto& object : objects) {
    if (object) object->SetActive(on);
  }
}

void PLCBonusSymbolDimDelay::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, reelContainer, symbolDimObjectContainer, reelDividerDimObjects));
}

void PLCBonusSymbolDimDelay::OnCreated() {
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this, &PLCBonusSymbolDimDelay::WindowHandler);
  }
}

void PLCBonusSymbolDimDelay::Perform() {
  ActivateDimmerObjects();
  Finish();
}

void PLCBonusSymbolDimDelay::ActivateDimmerObjects() {
  playingAnimations.clear();
  const size_t reels = std::min(symbolWindow.size(), symbolDimObjectContainer.size());
  for (size_t reel = 0; reel < reels; ++reel) {
    const auto& covers = symbolDimObjectContainer[reel].dimPosition;
    for (size_t row = 0; row < std::min(symbolWindow[reel].size(), covers.size()); ++row) {
      const bool isBonus = symbolWindow[reel][row].find('B') != std::string::npos;
      if (covers[row]) covers[row]->SetActive(!isBonus);
      if (isBonus) AnimateSymbol({static_cast<int>(reel), static_cast<int>(row)});
    }
  }
  Switch(reelDividerDimObjects, true);
}

void PLCBonusSymbolDimDelay::AnimateSymbol(const SymbolLocation& location) {
  const auto reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  const auto symbol = reel ? reel->GetSymbol(location.row) : nullptr;
  const Ref<ClipPlayer> player = symbol ? symbol->Owner().GetBelow<ClipPlayer>() : nullptr;
  if (player && player->Play("PLC_" + symbol->symbolName + "_Bonus")) playingAnimations.push_back(player);
}

void PLCBonusSymbolDimDelay::Cleanup() {
  for (const auto& reel : symbolDimObjectContainer) Switch(reel.dimPosition, false);
  for (const auto& player : std::exchange(playingAnimations, {})) {
    if (player) player->Stop();
  }
  Switch(reelDividerDimObjects, false);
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
