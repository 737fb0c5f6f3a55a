/*
 * Finds out which of the wilds take part in the wins of a reply and animates them until the
 * clean-up. The wins have to arrive before AllDataForwarded, which turns them into four flags and
 * the name of the symbol at the single wild's place. Perform reads these to choose clips, and
 * Cleanup reads them again to pose the same objects at rest, so they must stay unchanged in
 * between. A separate step then hides what is left and detaches the spin step from its reels.
 */
#include "CrashingWildWinCycle.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

using namespace CrashingWildClips;

static const Registered<QRLCrashingWildWinCycleDelay> registeredQRLCrashingWildWinCycleDelay;
static const Registered<QRLCrashingWildCleanup> registeredQRLCrashingWildCleanup;

void QRLCrashingWildWinCycleDelay::Describe(Fields& fields) {
  fields(NAMED(container, winsForwarder, symbolWindowForwarder, scatterWinName, bonusWinName, isBonusCompleteCycle,
               reelContainer, excludeOverlayFromWild));
}

void QRLCrashingWildWinCycleDelay::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &QRLCrashingWildWinCycleDelay::WinsReceived);
}

void QRLCrashingWildWinCycleDelay::AllDataForwarded(const std::string& command) {
  // Replies to other commands leave the flags as they are, so a cycle that is already playing can
  // still be cleaned up by them.
  if (!Integration::IsSpin(command) && command != ServerCommands::GetMachineInfo) return;
  // Cleared before the check for a trigger, so that a reply without wilds doesn't inherit the wins
  // of the last one.
  fullStackPartOfWin = fullStackPartOfBonus = singleWildPartOfWin = singleWildPartOfBonus = false;
  roamingWildSymbolName.clear();
  if (!Parameters().Triggered) return;
  for (const auto& win : winDataList) {
    const bool isBonus = win->WinName == bonusWinName, isOverlay = win->WinType == WinType::OverlayWin;
    for (const SymbolLocation& place : win->SymbolLocations) {
      if (place.reel == Parameters().FullReelIndex) {
        if (isBonus) fullStackPartOfBonus = true;
        // Overlay wins don't move the stack. For the single wild they do count, unless
        // excludeOverlayFromWild is set: an overlay win on both leaves fullStackPartOfWin false
        // and by default makes singleWildPartOfWin true.
        if (!isBonus && !isOverlay) fullStackPartOfWin = true;
      }
      if (place != Parameters().FinalLocation()) continue;
      if (isBonus) singleWildPartOfBonus = true;
      if (!isBonus && !(isOverlay && excludeOverlayFromWild)) singleWildPartOfWin = true;
      // Taken from the first win that touches the place, of whatever kind. Without the forwarder
      // the name stays empty, and Perform then leaves the single wild out.
      if (roamingWildSymbolName.empty() && symbolWindowForwarder) {
        roamingWildSymbolName = At(At(symbolWindowForwarder->SymbolWindow(), place.reel), place.row);
      }
    }
  }
}

void QRLCrashingWildWinCycleDelay::Perform() {
  if (Parameters().Triggered) {
    if (!roamingWildSymbolName.empty()) PlaySingleWild();
    const auto reel = container->FullReel();
    if (fullStackPartOfWin && reel) reel->PlayWinCycle();
    const auto& assets = container->wildStackAssets;
    for (const auto& overlay : ShowBonusOverlays()) {
      Play(overlay,
           isBonusCompleteCycle ? assets.bonusCompleteOverlayAnimationClip : assets.bonusLoopOverlayAnimationClip);
    }
    PlayScatterWin();
  }
  // Finishes at once, with or without wilds: the loops started above go on by themselves until
  // Cleanup.
  Finish();
}

Ref<Clip> QRLCrashingWildWinCycleDelay::BonusCompleteClip() const {
  const auto& assets = container->singleWildAssets;
  // PlaySingleWild plays one clip on the wild, so after the bonus the ordinary win has to be part
  // of that clip. Hence four of them, by crash and by win.
  if (Parameters().Crashed()) {
    return singleWildPartOfWin ? assets.bonusCompleteMultiplierWithWinAnimationClip
                               : assets.bonusCompleteMultiplierAnimationClip;
  }
  return singleWildPartOfWin ? assets.bonusCompleteAnimationClipWithWin : assets.bonusCompleteAnimationClip;
}

void QRLCrashingWildWinCycleDelay::PlaySingleWild() const {
  const auto& assets = container->singleWildAssets;
  const auto& wild = container->parentAnimationComponent;
  const bool crashed = Parameters().Crashed(), isAfterBonus = isBonusCompleteCycle && singleWildPartOfBonus;
  if (wild) wild->Stop();
  if (roamingWildSymbolName == container->symbolNames.singleWildScatterSymbolName) {
    // Sets the look for the symbol beneath before any loop starts. If no clip is chosen below,
    // this pose is what remains.
    Pose(wild, crashed ? assets.scatterWithMultiplierScaleInAnimationClip : assets.scatterOnlyScaleInAnimationClip);
  } else if (roamingWildSymbolName == container->symbolNames.singleWildBonusSymbolName) {
    Pose(wild, crashed ? assets.bonusWithMultiplierScaleInAnimation : assets.bonusOnlyScaleInAnimation);
    const bool opensBonus = !isBonusCompleteCycle && singleWildPartOfBonus;
    if (opensBonus) PlayAll(assets.bonusInitiatedObjects, assets.bonusOverlayAnimationClip);
  }
  // The return from the bonus goes before the win loop. A wild that is in the bonus win alone,
  // outside a complete cycle, gets no clip here.
  const auto clip = isAfterBonus          ? BonusCompleteClip()
                    : singleWildPartOfWin ? container->winCycleAssets.wildParentWinLoopAnimationClip
                                          : nullptr;
  if (!clip) return;
  Play(wild, clip);
  if (!crashed || !singleWildPartOfWin) return;
  // The multiplier's text moves in place of the regular one, which QRLCrashingWildCleanup switches
  // on again.
  Switch(assets.wildTextRegularObject, false);
  Play(container->MultiplierText(), container->winCycleAssets.wildTextLoopAnimationClip);
}

std::vector<Ref<ClipPlayer>> QRLCrashingWildWinCycleDelay::ShowBonusOverlays() const {
  const auto reel = container->FullReel();
  if (!fullStackPartOfBonus || !reel) return {};
  // Overlays and their players are matched by row, so lists of different lengths can't be paired
  // and nothing is shown.
  if (reel->bonusOverlaysOrdered.size() != reel->bonusOverlayAnimationsOrdered.size()) return {};
  std::vector<Ref<ClipPlayer>> shown;
  const auto symbols = symbolWindowForwarder ? At(symbolWindowForwarder->SymbolWindow(), Parameters().FullReelIndex)
                                             : std::vector<std::string>();
  for (size_t row = 0; row < reel->bonusOverlaysOrdered.size(); ++row) {
    // If rows 0 to 2 hold another symbol, a bonus and a bonus, overlays 1 and 2 are switched on
    // and their two players returned.
    const bool isBonus = At(symbols, static_cast<int>(row)) == container->symbolNames.stackedWildBonusSymbolName;
    if (!isBonus) continue;
    Switch(reel->bonusOverlaysOrdered[row]);
    shown.push_back(reel->bonusOverlayAnimationsOrdered[row]);
  }
  return shown;
}

void QRLCrashingWildWinCycleDelay::PlayScatterWin() const {
  const auto win = std::ranges::find_if(winDataList, [&](const auto& each) { return each->WinName == scatterWinName; });
  if (win == winDataList.end()) return;
  const auto reel = container->FullReel();
  for (const SymbolLocation& place : (*win)->SymbolLocations) {
    if (reel && place.reel == Parameters().FullReelIndex) {
      Switch(At(reel->scatterOverlaysOrdered, place.row));
      Play(At(reel->scatterOverlayAnimationsOrdered, place.row),
           container->wildStackAssets.scatterOverlayAnimationClip);
    }
    const auto& assets = container->singleWildAssets;
    // Checked apart from the full reel above, so a place that meets both conditions plays both.
    if (place == Parameters().FinalLocation()) PlayAll(assets.hybridScatterObjects, assets.scatterWinAnimationClip);
  }
}

void QRLCrashingWildWinCycleDelay::Cleanup() {
  const auto& assets = container->singleWildAssets;
  const auto& wild = container->parentAnimationComponent;
  // After the bonus the wild rests in its bonus pose; otherwise it goes back to the start of the
  // win loop.
  if (isBonusCompleteCycle && singleWildPartOfBonus) {
    for (const auto& object : assets.objectsToDeactivateOnReset) Switch(object, false);
    Pose(wild, Parameters().Crashed() ? assets.bonusWithMultiplierScaleInAnimation : assets.bonusOnlyScaleInAnimation);
  } else {
    Pose(wild, container->winCycleAssets.wildParentWinLoopAnimationClip, 0);
  }
  for (const auto& each : assets.hybridScatterObjects) Pose(each, assets.scatterWinAnimationClip, 0);
  for (const auto& each : assets.bonusInitiatedObjects) Pose(each, assets.bonusOverlayAnimationClip, 0);
  for (const auto& each : container->winCycleAssets.multiplierTextsOrdered) {
    Pose(each, container->winCycleAssets.wildTextLoopAnimationClip, 0);
  }
  const auto reel = container->FullReel();
  if (!reel) return;
  reel->SlamWinCycle();
  for (const auto& each : reel->scatterOverlayAnimationsOrdered) {
    Pose(each, container->wildStackAssets.ScatterAtRest(), 0);
  }
  // An ordinary cycle leaves its bonus overlays as they are.
  if (!isBonusCompleteCycle) return;
  // Called again to find the same rows as in Perform. It also switches them on, so they stay
  // visible at rest.
  for (const auto& overlay : ShowBonusOverlays()) {
    Pose(overlay, container->wildStackAssets.bonusLoopOverlayAnimationClip, 0);
  }
}

void QRLCrashingWildCleanup::Perform() {
  const auto& assets = container->singleWildAssets;
  Switch(container->winCycleAssets.multiplierTextParentObject, false);
  Switch(assets.wildTextRegularObject);
  if (container->parentAnimationComponent) container->parentAnimationComponent->Stop();
  // Also takes the end-of-run handler off the reels, so that a run cut short here can't report to
  // the spin step.
  if (reelSpinDelay) reelSpinDelay->UnregisterAndDeactivateBuffaloReels();
  for (const auto& object : assets.objectsToDeactivateOnReset) Switch(object, false);
  if (deactivateWild) container->ShowWild(false);
  Finish();
}

}  // namespace Games::Shared
