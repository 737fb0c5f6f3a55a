/*
 * Plays a clip on the symbols of the current wins, or sets them to its first or last frame, as one
 * step of a win presentation. Perform collects the symbols from the reels and finishes after one
 * clip length, or without waiting if nothing plays; Rest breaks that off. The resetter poses
 * symbols by name throughout the world, whether they belong to a win or not.
 */
#include "BZB7BonusSymbols.h"

#include "games/core/data/wins/SymbolsOfWin.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::BZB7 {

using Shared::AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<BZB7WinCycleController> registeredBZB7WinCycleController{
    "Games.BZB7.BaseGame.Control.BZB7WinCycleController"};
static const Registered<BZB7BonusSymbolAnimation> registeredBZB7BonusSymbolAnimation{
    "Games.BZB7.BaseGame.Control.BZB7BonusSymbolAnimation"};
static const Registered<BZB7AggressiveBonusSymbolAnimationResetter>
    registeredBZB7AggressiveBonusSymbolAnimationResetter{
        "Games.BZB7.BaseGame.Control.BZB7AggressiveBonusSymbolAnimationResetter"};

void BZB7BonusSymbolAnimation::Describe(Fields& fields) {
  fields(NAMED(reelController, animationClip, playMode, winsForwarder));
}

void BZB7BonusSymbolAnimation::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &BZB7BonusSymbolAnimation::WinsHandler);
}

void BZB7BonusSymbolAnimation::Perform() {
  // Finishes even when there is nothing to do, so that whoever waits for this step can go on.
  if (!Running() || !reelController || !animationClip) return Finish();
  const auto window = reelController->ReelContainer()->DisplayingSymbols();
  std::vector<Ref<Shared::Symbol>> symbols;
  for (const auto& win : currentWins) {
    const auto shown = Shared::SymbolsOf(*win, window);
    symbols.insert(symbols.end(), shown.begin(), shown.end());
  }
  for (const auto& symbol : symbols) {
    const Ref<ClipPlayer> player = symbol ? symbol->Get<ClipPlayer>() : nullptr;
    // Symbols that don't have this clip are left as they are.
    if (!player || !player->State(animationClip->name)) continue;
    player->Stop();
    if (playMode == PlayMode::Normal) {
      player->Play(animationClip->name);
      playingAnimations.push_back(player);
    } else {
      // Posed symbols are not added to playingAnimations. The step therefore doesn't wait for
      // them, and Rest leaves their pose alone.
      SampleAnimationWithoutPlaying(player, animationClip, playMode == PlayMode::FirstFrame ? 0.0f : 1.0f);
    }
  }
  StartRoutine(WaitForAnimations(!playingAnimations.empty()));
}

Routine BZB7BonusSymbolAnimation::WaitForAnimations(bool symbolsAnimating) {
  // One clip length is enough for all, since they start together.
  if (symbolsAnimating) co_await Seconds(animationClip->length);
  Finish();
}

void BZB7BonusSymbolAnimation::Rest() {
  // The wait is stopped first, so it can't call Finish after the rest. The exchange empties the
  // list, and a second call finds nothing to stop.
  StopRoutines();
  for (const auto& player : std::exchange(playingAnimations, {})) {
    if (player) player->Stop();
  }
}

void BZB7AggressiveBonusSymbolAnimationResetter::Perform() {
  if (animationClip) {
    for (ClipPlayer* const player : World::Instance().Root().AllBelow<ClipPlayer>()) {
      if (player->Owner().name != "R7" || !player->State(animationClip->name)) continue;
      // Any mode but FirstFrame gives the last frame here, Normal included; nothing is played.
      SampleAnimationWithoutPlaying(player, animationClip, playMode == PlayMode::FirstFrame ? 0.0f : 1.0f);
    }
  }
  StartRoutine(WaitOneFrameAndInterrupt());
}

Routine BZB7AggressiveBonusSymbolAnimationResetter::WaitOneFrameAndInterrupt() {
  // Puts Finish off to the end of the frame, so it is not called from within Perform.
  co_await EndOfFrame();
  Finish();
}

}  // namespace Games::BZB7
