/*
 * Chooses the sounds for bonus symbols that land and for wins. The first controller notes which
 * cells still spin; when one bounces with a bonus symbol, it looks for the payline through it with
 * the most of them so far, and plays the sound and animation for that count. As a step it ends
 * when these animations are over. The second picks the sound of a win by the names of its symbols,
 * after deciding whether the wild may count.
 */
#include "VantorSounds.h"

#include "games/core/data/wins/SymbolsOfWin.h"

namespace Games::VantorLund {

static const Registered<VantorBonusSmartController> registeredVantorBonusSmartController;
static const Registered<VantorSymbolSoundController> registeredVantorSymbolSoundController;

void VantorBonusSmartController::Describe(Fields& fields) {
  fields(NAMED(symbolWindowRows, symbolWindowColumns, smartSymbolID, minimumHitCount, reelContainer, paylineForwarder,
               smartAnimationPlayer, listOfSmartSounds));
}

void VantorBonusSmartController::OnEnabled() {
  for (const SmartSounds& each : listOfSmartSounds) heldClips.Hold(each.clip);
}

void VantorBonusSmartController::OnStarted() {
  reelsSpinningWindow.assign(symbolWindowColumns, std::vector<bool>(symbolWindowRows));
  reelContainer->FirstReelStarted.Add(this, &VantorBonusSmartController::OnFirstReelStarted);
  reelContainer->ReelBounced.Add(this, &VantorBonusSmartController::OnReelBounced);
  if (paylineForwarder) paylineForwarder->PaylinesChanged.Add(this, &VantorBonusSmartController::OnPaylinesChanged);
}

void VantorBonusSmartController::OnFirstReelStarted() {
  for (auto& column : reelsSpinningWindow) column.assign(column.size(), true);
}

void VantorBonusSmartController::OnReelBounced(int cell) {
  const int column = ConvertReelIndexToColumn(cell), row = ConvertReelIndexToRow(cell);
  // This comes before the count, which would otherwise take the cell for one that still spins and
  // leave it out.
  reelsSpinningWindow.at(column)[row] = false;
  const int hits = HasPotentialWinningPayline(column, row);
  if (hits == 0) return;
  PlaySmartSound(hits);
  PlaySmartAnimation(cell);
}

bool VantorBonusSmartController::IsBonus(int cell) const {
  const auto reel = reelContainer->Reel(cell);
  const auto symbol = reel ? reel->GetSymbol(0) : nullptr;
  return symbol && symbol->symbolName == smartSymbolID;
}

// Gives the highest number of landed bonus symbols on a line through this cell, or 0 if no such
// line can still win. Lines are followed from the left until a standing cell without a bonus ends
// them.
int VantorBonusSmartController::HasPotentialWinningPayline(int column, int row) const {
  if (!IsBonus(ConvertRowColumnToReelIndex(column, row))) return 0;
  int best = 0;
  for (const auto& line : listOfPaylines) {
    if (line.at(column) != row) continue;
    int landed = 0, spinning = 0;
    for (int each = 0; each < symbolWindowColumns; ++each) {
      if (reelsSpinningWindow[each].at(line.at(each))) {
        ++spinning;
      } else if (IsBonus(ConvertRowColumnToReelIndex(each, line[each]))) {
        ++landed;
      } else {
        // Say at least 3 are needed, and columns 0 and 1 have landed bonuses. If column 2 stands
        // without one, 2 + 0 is too few and the line gives 0. If 2 still spins and 3 stands
        // without one, 2 + 1 is enough and the line gives 2. A gap to the left of the cell spoils
        // the line in any case.
        if (each <= column || landed + spinning < minimumHitCount) landed = 0;
        break;
      }
    }
    best = std::max(best, landed);
  }
  return best;
}

void VantorBonusSmartController::PlaySmartSound(int hitCount) {
  // The count has to match exactly; one that isn't listed stays silent.
  const auto sound = std::ranges::find(listOfSmartSounds, hitCount, &SmartSounds::hitCount);
  if (sound != listOfSmartSounds.end() && sound->clip) GameLayerAudio::Grouping().PlayClip(sound->clip->SoundId());
}

void VantorBonusSmartController::PlaySmartAnimation(int cell) {
  const auto symbol = reelContainer->Reel(cell)->GetSymbol(0);
  if (!symbol || !smartAnimationPlayer) return;
  // Entered before the animation starts, so that SymbolAnimationComplete finds it even if it is
  // called at once.
  playingSymbols.push_back(symbol);
  smartAnimationPlayer->PerformAnimation(*symbol, {this, &VantorBonusSmartController::SymbolAnimationComplete});
}

void VantorBonusSmartController::SymbolAnimationComplete(ISymbolAnimationPlayer&, Symbol& symbol) {
  const auto isIt = [&](const Ref<Symbol>& each) { return each.Get() == &symbol; };
  // Animations may end before anybody waits for this step; Perform then finds the list empty and
  // finishes by itself.
  if (std::erase_if(playingSymbols, isIt) > 0 && playingSymbols.empty() && IsAwaited()) Finish();
}

void VantorBonusSmartController::Perform() {
  if (playingSymbols.empty()) Finish();
}

void VantorBonusSmartController::Rest() {
  StopRoutines();
  // The list is emptied before the animations are stopped, so a completion reported meanwhile
  // finds nothing to erase and doesn't finish the step.
  for (const auto& symbol : std::exchange(playingSymbols, {})) {
    if (symbol) smartAnimationPlayer->StopAnimation(*symbol);
  }
}

// Wins

void VantorSymbolSoundController::Describe(Fields& fields) {
  SymbolSoundController::Describe(fields);
  fields(NAMED(betForwarder, threshold, bonusBetPremium, bonusBetActiveCondition));
}

void VantorSymbolSoundController::OnCreated() {
  SymbolSoundController::OnCreated();
  if (betForwarder) betForwarder->ForwardBetInfo.Add(this, &VantorSymbolSoundController::OnBetInfoReceived);
}

bool VantorSymbolSoundController::WildWinThresholdPasses(const IWinData& win) const {
  std::int64_t wager = betAmount;
  if (bonusBetActiveCondition && bonusBetActiveCondition->Passes()) {
    // With a bet of 100 and a premium of 1.5 the wager is 150, so at a threshold of 2 a win passes
    // from 300 on.
    wager = static_cast<std::int64_t>(bonusBetPremium * static_cast<float>(betAmount));
  }
  return win.AwardValue >= wager * threshold;
}

Ref<AudioHolder> VantorSymbolSoundController::GetWinAudio(const IWinData& win,
                                                          const SymbolNames& symbolWindowToSearch) const {
  std::vector<std::string> names = SymbolsOf(win, symbolWindowToSearch);
  std::ranges::replace(names, "WE", "WW");
  const bool hasSoloist = std::ranges::any_of(names, [](const auto& name) { return name.find('M') != name.npos; });
  // The wild loses its say when another winning name contains an "M", or when the win is too
  // small; the names that remain then choose the sound.
  if (hasSoloist || !WildWinThresholdPasses(win)) std::erase(names, "WW");
  const SymbolSound* best = nullptr;
  for (const SymbolSound& each : winSounds) {
    if (!each.Validate(names, static_cast<int>(win.SymbolLocations.size()))) continue;
    // The most demanding sound that fits is taken, and among equals the one listed first: of
    // minimum counts 3, 5 and 5, the first 5.
    if (!best || each.minSymbolCount > best->minSymbolCount) best = &each;
  }
  return best ? best->audio : nullptr;
}

}  // namespace Games::VantorLund
