/*
 * Steps that act on growing wilds and on the symbols beneath them. Each does its work in Perform
 * and calls Finish at once, except where DelayedDewAction waits for a presentation to end.
 * DelayedBonusDewFade also listens outside of Perform: winsForwarder has to bring the bonus win
 * before Perform and Cleanup can use its places.
 */
#include "DewSteps.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<DelayedDewAction> registeredDelayedDewAction{"Games.HathRn_5R.DelayedDewAction"};
static const Registered<DimInvalidDews> registeredDimInvalidDews{"Games.HathRn_5R.DimInvalidDews"};
static const Registered<DelayedBonusDewFade> registeredDelayedBonusDewFade{"Games.HathRn_5R.DelayedBonusDewFade"};

void DelayedDewAction::Perform() {
  // Without a controller the slam case is taken, which checks for one itself, so the step just
  // finishes.
  switch (dewController ? action : DewAction::SlamInProgressPresentation) {
    case DewAction::SetupOverlays:
      dewController->SetupOverlays();
      break;
    case DewAction::WaitForPresentation:
      // With nothing in progress there may be no event to come, and the step would wait on.
      if (!dewController->PresentationInProgress()) break;
      dewController->OnPresentationComplete.AddUnique(this, &DelayedDewAction::Finish);
      return;
    case DewAction::DeleteItems:
      dewController->DeleteItems();
      break;
    case DewAction::SlamInProgressPresentation:
      if (dewController) dewController->SlamInProgressPresentation();
      break;
    case DewAction::HandlePowerhit:
      dewController->HandlePowerhit();
      break;
  }
  Finish();
}

void DelayedDewAction::Rest() {
  if (action != DewAction::WaitForPresentation || !dewController) return;
  // The handler goes first, so that an end brought about by the slam below doesn't call Finish.
  dewController->OnPresentationComplete.Remove(this, &DelayedDewAction::Finish);
  if (dewController->PresentationInProgress()) dewController->SlamInProgressPresentation();
}

void DimInvalidDews::Perform() {
  DimInvalid(dewDataForwarder->Left());
  Finish();
}

void DimInvalidDews::DimInvalid(const DewSets* dewData) const {
  const auto symbols = reelContainer->DisplayingSymbols();
  for (int reel = 0; reel < static_cast<int>(symbols.size()); ++reel) {
    // The default iterator is only a filler: hasSets tests dewData first and never compares it.
    const auto sets = dewData ? dewData->find(reel) : DewSets::const_iterator();
    const bool hasSets = dewData && sets != dewData->end();
    for (int row = 0; row < static_cast<int>(symbols[reel].size()); ++row) {
      const Ref<Symbol>& symbol = symbols[reel][row];
      if (!symbol || !IDewSet::IsName(symbol->symbolName)) continue;
      const bool isValid =
          hasSets && std::ranges::any_of(sets->second, [row](const IDewSet& set) { return set.LiesOn(row); });
      // Valid wilds are set as well, so one that was dimmed before becomes lit again.
      AnimationExtensions::SampleAnimationWithoutPlaying(symbol->Get<ClipPlayer>(), isValid ? "WW_Lit" : "WW_Dim");
    }
  }
}

void DelayedBonusDewFade::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedBonusDewFade::WinsForwarder_ForwardWins);
}

void DelayedBonusDewFade::PreDataForwarded(const std::string&) {
  if (!moduleWithBonus) bonusWin = {};
}

void DelayedBonusDewFade::WinsForwarder_ForwardWins(const WinList& wins) {
  const auto found =
      std::ranges::find_if(wins, [](const auto& win) { return win->WinName.find("BN") != std::string::npos; });
  // A list without such a win leaves the former one in place. With moduleWithBonus it thus lasts
  // until another bonus win replaces it.
  if (found != wins.end()) bonusWin = *found;
}

void DelayedBonusDewFade::Perform() {
  // Without a bonus win the list is empty and the step only finishes.
  for (const SymbolLocation& place : bonusWin ? bonusWin->SymbolLocations : std::vector<SymbolLocation>()) {
    dewController->FadeOverlays(place);
    const Ref<Reel> reel = reelContainer->Reel(place.reel).As<Reel>();
    if (reel && reel->GetSymbolMount(place.row)) reel->SpawnSymbol(place.row, "BN");
  }
  Finish();
}

void DelayedBonusDewFade::Cleanup() {
  if (!bonusWin) return;
  for (const SymbolLocation& place : bonusWin->SymbolLocations) dewController->SlamFadeOverlays(place);
}

}  // namespace Games::Shared
