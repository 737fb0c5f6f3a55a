/*
 * Works around a bonus in the base game: it animates the B1 symbols on the reels, fades the
 * jackpot marks of one reel and puts them back, and sets up the dash on the return from a feature.
 * Both the fade and the rest pose choose their clip by asking the feature forwarder whether the
 * way leads from Base to FreeGames.
 */
#include "VMRBonus.h"

#include "games/bonuses/jackpotmarks/JackpotMark.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::VelMora {

static const Registered<VMRKingStackController> registeredVMRKingStackController{
    "Games.VelMora.BaseGame.Control.VMRKingStackController"};
static const Registered<VMRBonusSymbolAnimationController> registeredVMRBonusSymbolAnimationController{
    "Games.VelMora.BaseGame.Control.VMRBonusSymbolAnimationController"};
static const Registered<VMRGMJOverlayFadeOut> registeredVMRGMJOverlayFadeOut{
    "Games.VelMora.BaseGame.Control.VMRGMJOverlayFadeOut"};
static const Registered<VMRDashDataUpdater> registeredVMRDashDataUpdater{
    "Games.ClonedGameCode.VelMoraClones.BaseGame.Control.VMRDashDataUpdater"};

// Nothing is awaited inside the loops, so the symbols start together. If no B1 plays the clip,
// seconds stays 0 and the step ends without a wait, even with waitForCompletion set.
Routine VMRBonusSymbolAnimationController::DelayForTime() {
  const auto reels = reelController ? reelController->ReelContainer() : nullptr;
  if (!reels || !symbolAnimationClip) co_return;
  float seconds = 0;
  for (const auto& column : reels->DisplayingSymbols()) {
    for (const auto& symbol : column) {
      const auto player = symbol && symbol->symbolName == "B1" ? symbol->Get<ClipPlayer>() : nullptr;
      if (player && player->Play(symbolAnimationClip->name)) seconds = symbolAnimationClip->length;
    }
  }
  if (waitForCompletion && seconds > 0) co_await Seconds(seconds);
}

// The marks

void VMRGMJOverlayFadeOut::Describe(Fields& fields) {
  MarkFade::Describe(fields);
  fields(NAMED(overlayAnimations, featureNameDataForwarder, fadeOutClipName, fadeOutFGClipName));
}

bool VMRGMJOverlayFadeOut::IsFreeGamesInitiation() const {
  return featureNameDataForwarder && featureNameDataForwarder->CurrentLocation() == "Base" &&
         featureNameDataForwarder->NextLocation() == "FreeGames";
}

// Returns the length of the longest clip started here, or 0 if no mark of this reel plays. Clips
// of 0.4 and 0.6 seconds give 0.6.
float VMRGMJOverlayFadeOut::Fade(int reel) {
  float seconds = 0;
  for (const auto& each : overlayAnimations) {
    const auto mark = each && each->Owner().ActiveInScene() ? each->Get<JackpotMark>() : nullptr;
    // Play stands last so that marks of other reels are not started, and the clip is looked up
    // only after Play has accepted its name.
    if (!mark || mark->ReelNumber != reel || !each->Play(ClipName())) continue;
    seconds = std::max(seconds, each->Find(ClipName())->length);
  }
  return seconds;
}

// Each active mark goes back to the first frame of its clip before it may be hidden. A mark hidden
// here is skipped by later calls, so this method does not show it again.
void VMRGMJOverlayFadeOut::Rest() {
  MarkFade::Rest();
  for (const auto& each : overlayAnimations) {
    if (!each || !each->Owner().Active()) continue;
    each->Pose(ClipName(), 0);
    if (IsFreeGamesInitiation()) each->Owner().SetActive(false);
  }
}

// The way back

void VMRDashDataUpdater::ReturnFromFeature() {
  GeneralSetup();
  if (!CanUpdate()) return;
  // The balance is there at once, and counts again with the next win.
  const auto casino = Integration::ICasinoManager::Instance();
  casino->EnableCoinMeterRollup(false);
  SetReturnedWin(0, 0);
  casino->EnableCoinMeterRollup(true);
  if (startWinCycleAndRollupOnPopupComplete || onResumeBaseGameDelay) CheckPerformReturnedWinCycle();
}

}  // namespace Games::VelMora
