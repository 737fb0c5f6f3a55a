/*
 * Starts its own reels at once but begins to time their landing only when those of
 * zoziduReelContainer are at rest. Each bounce over there leads to a check, and the one that finds
 * no reel spinning releases the first reel here.
 */
#include "UVXReelContainer.h"

namespace Games::UmbrvXlo {

static const Registered<UVXReelContainer> registeredUVXReelContainer;

void UVXReelContainer::Describe(Fields& fields) {
  ReelContainer::Describe(fields);
  fields(NAMED(zoziduReelContainer));
}

void UVXReelContainer::OnCreated() {
  ReelContainer::OnCreated();
  // Without the other container nobody listens for bounces, and the release has to come from a
  // direct call to OnZoziduReelContainerReelsStopped.
  if (!zoziduReelContainer) return;
  zoziduReelContainer->ReelBounced.Add(this, &UVXReelContainer::OnZoziduReelContainerReelBounced);
}

void UVXReelContainer::Spin() {
  for (const auto& reel : reels) reel->StartSpinProcess();
}

void UVXReelContainer::OnZoziduReelContainerReelBounced(int) {
  const auto& others = zoziduReelContainer->reels;
  const bool isLast = std::ranges::none_of(others, [](const auto& reel) { return reel->IsSpinning(); });
  if (isLast) OnZoziduReelContainerReelsStopped();
}

// Unless the player has made them land already.
void UVXReelContainer::OnZoziduReelContainerReelsStopped() {
  if (reels.empty() || !reels.front()->CanTrackSpinTime()) return;
  reels.front()->AdjustSpinDurationForSplice();
  reels.front()->TrackSpinTime(true, true);
}

}  // namespace Games::UmbrvXlo
