/*
 * Cuts the list of wins down to one where a guest wins with a wild, and gives M1 symbols a sound
 * when touched between spins. The two components share nothing. The filter falls back on another
 * modifier. The touch component lists the buttons and colliders it switches on when the reels
 * stop, and empties those lists when they start.
 */
#include "ZenKoraSymbols.h"

#include "base/commands/play/Machines.h"
#include "games/core/reels/symbols/Symbol.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::ZnKra_5R {

static const Registered<ZenKoraBWSymbolFilter> registeredZenKoraBWSymbolFilter;
static const Registered<ZenKoraSymbolTouchAudioDelay> registeredZenKoraSymbolTouchAudioDelay;

// Wins

void ZenKoraBWSymbolFilter::Describe(Fields& fields) { fields(NAMED(reelContainer, defaultWinsListModifierObject)); }

WinList ZenKoraBWSymbolFilter::AdjustWinsList(const WinList& wins) {
  // The first match in the order of the list is taken: of M4, M2 with WW and M1 with BW, only M2
  // is returned, and the default modifier isn't asked.
  for (const auto& win : wins) {
    const bool isGuest = win->WinName == "M1" || win->WinName == "M2" || win->WinName == "M3";
    if (isGuest && HasWild(*win)) return {win};
  }
  const auto otherwise = DefaultWinsListModifier();
  return otherwise ? otherwise->AdjustWinsList(wins) : wins;
}

bool ZenKoraBWSymbolFilter::HasWild(const IWinData& win) const {
  return std::ranges::any_of(win.SymbolLocations, [&](const SymbolLocation& place) {
    // Wilds are looked up on the reels as they stand at the call, not in the win itself; a reel or
    // symbol that isn't there counts as no wild.
    const Ref<IReel> reel = reelContainer ? reelContainer->Reel(place.reel) : nullptr;
    const Ref<Symbol> symbol = reel ? reel->GetSymbol(place.row) : nullptr;
    return symbol && (symbol->symbolName == "BW" || symbol->symbolName == "WW");
  });
}

Ref<IWinsListModifier> ZenKoraBWSymbolFilter::DefaultWinsListModifier() {
  // Looked up when first needed and then kept; while nothing is found, the next call tries again.
  if (!defaultWinsListModifier && defaultWinsListModifierObject) {
    defaultWinsListModifier = defaultWinsListModifierObject->Get<IWinsListModifier>();
  }
  return defaultWinsListModifier;
}

// Touches

void ZenKoraSymbolTouchAudioDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, buttonPressedAudio, featureController));
}

void ZenKoraSymbolTouchAudioDelay::OnEnabled() {
  if (reelContainer) {
    reelContainer->AllReelsStarted.Add(this, &ZenKoraSymbolTouchAudioDelay::OnAllReelsStarted);
    reelContainer->AllReelsStopped.Add(this, &ZenKoraSymbolTouchAudioDelay::OnAllReelsStopped);
  }
  // LoadsByItself reads buttonPressedAudio, so the null check must come first. A clip that the
  // holder loads by itself is neither loaded here nor unloaded in OnDisabled.
  if (buttonPressedAudio && !LoadsByItself()) buttonPressedAudio->Load(false);
}

void ZenKoraSymbolTouchAudioDelay::OnDisabled() {
  if (reelContainer) {
    reelContainer->AllReelsStarted.Remove(this, &ZenKoraSymbolTouchAudioDelay::OnAllReelsStarted);
    reelContainer->AllReelsStopped.Remove(this, &ZenKoraSymbolTouchAudioDelay::OnAllReelsStopped);
  }
  if (buttonPressedAudio && !LoadsByItself()) buttonPressedAudio->Unload();
}

void ZenKoraSymbolTouchAudioDelay::AllDataForwarded(const std::string& command) {
  // The symbols standing there when the machine info arrives can be touched without waiting for a
  // spin to end.
  if (command == ServerCommands::GetMachineInfo) OnAllReelsStopped();
}

void ZenKoraSymbolTouchAudioDelay::OnAllReelsStopped() {
  OnAllReelsStarted();  // nobody is asked twice
  const auto reels = reelContainer ? reelContainer->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  for (const auto& reel : reels) {
    for (const Ref<Symbol>& symbol : reel) {
      ButtonBase* const button =
          symbol && symbol->symbolName == "M1" ? symbol->Owner().GetBelow<ButtonBase>(true) : nullptr;
      if (!button) continue;
      button->SwitchOn(true);
      button->ButtonPressed.Add(this, &ZenKoraSymbolTouchAudioDelay::OnButtonPressed);
      // Kept before the collider is looked for, so a button without one is still switched off
      // later.
      buttons.push_back(button);
      BoxCollider2D* const box = symbol->Owner().GetBelow<BoxCollider2D>(true);
      if (!box) continue;
      box->SwitchOn(true);
      boxColliders.push_back(box);
    }
  }
}

void ZenKoraSymbolTouchAudioDelay::OnAllReelsStarted() {
  // The exchange empties the member before the loop, so a second call finds nothing to do.
  for (const Ref<ButtonBase>& button : std::exchange(buttons, {})) {
    if (!button) continue;
    button->ButtonPressed.Remove(this, &ZenKoraSymbolTouchAudioDelay::OnButtonPressed);
    button->SwitchOn(false);
  }
  for (const Ref<BoxCollider2D>& box : std::exchange(boxColliders, {})) {
    if (box) box->SwitchOn(false);
  }
}

void ZenKoraSymbolTouchAudioDelay::OnButtonPressed(const std::string&) {
  const bool inFeature = featureController && (featureController->CurrentFeature() || featureController->NextFeature());
  if (inFeature || !buttonPressedAudio || !buttonPressedAudio->IsClipLoaded()) return;
  if (Integration::ICasinoManager::Instance()->UIOverlayingGameWindow()) return;
  // A new touch cuts off the sound and starts it over.
  if (buttonPressedAudio->isPlaying) buttonPressedAudio->Stop(true);
  buttonPressedAudio->Play();
}

}  // namespace Games::ZnKra_5R
