#include "PemberQuinFreeGames.h"

#include "games/core/WriteInto.h"
#include "games/core/media/animation/PlayFromStart.h"

namespace Games::PemberQuin {

static const Registered<DelayedPemberQuinMultiplierAnimation> registeredDelayedPemberQuinMultiplierAnimation;
static const Registered<DelayedPemberQuinSummary> registeredDelayedPemberQuinSummary;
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
  const auto clip = std::ranges::find(multiplierAnimations, stack.Width(), &MultiplierAnimation::reelCount);
  if (!stack.Exists() || clip == multiplierAnimations.end()) return {};
  for (const auto& win : savedWins) {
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
  if (!AnimationExtensions::EnsureClip(activeAnimation, activeAnimationClip)) co_return;
  activeAnimation->Owner().SetActive(true);
  co_await Seconds(AnimationExtensions::PlayFromStart(activeAnimation, activeAnimationClip));
}

void DelayedPemberQuinMultiplierAnimation::Rest() {
  TimedStep::Rest();
  const auto clip = std::exchange(activeAnimationClip, nullptr);
  const auto player = std::exchange(activeAnimation, nullptr);
  if (!player || !clip) return;
  player->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(player, clip);
  player->Owner().SetActive(false);
}

// The summary

void DelayedPemberQuinSummary::Describe(Fields& fields) {
  fields(NAMED(totalWinDataName, noWinSummaryObject, defaultSummaryObject, sharedFlow, summaryAmountTextAreas));
}

void DelayedPemberQuinSummary::UpdateData(const ForwarderData& data) {
  if (const auto amount = data.FetchData<std::int64_t>(totalWinDataName)) summaryAmount = *amount;
}

void DelayedPemberQuinSummary::Perform() {
  if (std::exchange(playingSummary, true)) return;
  const bool hasWon = summaryAmount > 0;
  if (defaultSummaryObject) defaultSummaryObject->SetActive(hasWon);
  if (noWinSummaryObject) noWinSummaryObject->SetActive(!hasWon);
  if (hasWon) WriteInto(summaryAmountTextAreas, FormatNumber(summaryAmount, "n0"));
  sharedFlow->PerformDelayAction({this, &DelayedPemberQuinSummary::SharedFlowFinished});
}

void DelayedPemberQuinSummary::SharedFlowFinished(IDelayElement&) {
  playingSummary = false;
  Finish();
}

void DelayedPemberQuinSummary::Rest() {
  if (std::exchange(playingSummary, false)) sharedFlow->InterruptReset(false);
}

// The marks

DelayedPemberQuinGMJSymbolFade::DelayedPemberQuinGMJSymbolFade() {
  startingReel = 1;
  endingReel = 3;
}

void DelayedPemberQuinGMJSymbolFade::Describe(Fields& fields) {
  fields("useBonusReels", useIndicatedReels);
  fields("playType", fades);
  fields("dataForwarder", gmjDataForwarder);
  fields("defaultSymbol", triggerOverlay);
  fields("gmjSymbols", gmjOverlays);
  fields(NAMED(kingStackController, fadeAnimation));
}

void DelayedPemberQuinGMJSymbolFade::Perform() {
  playType = fades == PlayType::FirstFrame  ? GMJPlayType::SnapOn
             : fades == PlayType::LastFrame ? GMJPlayType::SnapOff
                                            : GMJPlayType::FadeOut;
  LegacyDelayedGMJOverlayFade::Perform();
}

}  // namespace Games::PemberQuin
