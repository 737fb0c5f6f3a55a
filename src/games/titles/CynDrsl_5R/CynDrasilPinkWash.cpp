/*
 * Turns the symbols named white into pink ones reel by reel, with a pause after each reel. When
 * the step comes to rest, the reels that are left are done at once. Both share washed, which
 * counts the reels done; at -1 there is nothing to finish.
 */
#include "CynDrasilPinkWash.h"

#include "base/commands/play/Machines.h"
#include "games/bonuses/wilds/ArrivingWilds.h"

namespace Games::CynDrsl_5R {

static const Registered<CynDrasilPinkWash> registeredCynDrasilPinkWash;

// Whoever comes back finds the washing as it was.
void CynDrasilPinkWash::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo || !redSock.Passes()) return;
  // From 0 on, Rest dyes every reel, without splashes or pauses.
  washed = 0;
  Rest();
}

Routine CynDrasilPinkWash::DelayForTime() {
  for (washed = 0; washed < reelContainer->ReelCount();) {
    // Counted before the pause, so that a Rest during it goes on with the next reel.
    if (Dye(washed++) && splash) splash->PerformDelayAction({});
    co_await Seconds(timeBetween);
  }
}

// Whoever can't wait finds everything pink at once.
void CynDrasilPinkWash::Rest() {
  TimedStep::Rest();
  for (; washed >= 0 && washed < reelContainer->ReelCount(); ++washed) Dye(washed);
  washed = -1;
}

bool CynDrasilPinkWash::Dye(int reel) {
  const Shared::SymbolNames window = reelContainer->SymbolWindow();
  bool hasDyed = false;
  for (size_t row = 0; row < window.at(static_cast<size_t>(reel)).size(); ++row) {
    if (window[static_cast<size_t>(reel)][row] != white) continue;
    Shared::BringWild(reelContainer->Reel(reel), static_cast<int>(row), pink);
    hasDyed = true;
  }
  return hasDyed;
}

}  // namespace Games::CynDrsl_5R
