/*
 * Holds two steps that animate symbols on the reels. The first gathers the players of all matching
 * symbols when it starts, and then answers the questions of DelayedAnimationBase (how long,
 * looping, still playing) for the whole group. The second asks the holders which players suit each
 * chosen symbol, notes each pair of symbol and player in playingAnimations, and finishes when the
 * last pair has reported. Its Rest stops just the pairs still noted, while Cleanup stops the
 * chosen symbols through their holders.
 */
#include "SymbolAnimationSteps.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<DelayedSymbolAnimations> registeredDelayedSymbolAnimations;
static const Registered<DelayedAnimateSymbols> registeredDelayedAnimateSymbols{
    "Games.TrpOstrano7.TrplOstrano7DelayedAnimateSymbols"};

// One animation for all symbols of a name

void DelayedSymbolAnimations::Describe(Fields& fields) {
  fields(NAMED(playType, spriteSequence, winCycleController));
  fields("ResetAnimationOnDisable", resetAnimationOnDisable);
  fields("Symbols", symbols);
  fields("AnimationClip", animationClip);
  fields("ReelContainer", reelContainer);
}

void DelayedSymbolAnimations::PerformDelayAction(const DelayCallback& delayFinished) {
  PopulateAnimationComponents();
  // The lists must be filled before this, because EnsureAnimationPresent only looks whether they
  // are empty.
  SetAnimationPresent(EnsureAnimationPresent());
  animationsPlaying = true;
  DelayedAnimationBase::PerformDelayAction(delayFinished);
}

// The symbols belong to the reels again as soon as the step is over.
void DelayedSymbolAnimations::InterruptReset(bool callDelayFinished) {
  // Reading the flag also clears it, so one interrupt for each start reaches the base class. A
  // further one, or one before any start, only deals with the DelayFinished event.
  if (std::exchange(animationsPlaying, false)) return DelayedAnimationBase::InterruptReset(callDelayFinished);
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void DelayedSymbolAnimations::PopulateAnimationComponents() {
  animationComponents.clear();
  sequencePlayers.clear();
  if (!reelContainer) return;
  for (const auto& reel : reelContainer->DisplayingSymbols()) {
    for (const Ref<Symbol>& symbol : reel) {
      if (!symbol || std::find(symbols.begin(), symbols.end(), symbol->symbolName) == symbols.end()) continue;
      const auto clips = symbol->Owner().GetBelow<ClipPlayer>();
      // Only players that know the clip are listed, so the other methods can use animationClip
      // without a check whenever this list has entries.
      if (animationClip && clips && clips->State(animationClip->name)) animationComponents.push_back(clips);
      const auto sprites = symbol->Owner().GetBelow<SpriteSequencePlayer>();
      if (spriteSequence && sprites) sequencePlayers.push_back(sprites);
    }
  }
}

bool DelayedSymbolAnimations::Loop() const {
  return (animationClip && animationClip->loops) || (spriteSequence && spriteSequence->loop);
}

float DelayedSymbolAnimations::Duration() const {
  // The longer one counts: a clip of 1.5 seconds and a sequence of 2 give 2.
  return std::max(animationClip ? animationClip->length : 0, spriteSequence ? spriteSequence->Duration() : 0);
}

bool DelayedSymbolAnimations::IsPlaying() const {
  const auto plays = [](const auto& player) { return player && player->IsPlaying(); };
  return std::any_of(animationComponents.begin(), animationComponents.end(), plays) ||
         std::any_of(sequencePlayers.begin(), sequencePlayers.end(), plays);
}

bool DelayedSymbolAnimations::PlayAnimation() {
  if (winCycleController) winCycleController->StopWinCycle();
  bool any = false;
  // The |= operator evaluates its right side even when any is already true, so each player starts.
  // A short-circuiting || would start only the first that succeeds.
  for (const auto& clips : animationComponents) any |= clips->Play(animationClip->name);
  for (const auto& sprites : sequencePlayers) any |= sprites->Play(spriteSequence);
  return any;
}

void DelayedSymbolAnimations::StopAnimation() {
  for (const auto& clips : animationComponents) clips->Stop();
  for (const auto& sprites : sequencePlayers) sprites->Stop();
}

void DelayedSymbolAnimations::PlayLastFrame() { Pose(-1, spriteSequence ? spriteSequence->Count() - 1 : 0); }

void DelayedSymbolAnimations::Pose(float time, int frame) const {
  for (const auto& clips : animationComponents) {
    AnimationExtensions::SampleAnimationWithoutPlaying(clips, animationClip, time);
  }
  for (const auto& sprites : sequencePlayers) {
    if (sprites) sprites->HoldFrame(spriteSequence, frame);
  }
}

// By the rules of the wins

void DelayedAnimateSymbols::Describe(Fields& fields) {
  fields(NAMED(reelContainer, playResetOnComplete, symbolAnimationHolders, reelIndexToAnimate, rowIndexToAnimate));
}

std::vector<Ref<IReel>> DelayedAnimateSymbols::ChosenReels() const {
  std::vector<Ref<IReel>> reels;
  for (int i = 0; reelContainer && i < reelContainer->ReelCount(); ++i) {
    if (reelIndexToAnimate < 0 || reelIndexToAnimate == i) reels.push_back(reelContainer->Reel(i));
  }
  return reels;
}

std::vector<Ref<Symbol>> DelayedAnimateSymbols::ChosenSymbols(const IReel& reel) const {
  std::vector<Ref<Symbol>> symbols = reel.DisplayingSymbols();
  if (rowIndexToAnimate >= 0) {
    const auto row = static_cast<size_t>(rowIndexToAnimate);
    // With three rows, an index of 2 picks the last symbol and 3 picks none.
    symbols = row < symbols.size() ? std::vector{symbols[row]} : std::vector<Ref<Symbol>>();
  }
  // Comes after the choice of the row, so that empty places still count in the row index.
  std::erase_if(symbols, [](const Ref<Symbol>& symbol) { return !symbol; });
  return symbols;
}

void DelayedAnimateSymbols::Perform() {
  // Players may report while the loop still runs. Without this flag, a first symbol that is done
  // at once would empty the list and finish the step before the second is asked. The check after
  // the loop finishes it when nothing is left to wait for.
  startingPerforms = true;
  for (const auto& reel : ChosenReels()) AnimateReel(*reel);
  startingPerforms = false;
  if (playingAnimations.empty()) Finish();
}

void DelayedAnimateSymbols::AnimateReel(const IReel& reel) {
  // A spinning reel adds nothing to playingAnimations, so the step does not wait for it.
  if (reel.IsSpinning()) return;
  for (const Ref<Symbol>& symbol : ChosenSymbols(reel)) AnimateSymbol(*symbol);
}

std::vector<Ref<SymbolAnimationHolder>> DelayedAnimateSymbols::HoldersFor(const Symbol& symbol) const {
  std::vector<Ref<SymbolAnimationHolder>> holders;
  std::copy_if(symbolAnimationHolders.begin(), symbolAnimationHolders.end(), std::back_inserter(holders),
               [&](const auto& holder) { return holder && holder->animationPlayer && holder->IsFor(symbol); });
  return holders;
}

void DelayedAnimateSymbols::AnimateSymbol(Symbol& symbol) {
  for (const auto& holder : HoldersFor(symbol)) Animate(symbol, holder->animationPlayer);
}

// Maybe another player reports than the one that was asked.
void DelayedAnimateSymbols::Animate(Symbol& symbol, const Ref<ISymbolAnimationPlayer>& player) {
  // Noted before the call, because a player may report from within PerformAnimation and the pair
  // must be found then.
  playingAnimations.emplace_back(&symbol, player);
  player->PerformAnimation(symbol, {this, [this, player](ISymbolAnimationPlayer& reporting, Symbol& animated) {
                                      if (playResetOnComplete) reporting.StopAnimation(animated);
                                      SymbolAnimationComplete(player, animated);
                                    }});
}

void DelayedAnimateSymbols::SymbolAnimationComplete(const Ref<ISymbolAnimationPlayer>& player, Symbol& symbol) {
  // Two holders that share a player note the same pair twice. The first report removes both, and
  // the second finds none, so wasPlaying keeps it from finishing the step again.
  const auto isThis = [&](const auto& each) { return each.first.Get() == &symbol && each.second == player; };
  const bool wasPlaying = std::erase_if(playingAnimations, isThis) > 0;
  if (wasPlaying && playingAnimations.empty() && !startingPerforms) Finish();
}

void DelayedAnimateSymbols::Rest() {
  // The list is emptied before the players are stopped, so a report that comes during
  // StopAnimation finds no pair and cannot finish the step.
  for (const auto& [symbol, player] : std::exchange(playingAnimations, {})) {
    if (symbol && player) player->StopAnimation(*symbol);
  }
}

void DelayedAnimateSymbols::Cleanup() {
  // Goes by what the reels show now and not by playingAnimations, so symbols whose animation has
  // already ended are put to rest as well.
  for (const auto& reel : ChosenReels()) StopReel(*reel);
}

void DelayedAnimateSymbols::StopReel(const IReel& reel) {
  for (const Ref<Symbol>& symbol : ChosenSymbols(reel)) StopSymbol(*symbol);
}

void DelayedAnimateSymbols::StopSymbol(Symbol& symbol) {
  for (const auto& holder : HoldersFor(symbol)) holder->animationPlayer->StopAnimation(symbol);
}

}  // namespace Games::Shared
