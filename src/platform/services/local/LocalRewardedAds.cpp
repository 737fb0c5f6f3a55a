/*
 * Stands in for a film with a mere delay, then reports the reward and the closing, or else a
 * failure.
 */
#include "LocalRewardedAds.h"

namespace Platform {

static constexpr double filmSeconds = 2;

void LocalRewardedAds::SetReady(bool ready) {
  answers.After(0, [this, ready] {
    isReady = ready;
    Tell(onAvailabilityChanged, ready);
  });
}

void LocalRewardedAds::Show(const std::string& placement) {
  if (failure) return answers.After(0, [this] { Tell(onShowFailed, *failure, "the film cannot be shown"); });
  answers.After(filmSeconds, [this, placement] {
    // The server comes first, so it knows of the reward before onRewarded runs.
    Tell(tellServer, placement, serverParameters);
    Tell(onRewarded, placement);
  });
  answers.After(filmSeconds, [this] { Tell(onClosed); });
}

}  // namespace Platform
