/*
 * Starts a configured step for a reel that has landed, and puts another presentation behind a
 * condition. The first class checks the slam flag and the reel's step before it looks at a
 * pattern. The second passes Perform on only while its condition passes, but Cleanup in either
 * case.
 */
#include "AnticipationDelay.h"

namespace Games::Shared {

static const Registered<AnticipationDelay> registeredAnticipationDelay;
static const Registered<ConditionalAnticipationPresentation> registeredConditionalAnticipationPresentation;

void AnticipationDelay::Describe(Fields& fields) {
  fields(NAMED(delayPerReel, performOnAllReelsSlammed));
  fields("applicablePatternObjects", applicablePatterns);
}

bool AnticipationDelay::Perform(int stoppedReel, bool allReelsSlammed, bool) {
  if (allReelsSlammed && !performOnAllReelsSlammed) return false;
  if (stoppedReel < 0 || stoppedReel >= static_cast<int>(delayPerReel.size()) || !delayPerReel[stoppedReel]) {
    return false;
  }
  bool performed = false;
  for (const auto& pattern : applicablePatterns) {
    if (!pattern || !(*pattern)[stoppedReel].IsContributing(stoppedReel)) continue;
    performed = true;
    // Started once for each pattern that counts on this reel, so two such patterns start the same
    // step twice in one call.
    delayPerReel[stoppedReel]->PerformDelayAction({});
  }
  return performed;
}

void ConditionalAnticipationPresentation::Describe(Fields& fields) {
  fields("_presentation", presentation);
  fields(NAMED(condition));
}

bool ConditionalAnticipationPresentation::Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) {
  return presentation && condition.Passes() && presentation->Perform(stoppedReel, allReelsSlammed, lastReel);
}

void ConditionalAnticipationPresentation::Cleanup() {
  if (presentation) presentation->Cleanup();
}

}  // namespace Games::Shared
