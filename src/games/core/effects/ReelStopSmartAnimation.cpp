/*
 * Starts moves on the symbols that a reel shows when it lands or is slammed. The base listens to
 * the container, asks MoveOf for the name of each symbol's move and hands it to Play, which
 * remembers it so that the step can wait for it or end it. The subclasses differ in the player and
 * in where the name comes from.
 */
#include "ReelStopSmartAnimation.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<ReelStopSmartAnimation> registeredReelStopSmartAnimation;
static const Registered<ReelSmartSpriteSequence> registeredReelSmartSpriteSequence;

template <class Player>
void ReelStopMovesBase<Player>::Describe(Fields& fields) {
  fields("ReelContainer", reelContainer);
  fields("SmartAnimationWaitsForBounce", smartAnimationWaitsForBounce);
}

template <class Player>
void ReelStopMovesBase<Player>::OnStarted() {
  reelContainerInterface = reelContainer ? reelContainer->Get<IReelContainer>() : nullptr;
  // Nothing is subscribed in this case, so PlaySmartAnimations isn't reached through an event
  // without an interface.
  if (!reelContainerInterface) return Platform::Log::Error("ReelContainer has no IReelContainer component.");
  IReelContainer& reels = *reelContainerInterface;
  // A new spin ends the moves left from the last one.
  reels.FirstReelStarted.Add(this, &ReelStopMovesBase::ReelsStarted);
  (smartAnimationWaitsForBounce ? reels.ReelStopped : reels.ReelBounced)
      .Add(this, &ReelStopMovesBase::PlaySmartAnimations);
  reels.Slammed.Add(this, &ReelStopMovesBase::PlaySmartAnimations);
}

template <class Player>
void ReelStopMovesBase<Player>::PlaySmartAnimations(int reelIndex) {
  const Ref<IReel> reel = reelContainerInterface->Reel(reelIndex);
  if (!reel) return;  // all of them were slammed
  for (const auto& symbol : reel->DisplayingSymbols()) {
    const std::string move = symbol ? MoveOf(symbol->symbolName) : "";
    // The base depends on the template parameter, so Play is found only through this.
    if (!move.empty()) this->Play(*symbol, move);
  }
}

// The result points into the given list and holds only while that list is unchanged. If B stands
// in both {A, B} and {B, C}, the first entry is taken.
template <class Entry>
static const Entry* FirstFor(const std::string& symbolName, const std::vector<Entry>& entries) {
  const auto found = std::ranges::find_if(
      entries, [&](const Entry& entry) { return std::ranges::count(entry.applicableSymbols, symbolName) > 0; });
  return found == entries.end() ? nullptr : &*found;
}

void ReelStopSmartAnimation::SmartAnimation::Describe(Fields& fields) {
  fields("ApplicableSymbols", applicableSymbols);
  fields("AnimationClip", animationClip);
}

void ReelStopSmartAnimation::Describe(Fields& fields) {
  ReelStopMovesBase::Describe(fields);
  fields(NAMED(smartAnimations));
}

std::string ReelStopSmartAnimation::MoveOf(const std::string& symbolName) const {
  const auto* const found = FirstFor(symbolName, smartAnimations);
  // An entry without a clip means no move. Later entries for the same symbol aren't tried.
  return found && found->animationClip ? found->animationClip->name : "";
}

void ReelSmartSpriteSequence::SmartAnimation::Describe(Fields& fields) {
  fields("ApplicableSymbols", applicableSymbols);
  fields(NAMED(spriteSequenceName));
}

void ReelSmartSpriteSequence::Describe(Fields& fields) {
  ReelStopMovesBase::Describe(fields);
  fields(NAMED(smartAnimations));
}

std::string ReelSmartSpriteSequence::MoveOf(const std::string& symbolName) const {
  const auto* const found = FirstFor(symbolName, smartAnimations);
  return found ? found->spriteSequenceName : "";
}

}  // namespace Games::Shared
