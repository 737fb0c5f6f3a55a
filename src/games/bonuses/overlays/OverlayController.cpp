#include "OverlayController.h"

#include "base/commands/play/Machines.h"
#include "engine/scenes/FindBelow.h"

namespace Games::Shared {

static const Registered<OverlayController> registeredOverlayController;

void OverlayController::Describe(Fields& fields) {
  fields("reelContainerObject", reelContainer);
  fields(NAMED(overlayPool, multiOverlayPools, overlayDataForwarder, removeOverlaysOnSpinStart, overlayReels, placeTime,
               manualOverlayZIndexTiming, manualOverlayZIndex, manualOverlayZIndexObjectName));
}

void OverlayController::OnStarted() {
  spin->Follow(*reelContainer);  // hears of each reel first
  spin->LastSpinEnds.Add(this, &OverlayController::ReelContainerSpinStart);
  reelContainer->Slammed.Add(this, &OverlayController::ReelContainerOnSlammed);
  reelContainer->ReelBounced.Add(this, &OverlayController::ReelContainerOnReelBounce);
  reelContainer->ReelStopped.Add(this, &OverlayController::ReelContainerOnReelStopped);
  if (overlayDataForwarder) {
    overlayDataForwarder->OverlayPositionsCalculated.Add(this, &OverlayController::OverlayPositonsCalculated);
  }
  if (placeTime != PlaceTime::OnSymbolSpawn) return;
  spawnInOverlayIndices.resize(overlayReels.size());
  for (const auto& reel : overlayReels) {
    if (reel) reel->SymbolSpawned.Add(this, &OverlayController::ReelSymbolSpawned);
  }
}

void OverlayController::OverlayPositonsCalculated(const Counted<IOverlayDataParameters>& calculatedOverlayInformation) {
  overlayData = calculatedOverlayInformation;
  for (int reel = 0; reel < static_cast<int>(spawnInOverlayIndices.size()); ++reel) {
    spawnInOverlayIndices[reel].clear();
    for (const auto& overlay : OverlaysOn(reel)) spawnInOverlayIndices[reel].push_back(overlay->Row);
  }
}

std::vector<Counted<IOverlaySymbolInfo>> OverlayController::OverlaysOn(int reelIndex) const {
  std::vector<Counted<IOverlaySymbolInfo>> found;
  if (!overlayData) return found;
  const auto& all = overlayData->OverlaySymbols;
  std::copy_if(all.begin(), all.end(), std::back_inserter(found),
               [&](const auto& overlay) { return overlay->Column == reelIndex; });
  return found;
}

// One place

Ref<OverlaySymbol> OverlayController::GetOverlaySymbol(const Ref<Symbol>& reelSymbol) {
  if (!reelSymbol) return nullptr;
  const auto part = reelSymbol->GetSubSymbol<OverlaySymbol>();
  return part ? part : reelSymbol->Get<OverlaySymbol>();
}

// The reels also have symbols beyond the window, which only peep in.
Ref<Symbol> OverlayController::SymbolAt(int reelIndex, int row) const {
  const Ref<IReel> reel = reelContainer->Reel(reelIndex);
  return reel && row >= 0 && row < reel->ReelHeight() ? reel->GetSymbol(row) : nullptr;
}

Ref<Overlay> OverlayController::PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                                   bool slammed) {
  const auto symbol = GetOverlaySymbol(SymbolAt(reel, row));
  return symbol ? Place(*symbol, overlayName, instant, slammed) : nullptr;
}

Ref<Overlay> OverlayController::Place(OverlaySymbol& symbol, const std::string& overlayName, bool instant,
                                      bool slammed) {
  const Ref<Overlay> overlay = GetOverlayFromPool(overlayName);
  if (!overlay) return nullptr;
  activeOverlaySymbols.push_back(&symbol);
  symbol.PlaceOverlayOnSymbol(*overlay, overlayName, instant, slammed);
  return overlay;
}

Ref<Overlay> OverlayController::GetOverlayFromPool(const std::string& overlayName) {
  if (multiOverlayPools.empty()) return overlayPool ? &overlayPool->GetOverlay() : nullptr;
  const auto holder = std::find_if(multiOverlayPools.begin(), multiOverlayPools.end(),
                                   [&](const auto& each) { return each.overlayName == overlayName; });
  const bool exists = holder != multiOverlayPools.end() && holder->overlayPool;
  return exists ? &holder->overlayPool->GetOverlay() : nullptr;
}

void OverlayController::RemoveOverlayFromSymbol(int reel, int row, bool instant) {
  const auto symbol = GetOverlaySymbol(SymbolAt(reel, row));
  const auto active = std::find(activeOverlaySymbols.begin(), activeOverlaySymbols.end(), symbol);
  if (!symbol || active == activeOverlaySymbols.end()) return;
  activeOverlaySymbols.erase(active);
  symbol->RemoveOverlayFromSymbol(instant);
}

void OverlayController::SetOverlayZIndex(const Ref<Overlay>& overlay) const {
  SceneObject* const target = overlay ? FindBelow(overlay->Owner(), manualOverlayZIndexObjectName) : nullptr;
  if (target) target->localPosition.z = manualOverlayZIndex;
}

// All reels at once

void OverlayController::AllDataForwarded(const std::string& command) {
  if (command == ServerCommands::GetMachineInfo) AddOverlaysToReels(false);
}

void OverlayController::AddOverlaysToReels(bool instant) {
  if (!overlayData) return;
  for (const auto& overlay : std::vector(overlayData->OverlaySymbols)) {
    const auto placed = PlaceOverlayOnReel(overlay->Column, overlay->Row, overlay->OverlayName, instant, false);
    if (manualOverlayZIndexTiming != SetOverlayZIndexTiming::None) SetOverlayZIndex(placed);
  }
}

void OverlayController::RemoveOverlaysFromReels(bool instant) {
  for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
    for (int row = 0; row < reelContainer->Reel(reel)->ReelHeight(); ++row) RemoveOverlayFromSymbol(reel, row, instant);
  }
}

// The spin

void OverlayController::ReelContainerSpinStart() {
  slamedReels.clear();
  for (const auto& symbol : std::exchange(activeOverlaySymbols, {})) {
    if (symbol && removeOverlaysOnSpinStart) symbol->RemoveOverlayFromSymbol(false);
  }
}

void OverlayController::ReelContainerOnReelStopped(int reelIndex) {
  if (placeTime == PlaceTime::OnReelStopped) PlaceOverlayOnReel(reelIndex);
  if (manualOverlayZIndexTiming == SetOverlayZIndexTiming::OnReelStopped) SetReelOverlaysZIndex(reelIndex);
}

void OverlayController::ReelContainerOnReelBounce(int reelIndex) {
  if (placeTime == PlaceTime::OnReelBounced) PlaceOverlayOnReel(reelIndex);
  if (manualOverlayZIndexTiming == SetOverlayZIndexTiming::OnReelBounced) SetReelOverlaysZIndex(reelIndex);
}

void OverlayController::PlaceOverlayOnReel(int reelIndex) {
  const bool slammed = std::any_of(slamedReels.begin(), slamedReels.end(),
                                   [&](int slammedReel) { return slammedReel == -1 || slammedReel == reelIndex; });
  for (const auto& overlay : OverlaysOn(reelIndex)) {
    PlaceOverlayOnReel(overlay->Column, overlay->Row, overlay->OverlayName, false, slammed);
    PerformAdditionalOverlayPresentation(reelIndex);
  }
}

void OverlayController::SetReelOverlaysZIndex(int reelIndex) const {
  for (const auto& overlay : OverlaysOn(reelIndex)) {
    const auto symbol = SymbolAt(reelIndex, overlay->Row);
    if (symbol) SetOverlayZIndex(symbol->Owner().GetBelow<Overlay>());
  }
}

// While symbols scroll in

void OverlayController::ReelSymbolSpawned(const SymbolSpawnEventArgs& spawnArgs) {
  const bool scrollsIn = Is(spawnArgs.ReelState, ReelState::Bouncing) || Is(spawnArgs.ReelState, ReelState::Splicing);
  if (!scrollsIn || spawnArgs.ReelIndex >= static_cast<int>(spawnInOverlayIndices.size())) return;
  if (spawnInOverlayIndices[spawnArgs.ReelIndex].empty()) return;
  spin->EndLastSpin();
  PlaceOverlayOnSpawnedSymbol(spawnArgs);
}

Ref<Overlay> OverlayController::PlaceOverlayOnSpawnedSymbol(const SymbolSpawnEventArgs& spawnArgs) {
  const int row = spawnArgs.GetSymbolRowIndex();
  const auto& waiting = spawnInOverlayIndices[spawnArgs.ReelIndex];
  const auto symbol = GetOverlaySymbol(spawnArgs.SymbolReference);
  if (row < 0 || row >= spawnArgs.ReelHeight || !symbol || !std::count(waiting.begin(), waiting.end(), row)) return {};
  const auto overlays = OverlaysOn(spawnArgs.ReelIndex);
  const auto first =
      std::find_if(overlays.begin(), overlays.end(), [&](const auto& overlay) { return overlay->Row == row; });
  const std::string name = first != overlays.end() ? (*first)->OverlayName : "";
  const auto there = symbol->TryGetOverlay(name);
  return there ? there : Place(*symbol, name, true, Is(spawnArgs.ReelState, ReelState::Bouncing));
}

}  // namespace Games::Shared
