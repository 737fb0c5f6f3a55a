/*
 * Moves symbols on a landed reel when the anticipation controller reports a hit for the configured
 * pattern. The one-shot classes share a template that turns the hit count into an index and asks
 * MovesOf for the name to play, so they differ mainly in where the names come from. The looping
 * class plays an intro, changes to a loop through the routine GoOn, and keeps each player it
 * started until Cleanup resets it. As a step it finishes only when no started player is still
 * waiting for its routine.
 */
#include "AnticipationSmartAnimation.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<AnticipationSmartAnimation> registeredAnticipationSmartAnimation;
static const Registered<AnticipationSmartSpriteSequence> registeredAnticipationSmartSpriteSequence;
static const Registered<MultipleAnticipationSmartSpriteSequence> registeredMultipleAnticipationSmartSpriteSequence;
static const Registered<AnticipationLoopingSmartAnimation> registeredAnticipationLoopingSmartAnimation;

// Once

template <class Player>
void AnticipationSmartAnimationBase<Player>::Describe(Fields& fields) {
  fields(NAMED(anticipationController, reelContainer, patternId, animateOnStop, playForAllSymbolsOnReel));
}

template <class Player>
void AnticipationSmartAnimationBase<Player>::OnCreated() {
  // Without both references nothing is subscribed, and the component stays idle.
  if (!anticipationController || !reelContainer) return;
  reelContainer->FirstReelStarted.Add(this, &AnticipationSmartAnimationBase::ReelsStarted);
  (animateOnStop ? anticipationController->EligibleReelStopped : anticipationController->EligibleReelBounced)
      .Add(this, &AnticipationSmartAnimationBase::EligibleReelFinished);
}

template <class Player>
std::vector<Ref<Symbol>> AnticipationSmartAnimationBase<Player>::SymbolsOn(int reel) const {
  // A missing reel gives an empty list, so the callers' loops simply do nothing.
  const Ref<IReel> landed = reelContainer->Reel(reel);
  return landed ? landed->DisplayingSymbols() : std::vector<Ref<Symbol>>();
}

template <class Player>
void AnticipationSmartAnimationBase<Player>::EligibleReelFinished(const AnticipationStatus& status) {
  if (status.patternId != patternId || !status.reelStopWasHit) return;
  const auto symbols = SymbolsOn(status.reelStopped);
  for (size_t row = 0; row < symbols.size(); ++row) {
    // The position in the symbol list must be the same row number that the pattern found in the
    // symbol window.
    const bool isHit = static_cast<int>(row) == status.reelStopRow;
    if (isHit || playForAllSymbolsOnReel) PlaySymbolAnimation(status, symbols[row]);
  }
}

template <class Player>
bool AnticipationSmartAnimationBase<Player>::PlaySymbolAnimation(const AnticipationStatus& status,
                                                                 const Ref<Symbol>& symbol) {
  const auto* const moves = symbol ? MovesOf(symbol->symbolName) : nullptr;
  // The count starts at one and the list at zero: the second hit plays entry 1. With two moves
  // listed, a third hit plays nothing and gives false, as does an empty name.
  const int hit = status.anticipationHitCount - 1;
  if (!moves || hit < 0 || hit >= static_cast<int>(moves->size()) || (*moves)[hit].empty()) return false;
  return this->Play(*symbol, (*moves)[hit]);
}

template <class Player>
Routine AnticipationSmartAnimationBase<Player>::MonitorSmartAnimationClips() {
  // TimeLeft is asked again after each wait, because another reel may have started a move
  // meanwhile. If it gives 1.0 and then 0.4, Finish comes after 1.4 seconds.
  for (float seconds = this->TimeLeft(); seconds > 0; seconds = this->TimeLeft()) co_await Seconds(seconds);
  this->Finish();
}

void AnticipationSmartAnimation::Describe(Fields& fields) {
  AnticipationSmartAnimationBase::Describe(fields);
  fields(NAMED(smartAnimationClips));
}

void AnticipationSmartAnimation::OnCreated() {
  AnticipationSmartAnimationBase::OnCreated();
  // The names are taken once, here; later changes to smartAnimationClips don't reach the
  // dictionary.
  for (const auto& entry : smartAnimationClips) {
    auto& names = smartAnimationDictionary[entry.symbolName];
    names.clear();  // the last entry counts
    // A missing clip keeps its place as an empty name. With the first and third clip set, the
    // third hit still finds the third clip, and the second plays nothing.
    for (const auto& clip : entry.animationClips) names.push_back(clip ? clip->name : "");
  }
}

const std::vector<std::string>* AnticipationSmartAnimation::MovesOf(const std::string& symbolName) const {
  const auto found = smartAnimationDictionary.find(symbolName);
  return found == smartAnimationDictionary.end() ? nullptr : &found->second;
}

void AnticipationSmartSpriteSequence::Describe(Fields& fields) {
  AnticipationSmartAnimationBase::Describe(fields);
  fields(NAMED(smartSequences));
}

const std::vector<std::string>* AnticipationSmartSpriteSequence::MovesOf(const std::string& symbolName) const {
  // Searching from the back lets the last entry for a symbol win, the same rule as in
  // AnticipationSmartAnimation. The result points into smartSequences, so it holds only while that
  // list is unchanged.
  const auto found = std::find_if(smartSequences.rbegin(), smartSequences.rend(),
                                  [&](const auto& entry) { return entry.symbolName == symbolName; });
  return found == smartSequences.rend() ? nullptr : &found->sequenceNames;
}

void MultipleAnticipationSmartSpriteSequence::EligibleReelFinished(const AnticipationStatus& status) {
  if (status.patternId != patternId || !status.reelStopWasHit) return;
  // Neither the hit row nor playForAllSymbolsOnReel matters here. All matching symbols share one
  // hit count: if two land together and raise it from 1 to 3, both play the third move.
  for (const auto& symbol : SymbolsOn(status.reelStopped)) {
    if (symbol && symbol->symbolName == patternId) PlaySymbolAnimation(status, symbol);
  }
}

// Until the next spin

void AnticipationLoopingSmartAnimation::SmartAnimation::Describe(Fields& fields) {
  fields(NAMED(pattern));
  fields("ApplicableSymbols", applicableSymbols);
  fields("IntroAnimationClip", introAnimationClip);
  fields("LoopingAnimationClip", loopingAnimationClip);
  fields("ResetAnimationClip", resetAnimationClip);
}

void AnticipationLoopingSmartAnimation::Describe(Fields& fields) {
  fields(NAMED(anticipationController, syncLoopingAnimations, smartAnimation));
  fields("ReelContainer", reelContainer);
  fields("SmartAnimationWaitsForBounce", smartAnimationWaitsForBounce);
}

void AnticipationLoopingSmartAnimation::OnStarted() {
  // A missing container is reported, while a missing controller just leaves the step without
  // subscriptions.
  if (!reelContainer) return Platform::Log::Error("ReelContainer has no IReelContainer component.");
  if (!anticipationController) return;
  reelContainer->FirstReelStarted.Add(this, &AnticipationLoopingSmartAnimation::ReelsStarted);
  reelContainer->AllReelsStopped.Add(this, &AnticipationLoopingSmartAnimation::AllReelsStopped);
  (smartAnimationWaitsForBounce ? anticipationController->EligibleReelStopped
                                : anticipationController->EligibleReelBounced)
      .Add(this, &AnticipationLoopingSmartAnimation::EligibleReelFinished);
}

void AnticipationLoopingSmartAnimation::EligibleReelFinished(const AnticipationStatus& status) {
  const Ref<IReel> reel = reelContainer->Reel(status.reelStopped);
  if (status.reelStopWasHit && status.patternId == smartAnimation.pattern && reel) {
    PlaySmartAnimationsOnReel(*reel, smartAnimation);
  }
}

void AnticipationLoopingSmartAnimation::PlaySmartAnimationsOnReel(const IReel& reel, const SmartAnimation& animation) {
  const Ref<Clip> intro = animation.introAnimationClip;
  // Without an intro the loop starts directly. GoOn then gets no loop to change to and merely
  // holds the step for one length of the clip.
  const Ref<Clip> first = intro ? intro : animation.loopingAnimationClip;
  for (const auto& symbol : reel.DisplayingSymbols()) {
    if (!first || !symbol || std::ranges::count(animation.applicableSymbols, symbol->symbolName) == 0) continue;
    const Ref<ClipPlayer> player = symbol->Get<ClipPlayer>();
    // A player that can't play the clip enters neither list, so the step doesn't wait for it and
    // Cleanup doesn't touch it.
    if (!player || !player->Play(first->name)) continue;
    // Noted before the check of the scene, so that Cleanup also resets symbols that get no
    // routine.
    playingAnimationComponents.push_back(player);
    if (!Owner().ActiveInScene()) continue;  // nobody brings it to its loop
    // Each entry here needs a routine that takes it out again; one without would keep the step
    // from finishing.
    waitingAnimationComponents.push_back(player);
    StartRoutine(GoOn(player, first, intro ? animation.loopingAnimationClip : nullptr));
  }
}

Routine AnticipationLoopingSmartAnimation::GoOn(Ref<ClipPlayer> player, Ref<Clip> played, Ref<Clip> loop) {
  co_await Seconds(played->length);
  // If the player is by now busy with another clip, something else has taken over the symbol, and
  // the loop must not cut it off. A player that has just run out of its intro still goes on to the
  // loop.
  const bool dances = player && player->IsPlaying() && !player->IsPlaying(played->name);
  if (player && loop && !dances) {
    player->Stop();
    const Ref<ClipState> state = player->State(loop->name);
    if (syncLoopingAnimations && state) {
      // The first loop of the spin sets the time. If it stands at 0.7 seconds when another symbol
      // is ready, that one enters its loop at 0.7 as well.
      if (!masterLoopingSyncAnimation) masterLoopingSyncAnimation = state;
      state->time = masterLoopingSyncAnimation->time;
    }
    player->Play(loop->name);
  }
  // Done on every path, even when no loop was started, since the step waits for this list to
  // empty.
  std::erase(waitingAnimationComponents, player);
  // While reels still spin the check is left to AllReelsStopped.
  if (reelsFinishedSpinning) FinishWhenAllIsShown();
}

void AnticipationLoopingSmartAnimation::FinishWhenAllIsShown() {
  if (waitingAnimationComponents.empty()) Finish();
}

void AnticipationLoopingSmartAnimation::AllReelsStopped() {
  reelsFinishedSpinning = true;
  FinishWhenAllIsShown();
}

void AnticipationLoopingSmartAnimation::Rest() {
  StopRoutines();
  // The next loop to start becomes the new master instead of following one from an earlier spin.
  // The list of playing components stays, because Cleanup still has to reset them.
  masterLoopingSyncAnimation = nullptr;
  waitingAnimationComponents.clear();  // nobody brings them to their loop any more
}

void AnticipationLoopingSmartAnimation::Cleanup() {
  Rest();
  // The list is emptied before the loop, so a second Cleanup finds nothing to reset.
  for (const auto& player : std::exchange(playingAnimationComponents, {})) {
    if (!player) continue;
    player->Stop();
    AnimationExtensions::SampleAnimationWithoutPlaying(player, smartAnimation.resetAnimationClip, 0);
  }
}

void AnticipationLoopingSmartAnimation::ReelsStarted() {
  // Left true, it would let the first intro to end finish the step while the new spin is still
  // running.
  reelsFinishedSpinning = false;
  InterruptReset(true);
  Cleanup();
}

}  // namespace Games::Shared
