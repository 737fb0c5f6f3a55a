/*
 * Divides the display of a win by cell: one class restarts the animations of wilds on the winning
 * cells, the other draws boxes for cells whose symbol is not wild. Both call complete at the end
 * of Display, without waiting for a clip to run out.
 */
#include "CRVWins.h"

namespace Games::CorVandi {

static const Registered<CRVWildSymbolWinAnimation> registeredCRVWildSymbolWinAnimation;
static const Registered<CRVWinBoxContainer_Gen2> registeredCRVWinBoxContainer_Gen2;

// Stops first, so that the clip starts over when one win follows closely on another.
static void PlayAnew(const SceneObject& object, std::string_view clip) {
  auto* const clips = object.Get<ClipPlayer>();
  if (!clips) return;
  clips->Stop();
  clips->Play(clip);
}

void CRVWildSymbolWinAnimation::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // Wins named "BN" or "FE", or a missing script, lead to an empty list instead of an early
  // return, so that complete is still called.
  const bool isForWilds = movingWildScript && win->WinName != "BN" && win->WinName != "FE";
  for (const SymbolLocation& cell : isForWilds ? win->SymbolLocations : std::vector<SymbolLocation>()) {
    for (const auto& wild : movingWildScript->WildLocationList()) {
      if (wild.IsAt(cell)) PlayAnew(*wild.wildObject, "Wild_Animation");
    }
    if (!movingWildScript->IsExpanding(cell.reel) || cell.reel >= static_cast<int>(expandingWildReels.size())) continue;
    const auto& rows = expandingWildReels[cell.reel]->Children();
    const auto row = static_cast<size_t>(cell.row);
    if (row < rows.size() && !rows[row]->Children().empty()) {
      PlayAnew(*rows[row]->Children().front(), "Wild_altColor_Animation");
    }
  }
  complete(*this, win);
}

void CRVWinBoxContainer_Gen2::Describe(Fields& fields) {
  WinBoxContainer_Gen2::Describe(fields);
  fields(NAMED(symbolWindowForwarder));
}

void CRVWinBoxContainer_Gen2::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const SymbolNames window = symbolWindowForwarder ? symbolWindowForwarder->SymbolWindow() : SymbolNames();
  const auto isWild = [&](const SymbolLocation& cell) {
    // The casts turn a negative index into a huge one, so a single comparison guards both ends. A
    // cell outside the window, or any cell when there is no forwarder, counts as not wild and gets
    // a box.
    const auto reel = static_cast<size_t>(cell.reel), row = static_cast<size_t>(cell.row);
    return reel < window.size() && row < window[reel].size() && window[reel][row].starts_with("WW");
  };
  for (const SymbolLocation& cell : win->SymbolLocations) {
    if (!isWild(cell)) DisplayWinBox(cell, win->WinType, win->WinIndex);
  }
  complete(*this, win);
}

}  // namespace Games::CorVandi
