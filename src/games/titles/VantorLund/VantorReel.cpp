/*
 * Passes a symbol between two reels that lie over each other, and switches what lies on that
 * symbol. A reel with a baseSpinReel takes the symbol from there when it is enabled and puts its
 * own there when it is disabled. EnableSubSymbol works on the symbol that stands in place 0 at
 * that moment, so a symbol has to be set first and its overlay switched afterwards.
 */
#include "VantorReel.h"

namespace Games::VantorLund {

static const Registered<VantorSymbol> registeredVantorSymbol;
static const Registered<VantorReel> registeredVantorReel;

void VantorSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(SubSymbolOverlay, SmartAnimationPlayer));
}

Ref<SpriteSequencePlayer> VantorSymbol::SubSymbolSpriteSequencePlayer() {
  if (!subSymbolSpriteSequencePlayer && SubSymbolOverlay) {
    subSymbolSpriteSequencePlayer = SubSymbolOverlay->Get<SpriteSequencePlayer>();
  }
  return subSymbolSpriteSequencePlayer;
}

void VantorSymbol::OnDisabled() {
  Symbol::OnDisabled();
  // Otherwise a symbol that is enabled again would still show the overlay of its last use.
  if (SubSymbolOverlay) SubSymbolOverlay->SetActive(false);
  if (const auto player = SubSymbolSpriteSequencePlayer()) player->Stop(true);
}

void VantorReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(baseSpinReel));
}

void VantorReel::EnableSubSymbol(bool enable) {
  // Only switching off is passed down, so that the reel below never lights up through the one
  // above.
  if (baseSpinReel && !enable) baseSpinReel->EnableSubSymbol(false);
  const auto symbol = GetSymbol(0).As<VantorSymbol>();
  if (!symbol) return;
  if (symbol->SubSymbolOverlay) symbol->SubSymbolOverlay->SetActive(enable);
  if (const auto player = symbol->SubSymbolSpriteSequencePlayer()) {
    if (enable) {
      player->Play("Subsymbol_Animation");
    } else {
      player->Stop(true);
    }
  }
  if (!symbol->SmartAnimationPlayer) return;
  if (enable) {
    symbol->SmartAnimationPlayer->PerformAnimation(*symbol, {this, &VantorReel::SymbolSmartAnimationFinished});
  } else {
    symbol->SmartAnimationPlayer->StopAnimation(*symbol);
  }
}

void VantorReel::SetReelToWildSymbol() {
  const auto symbol = GetSymbol(0);
  // This has to be read before the symbol is replaced. "B1" and "WB" become "WB"; all else, even
  // an empty place, becomes "WW".
  const bool hasBonus = symbol && (symbol->symbolName == "B1" || symbol->symbolName == "WB");
  SetReelToSymbol(hasBonus ? "WB" : "WW");
  EnableSubSymbol(hasBonus);
}

void VantorReel::OnEnabled() {
  Reel::OnEnabled();
  const auto below = baseSpinReel ? baseSpinReel->GetSymbol(0) : nullptr;
  if (below) SetReelToSymbol(below->symbolName);
}

// When the whole scene goes, nothing has to be left to anybody.
void VantorReel::OnDisabled() {
  Reel::OnDisabled();
  const auto own = GetSymbol(0);
  if (own && baseSpinReel && baseSpinReel->Owner().ActiveInScene()) baseSpinReel->SetReelToSymbol(own->symbolName);
}

}  // namespace Games::VantorLund
