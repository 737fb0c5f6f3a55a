/*
 * Lays coins on the reels of one section, gives each a copy of the symbol or wild beneath it, and
 * handles those that merely ride past on spinning reels. A landed coin comes through
 * PlaceOverlayOnReel, which lists its place in activeOverlaySymbols; completion flows, wild
 * replacement and the clean-up at spin start all work from that list. Coins that ride past come
 * from ReelSymbolSpawned, use the same pool and stay out of the list. Multipliers on wilds are
 * looked up in jumpingWildsData by the server's cell number.
 */
#include "UVXOverlayController.h"

#include "base/commands/play/Machines.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::UmbrvXlo {

static const Registered<UVXOverlayController> registeredUVXOverlayController;

// The picture of a symbol is its first child, so that it can be hidden beneath a coin, and copied.
static Ref<SceneObject> PictureOf(const Component& symbolPart) {
  const auto& children = symbolPart.Owner().Children();
  return children.empty() ? nullptr : children.front().get();
}

void UVXOverlayController::Describe(Fields& fields) {
  OverlayController::Describe(fields);
  fields(NAMED(reelSection, spinByOverlayLogicController, baseGameJumpingWildsForwarder, spinByParticleController,
               FSymbolScales, WW));
}

void UVXOverlayController::OnStarted() {
  OverlayController::OnStarted();
  for (const auto& reel : overlayReels) {
    if (reel) reel->SymbolSpawned.AddUnique(this, &UVXOverlayController::ReelSymbolSpawned);
  }
  // The particle controller may have been registered already or may come later. This finds it in
  // the first case, OnStaticObjectAdded in the second.
  if (!spinByParticleController) {
    spinByParticleController = StaticObjectManager::GetObject<UVXSpinByOverlayParticleController>(SpinByControllerName);
  }
  StaticObjectManager::OnObjectAdded.Add(this, &UVXOverlayController::OnStaticObjectAdded);
  reelContainer->Slammed.Add(this, &UVXOverlayController::SlamSpinByParticles);
  if (baseGameJumpingWildsForwarder) {
    baseGameJumpingWildsForwarder->DataReceived.Add(this,
                                                    &UVXOverlayController::BaseGameJumpingWildsForwarderOnDataReceived);
  }
}

void UVXOverlayController::OnStaticObjectAdded(const std::string& name, SceneObject& object) {
  if (name == SpinByControllerName) spinByParticleController = object.Get<UVXSpinByOverlayParticleController>();
}

// When the game opens, the coins of the last spin are there. They don't land.
void UVXOverlayController::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo) return;
  // The flag spans the whole call, because SendOnOverlayLanded is reached from inside it for each
  // coin placed.
  supressLandedEvent = true;
  AddOverlaysToReels(true);
  supressLandedEvent = false;
}

// A coin comes

Ref<Overlay> UVXOverlayController::PlaceOverlayOnReel(int reel, int row, const std::string& overlayName, bool instant,
                                                      bool slammed) {
  const Ref<Symbol> symbol = SymbolAt(reel, row);
  const Ref<OverlaySymbol> place = GetOverlaySymbol(symbol);
  if (!place || !overlayPool) return {};
  if (const auto known = place.As<UVXOverlaySymbol>()) known->SetPosition(reel, row);
  Overlay& overlay = overlayPool->GetOverlay();
  // Another kind of overlay gives null here. It is still placed, but gets no symbol beneath and no
  // trail.
  const Ref<UVXOverlay> coin = dynamic_cast<UVXOverlay*>(&overlay);
  if (coin) {
    coin->IsSpinBy = false;
    // Comes before the coin is placed, so that the copy is ready when the spawn flow starts.
    SetSymbolBeneath(*coin, *symbol, reel, row);
  }
  activeOverlaySymbols.push_back(place);
  place->PlaceOverlayOnSymbol(overlay, overlayName, instant, slammed);
  if (coin && !instant) coin->PlayLandedParticeTrail(row);
  SendOnOverlayLanded(overlayName);
  // The result is empty even when a coin was placed. The coin is to be found through
  // activeOverlaySymbols.
  return {};
}

void UVXOverlayController::SendOnOverlayLanded(const std::string& overlayName) {
  if (!supressLandedEvent) OnOverlayLanded(overlayName);
}

void UVXOverlayController::SetSymbolBeneath(UVXOverlay& coin, const Symbol& symbol, int reel, int row) {
  const std::string& name = symbol.symbolName;
  // Coins come from a pool, so a mark from an earlier use has to go.
  coin.isGoldWild = false;
  if (!coin.symbolParent) return;
  if (WW && Contains(name, "WW")) {
    SetWildBeneath(coin, reel, row);
    return;
  }
  const Ref<SceneObject> picture = PictureOf(symbol);
  // Without a picture the copy from the coin's earlier use must not stay behind.
  if (!picture) return coin.ClearSymbolBeneath();
  // The scale goes by parts of the name: F7, F8, F9 and M2 take FSymbolScales, while M1 keeps 1.
  const bool isLarge = Contains(name, "F7") || Contains(name, "F8") || Contains(name, "F9") || Contains(name, "M2");
  coin.SetSymbolBeneath(*picture, name, isLarge ? FSymbolScales : glm::vec3(1));
  // These are too large to lie beneath a coin.
  if (Contains(name, "M1") || Contains(name, "M2")) picture->SetActive(false);
}

SceneObject& UVXOverlayController::SetWildBeneath(UVXOverlay& coin, int reel, int row) {
  SceneObject& wild = coin.SetSymbolBeneath(*WW, "WW", glm::vec3(1));
  ShowMultiplier(wild, reel, row);
  return wild;
}

void UVXOverlayController::ShowMultiplier(const SceneObject& wild, int reel, int row) const {
  const SceneObject* const multipliers = wild.Child("Multipliers");
  if (!jumpingWildsData || !multipliers) return;
  const auto& pairs = jumpingWildsData->MultiplierInformation(reelSection);
  // Reel 2, row 1 is cell 2 * 4 + 1 = 9, so the pair (9, 2) shows the children whose names start
  // with "2" and hides the others. With no pair the number is 0. Before there is jumping wild
  // data, the children stay as they are.
  const auto found = std::ranges::find(pairs, UVXConstants::LocationOf(reel, row), &std::pair<int, int>::first);
  const int multiplier = found == pairs.end() ? 0 : found->second;
  for (const auto& each : multipliers->Children()) each->SetActive(each->name.starts_with(std::to_string(multiplier)));
}

void UVXOverlayController::ReplaceSymbolUnderCoinWW(int location, int reel, int row) {
  // Here location counts places in activeOverlaySymbols, and at() throws if it lies past the end.
  // Reel and row serve to find the multiplier.
  const auto place = activeOverlaySymbols.at(location).As<UVXOverlaySymbol>();
  const auto coin = place ? place->GetOverlayObject() : nullptr;
  if (!coin) return;
  // Marked even if a wild already lies beneath; just the exchange of the copy is skipped then.
  coin->isGoldWild = true;
  if (!WW || !coin->symbolParent || coin->HasSymbolBeneath("WW")) return;
  if (const auto look = SetWildBeneath(*coin, reel, row).Get<UVXOverlaySymbol>()) look->SwapToGoldSprite();
}

void UVXOverlayController::PlaceOverlayOnReelAfterWild(int reelIndex, int row) {
  // An entry of -1 counts for each reel. With {2} reel 2 is slammed and reel 3 is not; with {-1}
  // both are.
  const bool slammed = std::ranges::count(slamedReels, -1) > 0 || std::ranges::count(slamedReels, reelIndex) > 0;
  for (const auto& coin : OverlaysOn(reelIndex)) {
    if (coin->Row != row) continue;
    PlaceOverlayOnReel(reelIndex, row, coin->OverlayName, false, slammed);
    PerformAdditionalOverlayPresentation(reelIndex);
  }
}

// What becomes of them

std::vector<Ref<UVXOverlay>> UVXOverlayController::ActiveCoins() const {
  // The coins are gathered in a list of their own, so a flow that changes activeOverlaySymbols
  // can't upset a loop over the result.
  std::vector<Ref<UVXOverlay>> coins;
  for (const auto& place : activeOverlaySymbols) {
    if (const auto coin = place ? place->OverlayObject().As<UVXOverlay>() : nullptr) coins.push_back(coin);
  }
  return coins;
}

void UVXOverlayController::SetToComplete(std::string_view overlayName, DelayObject UVXOverlay::*flow) const {
  for (const auto& coin : ActiveCoins()) {
    const auto* const components = coin->GetCurrentOverlayComponents();
    // The name must match in full, unlike the symbol names, which are searched for parts. The
    // caller chooses the flow by passing a pointer to the member.
    if (components && components->overlayName == overlayName) ((*coin).*flow)->PerformDelayAction({});
  }
}

void UVXOverlayController::ReelContainerSpinStart() {
  for (const auto& place : activeOverlaySymbols) {
    // Brings back the pictures that SetSymbolBeneath hid under coins, before the base handles the
    // start of the spin.
    if (const auto picture = place ? PictureOf(*place) : nullptr) picture->SetActive(true);
  }
  OverlayController::ReelContainerSpinStart();
  if (spinByOverlayLogicController) spinByOverlayLogicController->ResetAllowSpinByOverlays();
}

// Coins that only ride past

void UVXOverlayController::ReelSymbolSpawned(const SymbolSpawnEventArgs& spawnArgs) {
  if (!Is(spawnArgs.ReelState, ReelState::Spinning) || !spinByOverlayLogicController || !overlayPool) return;
  const auto place = GetOverlaySymbol(spawnArgs.SymbolReference);
  // The slot is made from section and reel together, since one logic controller can serve both
  // sections.
  const int slot = UVXSpinByOverlayLogicController::SlotOf(reelSection, spawnArgs.ReelIndex);
  if (!place || !spinByOverlayLogicController->ShowSpinByOverlay(slot)) return;
  Overlay& overlay = overlayPool->GetOverlay();
  if (const auto coin = dynamic_cast<UVXOverlay*>(&overlay)) {
    coin->IsSpinBy = true;
    // A coin from the pool may still carry the copy from its last place.
    coin->ClearSymbolBeneath();
  }
  // Placed instantly, without a landed event.
  place->PlaceOverlayOnSymbol(overlay, spinByOverlayLogicController->GetSpinByOverlayName(), true, false);
  // During a slam no new particles are started; those already running are reset by
  // SlamSpinByParticles.
  if (spinByParticleController && !Is(reelContainer->State(), ReelState::Slamming)) {
    spinByParticleController->PlayParticleAnimation(reelSection, spawnArgs.ReelIndex);
  }
}

void UVXOverlayController::SlamSpinByParticles(int) {
  if (spinByParticleController) spinByParticleController->ResetAllAnimations();
}

}  // namespace Games::UmbrvXlo
