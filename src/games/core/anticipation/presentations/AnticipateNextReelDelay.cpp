/*
 * Plays one delay when a reel is anticipated and another when it is over. The cleanup base
 * remembers each reel with its pattern, and when that reel lands has the subclass clean up for
 * every entry of it, where a hit or a miss decides the outro. The variant for any reel keeps a
 * single flag instead, so its delay plays once however many reels and patterns ask for it.
 */
#include "AnticipateNextReelDelay.h"

namespace Games::Shared {

static const Registered<AnticipateNextReelDelay> registeredAnticipateNextReelDelay;
static const Registered<AnyAnticipateNextReelDelay> registeredAnyAnticipateNextReelDelay;

void AnticipateNextReelCleanupBase::Describe(Fields& fields) {
  AnticipateNextReelBase::Describe(fields);
  fields(NAMED(outroPerformTime));
}

void AnticipateNextReelCleanupBase::OnStarted() {
  reelContainer->AllReelsStarted.Add(this, &AnticipateNextReelCleanupBase::ReelContainer_AllReelsStarted);
  // The event is chosen once, at the start, so a later change of the outro time has no effect. It
  // is taken by reference, as the handler must be added to the container's own event.
  auto& landed = outroPerformTime == OutroPerformTime::Bounce ? reelContainer->ReelBounced : reelContainer->ReelStopped;
  landed.Add(this, &AnticipateNextReelCleanupBase::ReelContainer_ReelStopped);
}

void AnticipateNextReelCleanupBase::PerformNextReelAnticipation(int reelToAnticipate,
                                                                const Ref<IAnticipationPattern>& pattern) {
  performedItems.emplace_back(reelToAnticipate, pattern);
}

void AnticipateNextReelCleanupBase::ReelContainer_ReelStopped(int reelIndex) {
  // Goes through a copy, because a cleanup runs subclass code, and a change to the list during the
  // loop would make its iterators invalid.
  const auto performed = performedItems;
  for (const auto& [reel, pattern] : performed) {
    if (reel == reelIndex) PerformNextReelAnticipationCleanup(reel, pattern);
  }
}

void AnticipateNextReelDelay::Describe(Fields& fields) {
  AnticipateNextReelCleanupBase::Describe(fields);
  fields(NAMED(anticipateDelayPerReel, hitOutroDelayPerReel, missOutroDelayPerReel));
}

void AnticipateNextReelDelay::PerformNextReelAnticipation(int reelToAnticipate,
                                                          const Ref<IAnticipationPattern>& pattern) {
  // Notes the reel and pattern; without this the landing would find no entry and no outro would
  // play.
  AnticipateNextReelCleanupBase::PerformNextReelAnticipation(reelToAnticipate, pattern);
  StepOf(reelToAnticipate, anticipateDelayPerReel)->PerformDelayAction({});
}

void AnticipateNextReelDelay::PerformNextReelAnticipationCleanup(int reelToAnticipate,
                                                                 const Ref<IAnticipationPattern>& pattern) {
  // Asks the logic of the landed reel itself, so the pattern must have been told of this stop
  // before the event arrives here. Otherwise the answer dates from before the landing and may
  // choose the wrong outro.
  const bool hit = (*pattern)[reelToAnticipate].IsContributing(reelToAnticipate);
  StepOf(reelToAnticipate, hit ? hitOutroDelayPerReel : missOutroDelayPerReel)->PerformDelayAction({});
}

void AnyAnticipateNextReelDelay::Describe(Fields& fields) {
  AnticipateNextReelBase::Describe(fields);
  fields(NAMED(delayToPerform, cleanupDelay));
}

void AnyAnticipateNextReelDelay::PerformNextReelAnticipation(int, const Ref<IAnticipationPattern>&) {
  // The exchange sets the flag and returns its old value, so if three patterns are near enough
  // only the first call plays the delay.
  if (!std::exchange(playedDelay, true)) delayToPerform->PerformDelayAction({});
}

void AnyAnticipateNextReelDelay::Cleanup() {
  // Does nothing unless the delay was played, and lowers the flag so that it can play again. A
  // second call in a row has no effect.
  if (std::exchange(playedDelay, false)) cleanupDelay->PerformDelayAction({});
}

}  // namespace Games::Shared
