/*
 * Repeats the win that triggered a bonus, and ends that with a frenzy of the symbols. The
 * controller's loop plays one pass after another while playBonusCycle is set and there is a bonus
 * win. The step's Perform calls StopBonusCycle, starts the clips on symbols and stage, and
 * finishes when the longest is over. Rest then sets the poses from the frenzy clips, and Cleanup
 * uses the same list of players to apply the reset clip.
 */
#include "BonusFrenzy.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<BonusLoopWinCycleController> registeredBonusLoopWinCycleController{
    "Games._WrenfoldVIP_QVX.VIPWinCycleController", "Games.Vesk7_Kaldora.Vesk7WinCycleController"};
static const Registered<DelayedBonusSymbolRampUp> registeredDelayedBonusSymbolRampUp{
    "Games._WrenfoldVIP_QVX.DelayedBonusSymbolRampUp", "Games.Vesk7_Kaldora.Vesk7DelayedBonusSymbolRampUp",
    "Games.BZB7.BaseGame.Control.BZB7DelayedBonusSymbolRampUp"};

// The triggering win

void BonusLoopWinCycleController::StopBonusCycle() {
  StopAnimations();
  // The flag alone doesn't cut off a running pass: it still hides its lights and reports its end,
  // and then the loop stops.
  playBonusCycle = false;
}

Routine BonusLoopWinCycleController::CycleBonusInitiation(bool fireEventsOneIteration) {
  playBonusCycle = true;
  // The win is checked before each pass because PlayBonusInitiation dereferences it.
  for (bool isFirst = true; playBonusCycle && bonusWin; isFirst = false) {
    co_await PlayBonusInitiation(true);
    if (isFirst && fireEventsOneIteration) FinishFirstPass();
    co_await NextFrame();
  }
}

Routine BonusLoopWinCycleController::PlayBonusInitiation(bool) {
  // A copy, so that the lights hidden after the wait belong to the same win as those shown, even
  // if bonusWin has changed meanwhile.
  const PatternCycleItem win = *bonusWin;
  ShowLights(win, !win.scatterPay);
  AnimateSymbols(win, AnimationNameOf(win));
  HandleWinDisplayEvent(win);
  co_await Seconds(win.animationDuration);
  HideLights(win, !win.scatterPay);
  // If the cycle was stopped during the wait, its animations were stopped then. Stopping them
  // again could end the frenzy that has begun on the same symbols.
  if (playBonusCycle) StopAnimations();
  InvokeSingleIterationComplete();
  if (delayBetweenWins > 0) co_await Seconds(delayBetweenWins);
}

// The frenzy

void DelayedBonusSymbolRampUp::Describe(Fields& fields) {
  fields(NAMED(reelController, symbolFrenzyClip, symbolResetClip, gameStageFrenzyAnimation, gameStageFrenzyClip,
               winCycleController));
  fields("WinsForwarder", winsForwarder);
}

void DelayedBonusSymbolRampUp::OnCreated() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedBonusSymbolRampUp::WinsHandler);
}

std::vector<Ref<Symbol>> DelayedBonusSymbolRampUp::Symbols() const {
  std::vector<Ref<Symbol>> symbols;
  const auto window = reelController->ReelContainer()->DisplayingSymbols();
  // Without a forwarder all symbols in the window are candidates, and Perform sorts out those
  // without the clip.
  if (!winsForwarder) {
    for (const auto& reel : window) symbols.insert(symbols.end(), reel.begin(), reel.end());
    return symbols;
  }
  for (const auto& win : currentWins) {
    for (const auto& [reel, row] : win->SymbolLocations) {
      // Places past the end of the window add nothing: with 3 rows, row 3 is skipped. A symbol
      // that belongs to two wins is listed twice.
      if (reel < std::ssize(window) && row < std::ssize(window[reel])) symbols.push_back(window[reel][row]);
    }
  }
  return symbols;
}

void DelayedBonusSymbolRampUp::Perform() {
  playingAnimations.clear();
  isPlaying = true;
  // Before any clip starts, since this call stops animations.
  if (winCycleController) winCycleController->StopBonusCycle();
  float seconds = 0;
  // Without the clip or the reels no symbol takes part, but the stage may still play.
  for (const auto& symbol : symbolFrenzyClip&& reelController ? Symbols() : std::vector<Ref<Symbol>>()) {
    const Ref<ClipPlayer> player = symbol ? symbol->Get<ClipPlayer>() : nullptr;
    if (!player || !player->State(symbolFrenzyClip->name)) continue;
    player->Stop();
    player->Play(symbolFrenzyClip->name);
    playingAnimations.push_back(player);
    // All symbols play the same clip, so there is no need to compare lengths here.
    seconds = symbolFrenzyClip->length;
  }
  if (AnimationExtensions::EnsureClip(gameStageFrenzyAnimation, gameStageFrenzyClip)) {
    gameStageFrenzyAnimation->Stop();
    gameStageFrenzyAnimation->Play(gameStageFrenzyClip->name);
    // The longer one decides: with 2 seconds for the symbols and 3 for the stage, the step waits
    // 3. If nothing plays, it waits 0.
    seconds = std::max(seconds, gameStageFrenzyClip->length);
  }
  StartRoutine(WaitForAnimations(seconds));
}

Routine DelayedBonusSymbolRampUp::WaitForAnimations(float seconds) {
  co_await Seconds(seconds);
  Finish();
}

void DelayedBonusSymbolRampUp::Rest() {
  StopRoutines();
  // The poses are set once for each Perform. The list of players is kept, because Cleanup still
  // needs it.
  if (!std::exchange(isPlaying, false)) return;
  for (const auto& player : playingAnimations) SampleAnimationWithoutPlaying(player, symbolFrenzyClip);
  SampleAnimationWithoutPlaying(gameStageFrenzyAnimation, gameStageFrenzyClip);
}

void DelayedBonusSymbolRampUp::Cleanup() {
  SampleAnimationWithoutPlaying(gameStageFrenzyAnimation, gameStageFrenzyClip);
  // The list is emptied as it is taken, so a second clean-up touches no symbols.
  for (const auto& player : std::exchange(playingAnimations, {})) {
    SampleAnimationWithoutPlaying(player, symbolResetClip);
  }
}

}  // namespace Games::Shared
