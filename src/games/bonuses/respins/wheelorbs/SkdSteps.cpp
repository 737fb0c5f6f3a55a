/*
 * Steps through which a flow works on orbs and prepares their bonus. One acts on the presented orb
 * or on all cells and finishes once the longest animation is over; the others do their work and
 * finish within the same call. The steps that lend a game's symbols to the bonus share one Perform
 * and differ in how they find the scene and the strips.
 */
#include "SkdSteps.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<SkdSymbolActionDelay> registeredSkdSymbolActionDelay;
static const Registered<UpdateTriggeringSymbolsDelay> registeredUpdateTriggeringSymbolsDelay;
static const Registered<InitializeSkdSymbolsFromBaseDelay> registeredInitializeSkdSymbolsFromBaseDelay;
static const Registered<InitializeSkdSymbolsFromBonusDelay> registeredInitializeSkdSymbolsFromBonusDelay;
static const Registered<InitializeSkdSymbolsFromKingStacks> registeredInitializeSkdSymbolsFromKingStacks;

// Orbs in the bonus

std::vector<int> SkdSymbolActionDelay::Cells() const {
  if (actionType == ActionType::PresentingSymbol) return {sceneController->PresentingReel()};
  std::vector<int> cells(static_cast<size_t>(reelContainer->ReelCount()));
  std::iota(cells.begin(), cells.end(), 0);
  return cells;
}

Ref<SkdSymbol> SkdSymbolActionDelay::OrbOn(int cell) const {
  // A missing reel or a symbol of another kind gives null, and callers skip that cell.
  const Ref<Reel> reel = reelContainer->Reel(cell).As<Reel>();
  return reel ? reel->GetSymbol(0).As<SkdSymbol>() : nullptr;
}

// Says how many seconds it takes.
float SkdSymbolActionDelay::Act(SkdSymbol& orb, int cell, bool snap) const {
  switch (reelAction) {
    case SkdSymbolAction::HideWheelLogo:
    case SkdSymbolAction::ShowWheelLogo:
      orb.EnableWheelLogo(reelAction == SkdSymbolAction::ShowWheelLogo);
      return 0;
    case SkdSymbolAction::UpdateValue:
      orb.UpdateLockedSymbol(cell, true);
      return 0;
    case SkdSymbolAction::UpdateProgressiveText:
      orb.UpdateProgressiveSymbolText(cell);
      return 0;
    case SkdSymbolAction::AnimateValueIn:
      return orb.AnimateInValue(snap);
    case SkdSymbolAction::AnimateProgressive:
      return orb.AnimateProgressiveCelebration(snap);
    case SkdSymbolAction::LightningStrike:
      return orb.AnimateLightningStrike(snap);
    case SkdSymbolAction::PlaySmart:
      // It runs into a loop and has no end to jump to, so snapping leaves it alone.
      return snap ? 0 : orb.AnimateOrbSmart();
  }
  return 0;
}

void SkdSymbolActionDelay::Perform() {
  float seconds = 0;
  for (const int cell : Cells()) {
    if (const auto orb = OrbOn(cell)) seconds = std::max(seconds, Act(*orb, cell, false));
  }
  // Orbs that take 0, 1.5 and 0.8 seconds make the step wait 1.5. Without orbs, or when the action
  // is immediate, it finishes here and starts no routine.
  if (seconds == 0) return Finish();
  StartRoutine(Wait(seconds));
}

Routine SkdSymbolActionDelay::Wait(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

void SkdSymbolActionDelay::Rest() {
  // Stopped first, so that a pending Wait cannot call Finish later.
  StopRoutines();
  const bool hasAnEnd = reelAction == SkdSymbolAction::AnimateValueIn ||
                        reelAction == SkdSymbolAction::AnimateProgressive ||
                        reelAction == SkdSymbolAction::LightningStrike;
  // The other actions took effect in Perform or go on looping, so nothing is left to bring to an
  // end.
  if (!hasAnEnd) return;
  for (const int cell : Cells()) {
    if (const auto orb = OrbOn(cell)) Act(*orb, cell, true);
  }
}

// Orbs that lead there

void UpdateTriggeringSymbolsDelay::Perform() {
  const SkdSymbolRecords& symbols = symbolDataForwarder->SymbolData;
  // The records are one flat list, column after column, so the count runs on across columns and
  // also passes symbols that are not orbs. With three symbols to a column, the second one in the
  // third column reads record 7.
  size_t cell = 0;
  for (const auto& column : reelContainer->DisplayingSymbols()) {
    for (const Ref<Symbol>& symbol : column) {
      if (cell >= symbols.size()) break;
      const SkdSymbolData& data = symbols[cell++];
      const auto orb = symbol.As<SkdSymbol>();
      if (orb && data.Locked && data.ProgressiveLevel() >= 0) orb->UpdateTriggeringSymbolDisplay(data);
    }
  }
  Finish();
}

void InitializeSkdSymbolsFromBaseDelay::Describe(Fields& fields) {
  fields(NAMED(skdSceneName, loadedScenesManager, reelStripsForwarder, symbolList, reelContainer, triggeringGameName,
               bonusMusicLevels));
}

Ref<SuperKaldoraScene> InitializeSkdSymbolsFromBaseDelay::GetSkdScene() const {
  return loadedScenesManager ? loadedScenesManager->GetScene(skdSceneName).As<SuperKaldoraScene>() : nullptr;
}

void InitializeSkdSymbolsFromBaseDelay::Perform() {
  // Without the scene nothing is lent, yet the step still finishes and the flow goes on. The
  // height of the first reel stands for all of them.
  if (const auto scene = GetSkdScene()) {
    scene->Initialize(*symbolList, triggeringGameName, ReelStrips(), reelContainer->Reel(0)->ReelHeight(),
                      bonusMusicLevels);
  }
  Finish();
}

Ref<SuperKaldoraScene> InitializeSkdSymbolsFromBonusDelay::GetSkdScene() const {
  const auto scenes = StaticObjectManager::GetObject<LoadedScenesManager>();
  return scenes ? scenes->GetScene(skdSceneName).As<SuperKaldoraScene>() : nullptr;
}

void InitializeSkdSymbolsFromKingStacks::Describe(Fields& fields) {
  InitializeSkdSymbolsFromBonusDelay::Describe(fields);
  fields(NAMED(reels));
}

SymbolNames InitializeSkdSymbolsFromKingStacks::ReelStrips() const {
  SymbolNames strips;
  for (const auto& reel : reels) {
    // Empty entries are left out, so the strips behind them move up by one.
    if (reel) strips.push_back(reel->ReelStrip());
  }
  return strips;
}

}  // namespace Games::Shared
