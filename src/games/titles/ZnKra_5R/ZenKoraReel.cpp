/*
 * Marks on the first reel those symbols whose multiplier still has spins left. The reel works from
 * its own copy of the forwarder's list: forwarded data and a change of bet replace it, and the
 * start of a spin counts it down. A newly mounted symbol, the end of loading, a bet change and the
 * delayed step all end in the same check of one symbol, which switches its overlay.
 */
#include "ZenKoraReel.h"

#include "games/core/GameLoadUtility.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::ZnKra_5R {

using AnimationExtensions::EnsureClip;

static const Registered<ZenKoraSymbol> registeredZenKoraSymbol;
static const Registered<ZenKoraReel> registeredZenKoraReel;
static const Registered<DelayedActiveMultOverlaysAction> registeredDelayedActiveMultOverlaysAction;

// The symbol

void ZenKoraSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(overlay, smartClip, resetClip, animationComponent));
}

void ZenKoraSymbol::OnSpawn() {
  Symbol::OnSpawn();
  ResetSymbol();
}

void ZenKoraSymbol::OnRemoval() {
  ResetSymbol();
  // OnSpawn rewinds the clip but leaves the overlay alone, so it is switched off here, before the
  // symbol can be used again.
  EnableOverlay(false);
  Symbol::OnRemoval();
}

void ZenKoraSymbol::OnDisabled() {
  ResetSymbol();
  EnableOverlay(false);
  Symbol::OnDisabled();
}

void ZenKoraSymbol::EnableOverlay(bool enable) {
  if (overlay) overlay->SetActive(enable);
}

void ZenKoraSymbol::PlaySmart() {
  if (EnsureClip(animationComponent, smartClip)) animationComponent->Play(smartClip->name);
}

void ZenKoraSymbol::ResetSymbol() {
  if (!EnsureClip(animationComponent, resetClip)) return;
  // Stopped first, or a clip still running could write over the pose sampled from resetClip.
  animationComponent->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(animationComponent, resetClip);
}

// The reel

void ZenKoraReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(dataForwarder, betChangedPreSwap));
}

void ZenKoraReel::OnStarted() {
  Reel::OnStarted();
  bet->Changed.Add(this, &ZenKoraReel::BetChanged);
  GameLoadUtility::RunAfterGameLoaded({this, &ZenKoraReel::GameLoaded});
}

void ZenKoraReel::OnEnabled() {
  Reel::OnEnabled();
  // Enabling can happen more than once; a second handler would take two spins off for one.
  SpinStarted.AddUnique(this, &ZenKoraReel::UpdateDataForSpin);
}

Ref<ActiveMultipliersDataForwarder> ZenKoraReel::DataForwarder() {
  if (!dataForwarder) dataForwarder = StaticObjectManager::GetObject<Data>();
  return dataForwarder;
}

void ZenKoraReel::GameLoaded() {
  if (!DataForwarder()) return;
  dataForwarder->DataForwarded.Add(this, &ZenKoraReel::DataForwardedEvent);
  UpdateAllOverlaysEnableStatus();
}

void ZenKoraReel::UpdateSavedData() {
  // Without a forwarder or a list the copy becomes empty, and the next overlay check tries again.
  const auto* const list = DataForwarder() ? dataForwarder->GetActiveMultipliersDataList() : nullptr;
  data = list ? std::optional(*list) : std::nullopt;
}

void ZenKoraReel::BetChanged(int) {
  betChangedPreSwap->PerformDelayAction({});
  UpdateSavedData();
  UpdateAllOverlaysEnableStatus();
}

// Once the reply is there, the data are those of this spin: a reel that is slammed as it winds up comes here twice.
void ZenKoraReel::UpdateDataForSpin(int) {
  if (!data || KnowsItsStop()) return;
  for (auto& guest : *data) {
    // A guest with 1 spin left goes to 0 here and stays if displayZeroSpinsRemaining is set; the
    // next spin finds 0 and clears that flag, so the count doesn't drop below 0.
    if (guest.remainingSpins > 0) {
      --guest.remainingSpins;
    } else {
      guest.displayZeroSpinsRemaining = false;
    }
  }
}

bool ZenKoraReel::IsStaying(const std::string& symbolName) const {
  const Data::MultiplierList* const guests = data ? &*data : nullptr;
  return (Data::GetRemainingSpins(guests, symbolName) > 0 || Data::GetDisplayZeroGamesRemaining(guests, symbolName)) &&
         !Data::GetTriggeredThisSpin(guests, symbolName);
}

void ZenKoraReel::UpdateSymbolOverlayEnabledStatus(const Ref<ZenKoraSymbol>& symbol) {
  if (!symbol) return;
  if (!data) UpdateSavedData();
  const std::string& name = symbol->symbolName;
  // A filled copy came through DataForwarder(), so dataForwarder has been found by the time
  // GetMaxSpins is asked. More spins left than that maximum, say 6 with a maximum of 5, keep the
  // overlay off.
  symbol->EnableOverlay(data && reelIndex == 0 && IsStaying(name) &&
                        Data::GetRemainingSpins(&*data, name) <= dataForwarder->GetMaxSpins(name));
}

void ZenKoraReel::UpdateAllOverlaysEnableStatus() {
  for (const MountedSymbol& mount : symbolMounts) {
    UpdateSymbolOverlayEnabledStatus(mount.symbol.As<ZenKoraSymbol>());
  }
}

void ZenKoraReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  // The base class goes first, since the check reads the symbol from the mount.
  Reel::SpawnSymbol(mount, symbolName);
  UpdateSymbolOverlayEnabledStatus(mount.symbol.As<ZenKoraSymbol>());
}

void ZenKoraReel::PlayBounceAnimation(bool snapToStop) {
  Reel::PlayBounceAnimation(snapToStop);
  if (reelIndex != 0) return;
  for (const Ref<Symbol>& shown : DisplayingSymbols()) {
    const auto symbol = shown.As<ZenKoraSymbol>();
    if (symbol && IsStaying(symbol->symbolName)) symbol->PlaySmart();
  }
}

void DelayedActiveMultOverlaysAction::Perform() {
  if (zenKoraReel) zenKoraReel->UpdateAllOverlaysEnableStatus();
  // Finishes without a reel too, so that a missing one doesn't hold up the step.
  Finish();
}

}  // namespace Games::ZnKra_5R
