/*
 * Plays the multiplier's animation for a stacked symbol that has won, and takes jackpot marks on
 * or off the reels. The multiplier step keeps the last symbol window and the last wins it was
 * sent, and looks up player and clip only when DelayForTime runs, so both events must have come
 * before that. Rest then undoes what DelayForTime showed, using the pair it remembered.
 */
#include "PemberQuinFreeGames.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::PemberQuin {

static const Registered<DelayedPemberQuinMultiplierAnimation> registeredDelayedPemberQuinMultiplierAnimation;
static const Registered<DelayedPemberQuinGMJSymbolFade> registeredDelayedPemberQuinGMJSymbolFade;
static const Registered<WebGL2dRectMaskEnabler> registeredWebGL2dRectMaskEnabler;

// The multiplier

void DelayedPemberQuinMultiplierAnimation::Describe(Fields& fields) {
  fields(NAMED(symbolWindowForwarder, winsForwarder, kingStackController, multiplierObjects, multiplierAnimations));
}

void DelayedPemberQuinMultiplierAnimation::OnStarted() {
  using Self = DelayedPemberQuinMultiplierAnimation;
  if (symbolWindowForwarder) symbolWindowForwarder->SymbolWindowChanged.Add(this, &Self::WindowChanged);
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &Self::WinsReceived);
}

std::pair<Ref<ClipPlayer>, Ref<Clip>> DelayedPemberQuinMultiplierAnimation::FindMultiplierToPlay() const {
  const KingStackInfo stack = kingStackController ? kingStackController->GetKingStackInfo() : KingStackInfo();
  // The width chooses the clip and the symbol chooses the player: a stack of 2 reels takes the
  // entry with reelCount 2, and without such an entry nothing is played.
  const auto clip = std::ranges::find(multiplierAnimations, stack.Width(), &MultiplierAnimation::reelCount);
  if (!stack.Exists() || clip == multiplierAnimations.end()) return {};
  for (const auto& win : savedWins) {
    // Only wins named after the stacked symbol matter. The first of their cells that shows a
    // symbol from multiplierObjects decides, and later cells are not looked at.
    if (win->WinName != stack.stackedSymbol) continue;
    for (const auto [reel, row] : win->SymbolLocations) {
      const bool isSeen =
          reel >= 0 && reel < std::ssize(savedSymbolWindow) && row >= 0 && row < std::ssize(savedSymbolWindow[reel]);
      if (!isSeen) continue;
      const auto object =
          std::ranges::find(multiplierObjects, savedSymbolWindow[reel][row], &MultiplierObject::symbolName);
      if (object != multiplierObjects.end()) return {object->animationComponent, clip->animation};
    }
  }
  return {};
}

Routine DelayedPemberQuinMultiplierAnimation::DelayForTime() {
  std::tie(activeAnimation, activeAnimationClip) = FindMultiplierToPlay();
  // When nothing fits, the step ends here without waiting.
  if (!AnimationExtensions::EnsureClip(activeAnimation, activeAnimationClip)) co_return;
  activeAnimation->Owner().SetActive(true);
  co_await Seconds(AnimationExtensions::PlayFromStart(activeAnimation, activeAnimationClip));
}

void DelayedPemberQuinMultiplierAnimation::Rest() {
  TimedStep::Rest();
  // Both are taken out before use, so a second Rest finds nothing and leaves the player alone.
  const auto clip = std::exchange(activeAnimationClip, nullptr);
  const auto player = std::exchange(activeAnimation, nullptr);
  if (!player || !clip) return;
  player->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(player, clip);
  player->Owner().SetActive(false);
}

// The marks

DelayedPemberQuinGMJSymbolFade::DelayedPemberQuinGMJSymbolFade() {
  // Describe neither lists these two nor calls the base's Describe, so the values set here hold
  // unless other code changes them.
  startingReel = 1;
  endingReel = 3;
}

void DelayedPemberQuinGMJSymbolFade::Describe(Fields& fields) {
  fields("useBonusReels", useIndicatedReels);
  // This name is tied to fades, not to the inherited playType, which Perform works out from it.
  fields("playType", fades);
  fields("dataForwarder", gmjDataForwarder);
  fields("defaultSymbol", triggerOverlay);
  fields("gmjSymbols", gmjOverlays);
  fields(NAMED(kingStackController, fadeAnimation));
}

void DelayedPemberQuinGMJSymbolFade::Perform() {
  // Translated on each run before the base acts: FirstFrame snaps the marks on, LastFrame snaps
  // them off, and Normal fades them out.
  playType = fades == PlayType::FirstFrame  ? GMJPlayType::SnapOn
             : fades == PlayType::LastFrame ? GMJPlayType::SnapOff
                                            : GMJPlayType::FadeOut;
  LegacyDelayedGMJOverlayFade::Perform();
}

}  // namespace Games::PemberQuin
