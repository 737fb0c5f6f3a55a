/*
 * Follows the reels as they land and passes this on, first to the patterns and then to the
 * presentations. The window reaches the patterns as soon as it changes, while landings are noted
 * in stoppedReels, which the patterns are handed as it is. After a slam of all reels the patterns
 * hear of the remaining landings in one go, and the presentations are still asked reel by reel.
 */
#include "AnticipationController.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

static const Registered<AnticipationController> registeredAnticipationController;

void AnticipationController::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, reelContainer, setReelStoppedOnBounce));
  fields("_allAnticipationPatterns", allAnticipationPatterns);
  fields("_bouncePresentationObjects", bouncePresentationObjects);
  fields("_stoppedPresentationObjects", stoppedPresentationObjects);
  fields("_manualPresentationObjects", manualPresentationObjects);
}

void AnticipationController::FindPatterns() {
  if (!allAnticipationPatterns.empty()) return;
  const auto below = Owner().AllBelow<IAnticipationPattern>(true);
  allAnticipationPatterns.assign(below.begin(), below.end());
}

void AnticipationController::OnCreated() {
  FindPatterns();
  // One entry for each reel, none landed yet. It has to exist before the handlers are added, since
  // they write to it by reel index.
  stoppedReels = MakeCounted<std::vector<bool>>(reelContainer->ReelCount());
  reelContainer->Slammed.Add(this, &AnticipationController::ReelContainer_Slammed);
  if (symbolWindowForwarder) {
    symbolWindowForwarder->SymbolWindowChanged.Add(this,
                                                   &AnticipationController::SymbolWindowForwarder_SymbolWindowChanged);
  }
  reelContainer->FirstReelStarted.Add(this, &AnticipationController::ReelContainer_FirstReelStarted);
  reelContainer->ReelBounced.Add(this, &AnticipationController::ReelContainer_ReelBounced);
  reelContainer->ReelStopped.Add(this, &AnticipationController::ReelContainer_ReelStopped);
}

void AnticipationController::SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames& newSymbolWindow, bool) {
  latestSymbolWindow = newSymbolWindow;
  TellEach(allAnticipationPatterns, "UpdateSymbolWindow",
           [&](IAnticipationPattern& pattern) { pattern.UpdateSymbolWindow(newSymbolWindow); });
}

void AnticipationController::AllDataForwarded(const std::string& command) {
  // After the machine info there has been no spin to report landings, so the patterns are led
  // through the window from the first reel on. Without a window there is nothing to look at.
  if (!latestSymbolWindow.empty() && command == ServerCommands::GetMachineInfo) SendStoppedData(false);
}

void AnticipationController::SendStoppedData(bool useCurrentStopData) {
  // With three reels of which only the last has landed, the current data makes the first report
  // 1,0,1, and otherwise it is 1,0,0. Both end at 1,1,1.
  const std::vector<bool> start = useCurrentStopData ? *stoppedReels : std::vector<bool>(stoppedReels->size());
  TellEach(allAnticipationPatterns, "UpdateStoppedReels", [&](IAnticipationPattern& pattern) {
    // Each pattern gets its own copy, so it begins from the same start as the others, and
    // stoppedReels itself stays as it was.
    const auto landed = MakeCounted<std::vector<bool>>(start);
    for (size_t reel = 0; reel < landed->size(); ++reel) {
      (*landed)[reel] = true;
      pattern.UpdateStoppedReels(landed, static_cast<int>(reel));
    }
  });
}

void AnticipationController::ReelContainer_FirstReelStarted() {
  SetReelsStopped(false);
  allReelsSlammed = false;
}

void AnticipationController::ReelContainer_Slammed(int reelSlammed) {
  // -1 stands for all reels. A single slammed reel comes with its index, and its landing is
  // reported in the usual way.
  allReelsSlammed = reelSlammed == -1;
  if (allReelsSlammed) SendStoppedData(true);
}

void AnticipationController::ReelContainer_ReelBounced(int reelStartingBounce) {
  ReelLanded(reelStartingBounce, setReelStoppedOnBounce, bouncePresentationObjects);
}

void AnticipationController::ReelContainer_ReelStopped(int stoppedReel) {
  // The opposite of the condition for the bounce, so a reel counts as landed at just one of the
  // two moments. The presentations are asked at both.
  ReelLanded(stoppedReel, !setReelStoppedOnBounce, stoppedPresentationObjects);
}

void AnticipationController::ReelLanded(int reel, bool counts,
                                        const std::vector<Ref<IAnticipationPresentation>>& presentations) {
  if (counts) {
    stoppedReels->at(reel) = true;
    // After a slam of all reels SendStoppedData has told the patterns about this reel already.
    if (!allReelsSlammed) {
      TellEach(allAnticipationPatterns, "UpdateStoppedReels",
               [&](IAnticipationPattern& pattern) { pattern.UpdateStoppedReels(stoppedReels, reel); });
    }
  }
  Perform(presentations, reel, allReelsSlammed);
}

void AnticipationController::Perform(const std::vector<Ref<IAnticipationPresentation>>& presentations, int reel,
                                     bool slammed) const {
  // Depends on when a landing counts: if reels count only at rest, the last one is still missing
  // here while it bounces, and lastReel is false until it stops.
  const bool lastReel = std::count(stoppedReels->begin(), stoppedReels->end(), false) == 0;
  TellEach(presentations, "Perform",
           [&](IAnticipationPresentation& presentation) { presentation.Perform(reel, slammed, lastReel); });
}

void AnticipationController::SetReelsStopped(const std::vector<int>& reelsToReset, bool reelStopped) {
  for (const int reel : reelsToReset) stoppedReels->at(reel) = reelStopped;
}

void AnticipationController::ManualPerformAnticipation(int reelToCheck, bool isCascade) {
  // A cascade has no landing that would mark the reel. It is also presented as if slammed.
  if (isCascade) stoppedReels->at(reelToCheck) = true;
  Perform(manualPresentationObjects, reelToCheck, allReelsSlammed || isCascade);
}

}  // namespace Games::Shared
