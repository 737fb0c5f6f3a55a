/*
 * Shows which wilds are also bonus symbols or scatters, and after a crash the multiplier of the
 * single one. The reveal step works in two parts: ReelStopped dresses the wilds as each reel
 * lands, and Perform later either finishes at once or runs the multiplier through a routine. The
 * snap step puts the result in place without waiting. Both take symbol names from the forwarder
 * and the rest from the container, whose parameters must be set before the reels stop, or
 * ReelStopped passes them over.
 */
#include "CrashingWildReveal.h"

namespace Games::Shared {

using namespace CrashingWildClips;

static const Registered<QRLCrashingWildRevealDelay> registeredQRLCrashingWildRevealDelay;
static const Registered<QRLCrashingWildSnapDisplay> registeredQRLCrashingWildSnapDisplay;
static const Registered<QRLWildLocationCondition> registeredQRLWildLocationCondition;

// Without a forwarder the list is empty, and loops over its rows do nothing.
static std::vector<std::string> SymbolsOn(int reel, const Ref<SymbolWindowForwarder>& forwarder) {
  return forwarder ? At(forwarder->SymbolWindow(), reel) : std::vector<std::string>();
}

// A stacked wild that is something else, too, says so.
static void ShowForm(const QRLCollidingWildObjectContainer& container, int reelIndex, int row, const std::string& name,
                     bool snap) {
  const auto& assets = container.wildStackAssets;
  const auto reel = At(assets.reelsOrdered, reelIndex);
  if (!reel) return;
  // Only the bonus clip depends on snap; a scatter is posed at rest either way. A name that is
  // neither leaves the overlays as they are.
  if (name == container.symbolNames.stackedWildBonusSymbolName) {
    Switch(At(reel->bonusOverlaysOrdered, row));
    if (!snap) Play(At(reel->bonusOverlayAnimationsOrdered, row), assets.bonusSmartOverlayAnimationClip);
  } else if (name == container.symbolNames.stackedWildScatterSymbolName) {
    Switch(At(reel->scatterOverlaysOrdered, row));
    Pose(At(reel->scatterOverlayAnimationsOrdered, row), assets.ScatterAtRest(), 0);
  }
}

void QRLCrashingWildRevealDelay::OnCreated() {
  // Joined at creation and not in Perform, so that reels which stop before the step performs are
  // heard.
  reelContainer->ReelStopped.Add(this, &QRLCrashingWildRevealDelay::ReelStopped);
}

std::string QRLCrashingWildRevealDelay::SymbolAt(const SymbolLocation& location) const {
  return At(SymbolsOn(location.reel, symbolWindowForwarder), location.row);
}

void QRLCrashingWildRevealDelay::ShowStackedWild(int reelIndex, int row, const std::string& symbolName,
                                                 bool snap) const {
  ShowForm(*container, reelIndex, row, symbolName, snap);
}

void QRLCrashingWildRevealDelay::ReelStopped(int reelIndex) {
  if (!Parameters().Triggered) return;
  const auto symbols = SymbolsOn(reelIndex, symbolWindowForwarder);
  for (int row = 0; row < static_cast<int>(symbols.size()); ++row) {
    ShowStackedWild(reelIndex, row, symbols[row], false);
    // The single wild is found by its symbol name, on whatever row it stands. After a crash it is
    // left alone here, because WaitForFadeOutToFinish shows its form together with the multiplier.
    if (!Parameters().Crashed()) RevealSingleWild(symbols[row]);
  }
}

float QRLCrashingWildRevealDelay::RevealSingleWild(const std::string& symbolName) {
  const auto& assets = container->singleWildAssets;
  const bool isScatter = symbolName == container->symbolNames.singleWildScatterSymbolName;
  // A name that is neither takes no time and leaves the wild untouched. ReelStopped can therefore
  // pass every symbol of the reel.
  if (!isScatter && symbolName != container->symbolNames.singleWildBonusSymbolName) return 0;
  container->ShowWild();
  if (isScatter) ResetScatterHybridAnimation();
  return Play(container->parentAnimationComponent,
              isScatter ? assets.scatterOnlyScaleInAnimationClip : assets.bonusOnlyScaleInAnimation);
}

void QRLCrashingWildRevealDelay::ResetScatterHybridAnimation() const {
  const auto& assets = container->singleWildAssets;
  for (const auto& hybrid : assets.hybridScatterObjects) Play(hybrid, assets.scatterResetAnimationClip);
}

void QRLCrashingWildRevealDelay::Perform() {
  // Tells Rest that no multiplier has been shown. Without it the index of an earlier spin would
  // remain, and Rest would bring up the text after a spin with no crash.
  multiplierArrayIndex = -1;
  Parameters().Crashed() ? ShowMultiplier() : Finish();
}

void QRLCrashingWildRevealDelay::ShowMultiplier() {
  const auto& assets = container->singleWildAssets;
  // A multiplier of 2 gives 0, and 5 gives 3. Rest takes any index from 0 up as a multiplier that
  // has to be seen at the end.
  multiplierArrayIndex = Parameters().Multiplier - 2;
  container->ShowMultiplierText();
  const float fadeOut = Play(assets.energyBallAnimation, assets.energyBallFadeOutAnimation);
  Play(container->audioAssets.multiplierReveal);
  StartRoutine(WaitForFadeOutToFinish(fadeOut));
}

Routine QRLCrashingWildRevealDelay::WaitForFadeOutToFinish(float fadeOut) {
  // The text waits for this, so that it does not come up while the energy ball is still fading.
  co_await Seconds(fadeOut);
  const auto& assets = container->singleWildAssets;
  Switch(container->winCycleAssets.multiplierTextParentObject);
  const std::string symbol = SymbolAt(Parameters().PostCrashSingleWildLocation);
  float seconds = 0;
  // One of three clips runs. A scatter or bonus scales in with its multiplier, while a plain wild
  // only has its text flash. The step then lasts as long as the clip that was chosen.
  if (symbol == container->symbolNames.singleWildScatterSymbolName) {
    seconds = Play(container->parentAnimationComponent, assets.scatterWithMultiplierScaleInAnimationClip);
    ResetScatterHybridAnimation();
  } else if (symbol == container->symbolNames.singleWildBonusSymbolName) {
    seconds = Play(container->parentAnimationComponent, assets.bonusWithMultiplierScaleInAnimation);
  } else {
    seconds = Play(container->MultiplierText(), container->winCycleAssets.multiplierFlashIntroAnimationClip);
  }
  Play(container->audioAssets.multiplierSmart);
  co_await Seconds(seconds);
  Finish();
}

void QRLCrashingWildRevealDelay::Rest() {
  // Comes first: a routine that still waits would otherwise go on after the rest, play its clips
  // and call Finish.
  StopRoutines();
  if (const auto& ball = container->singleWildAssets.energyBallAnimation) {
    ball->Stop();
    // The fade may have been cut short, so the ball is switched off here in any case.
    ball->Owner().SetActive(false);
  }
  Stop(container->audioAssets.multiplierReveal);
  if (multiplierArrayIndex < 0) return;
  Switch(container->winCycleAssets.multiplierTextParentObject);
  // Posed rather than played, so the multiplier is there even if the routine never got as far as
  // its clip.
  Pose(container->MultiplierText(), container->winCycleAssets.multiplierFlashIntroAnimationClip);
}

// At once

void QRLCrashingWildSnapDisplay::Perform() {
  if (container->crashingWildParameters.Triggered) {
    SnapSingleWild();
    SnapStack();
    // Follows the poses, so that this call has the last word on where the wild stands.
    container->PutWildOn(container->crashingWildParameters.FinalLocation());
  }
  // Also without wilds, or the step would never end.
  Finish();
}

void QRLCrashingWildSnapDisplay::SnapSingleWild() const {
  const auto& parameters = container->crashingWildParameters;
  const auto& assets = container->singleWildAssets;
  const auto& wild = container->parentAnimationComponent;
  const bool crashed = parameters.Crashed();
  const SymbolLocation place = parameters.FinalLocation();
  container->ShowWild();
  // The intro belongs to the reel where the wild came down, not to the one where it ended. If it
  // landed on reel 1 and crashed into reel 3, the clip is that of reel 1, but the symbol below is
  // read from reel 3.
  Pose(wild, container->IntroClipOn(parameters.SingleWildLocation.reel));
  if (crashed) {
    Switch(container->winCycleAssets.multiplierTextParentObject);
    container->ShowMultiplierText();
  }
  if (fGCrashingWildReelSpinDelay) fGCrashingWildReelSpinDelay->SetWildPosition(place.reel, place.row);
  const std::string symbol = At(SymbolsOn(place.reel, symbolWindowForwarder), place.row);
  // These poses go over that of the intro and so must come after it. A plain wild that has not
  // crashed needs none of them.
  if (symbol == container->symbolNames.singleWildScatterSymbolName) {
    Pose(wild, crashed ? assets.scatterWithMultiplierScaleInAnimationClip : assets.scatterOnlyScaleInAnimationClip);
    for (const auto& hybrid : assets.hybridScatterObjects) Play(hybrid, assets.scatterResetAnimationClip);
  } else if (symbol == container->symbolNames.singleWildBonusSymbolName) {
    Pose(wild, crashed ? assets.bonusWithMultiplierScaleInAnimation : assets.bonusOnlyScaleInAnimation);
  } else if (crashed) {
    Pose(container->MultiplierText(), container->winCycleAssets.multiplierFlashIntroAnimationClip);
  }
}

void QRLCrashingWildSnapDisplay::SnapStack() const {
  const int reelIndex = container->crashingWildParameters.FullReelIndex;
  const auto reel = container->FullReel();
  if (!reel) return;
  // Done before the overlays are shown, so that they are put on a stack that has already ended.
  reel->ReelSlammed();
  const auto symbols = SymbolsOn(reelIndex, symbolWindowForwarder);
  for (int row = 0; row < static_cast<int>(symbols.size()); ++row) {
    ShowForm(*container, reelIndex, row, symbols[row], true);
  }
}

bool QRLWildLocationCondition::Passes() const {
  const auto& parameters = container->crashingWildParameters;
  // The stack is matched by its reel alone; usePostCrashIfAvailable counts only for the single
  // wild.
  if (wildType == WildType::STACKED_WILD) return reelToMatch == parameters.FullReelIndex;
  const SymbolLocation place = usePostCrashIfAvailable ? parameters.LastNamedLocation() : parameters.SingleWildLocation;
  return reelToMatch == place.reel;
}

}  // namespace Games::Shared
