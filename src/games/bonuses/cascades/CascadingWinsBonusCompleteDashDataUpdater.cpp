/*
 * Names the feature won when it may have come with a fall, by keeping the latest data of the
 * forwarder and searching it after the spin's own wins.
 */
#include "CascadingWinsBonusCompleteDashDataUpdater.h"

namespace Games::Shared {

static const Registered<CascadingWinsBonusCompleteDashDataUpdater> registeredCascadingWinsBonusCompleteDashDataUpdater;

void CascadingWinsBonusCompleteDashDataUpdater::OnCreated() {
  BonusCompleteDashDataUpdater::OnCreated();
  if (const auto forwarder = winsForwarder.As<CascadingWinsForwarder>()) {
    forwarder->ForwardCascadeWins.Add(this, &CascadingWinsBonusCompleteDashDataUpdater::ForwardCascadeWinsHandler);
  }
}

std::string CascadingWinsBonusCompleteDashDataUpdater::WonFeature() const {
  std::string name = BonusCompleteDashDataUpdater::WonFeature();
  if (!cascadesData) return name;
  for (const CascadeWinData& cascade : cascadesData->cascadeWins) {
    // The first name found stays: the spin goes before the falls, and an earlier fall before a
    // later one.
    if (name.empty()) name = FeatureAmong(cascade.winData);
  }
  return name;
}

}  // namespace Games::Shared
