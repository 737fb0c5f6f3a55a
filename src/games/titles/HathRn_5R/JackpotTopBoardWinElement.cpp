/*
 * Runs a step for each reel of a win when it is shown and the matching outro when it stops. The
 * flag introDisplayed joins the two: the intros run once until Stop or Cleanup, and the outros run
 * only after an intro.
 */
#include "JackpotTopBoardWinElement.h"

namespace Games::HathRn_5R {

static const Registered<JackpotTopBoardWinElement> registeredJackpotTopBoardWinElement;

void JackpotTopBoardWinElement::Run(const IWinData& win, const std::vector<DelayObject>& singles,
                                    const std::vector<DelayObject>& doubles) {
  std::map<int, int> symbolsOnReel;
  // Symbols on reels 0, 0 and 1 give counts of 2 and 1, so reel 0 runs its double step and reel 1
  // its single one.
  for (const SymbolLocation& location : win.SymbolLocations) ++symbolsOnReel[location.reel];
  for (const auto& [reel, symbols] : symbolsOnReel) {
    const auto& steps = symbols == 1 ? singles : doubles;
    if (reel >= 0 && reel < static_cast<int>(steps.size())) steps[reel]->PerformDelayAction({});
  }
}

void JackpotTopBoardWinElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  // A repeated Display runs no steps but still reports completion, which the caller gets in either
  // case.
  if (!std::exchange(introDisplayed, true)) Run(*win, singleIntros, doubleIntros);
  complete(*this, win);
}

void JackpotTopBoardWinElement::Stop(const Counted<IWinData>& win) {
  if (std::exchange(introDisplayed, false)) Run(*win, singleOutros, doubleOutros);
}

void JackpotTopBoardWinElement::Cleanup() {
  // Forgotten without outros, so a Stop that comes later does nothing.
  introDisplayed = false;
  for (const auto* steps : {&singleIntros, &doubleIntros, &singleOutros, &doubleOutros}) {
    for (const DelayObject& step : *steps) step->InterruptReset(false);
  }
}

}  // namespace Games::HathRn_5R
