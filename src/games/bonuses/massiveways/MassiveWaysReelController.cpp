/*
 * Passes row counts from received data on to the reels and runs cascades across them. Heights that
 * arrive only wait in newVisibleReelHeights; Initialize and SetReelStops hand them to the reels,
 * each before the base class does its part. A cascade starts the reels one after another and keeps
 * one callback in cascadeComplete, which the end of the wait or a disabled controller calls and a
 * slam drops.
 */
#include "MassiveWaysReelController.h"

namespace Games::Shared {

static const Registered<MassiveWaysReelController> registeredMassiveWaysReelController;
static const Registered<DelayedSetMassiveWaysReelHeights> registeredDelayedSetMassiveWaysReelHeights;

void MassiveWaysReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(reelHeightsForwarder, reelWindowHeight, reelTopPosition, reelHeightForSpeedCalculation,
               cascadeStartedDelay, cascadeCompletedDelay, cascadeSlammedDelay));
}

void MassiveWaysReelController::OnCreated() {
  ReelController::OnCreated();
  if (reelHeightsForwarder) {
    reelHeightsForwarder->onDataReceived.Add(this, &MassiveWaysReelController::OnReelSizesReceived);
  }
}

void MassiveWaysReelController::OnStarted() {
  // A reel of another kind is noted as 0, so that the indices stay those of the container;
  // SetReelHeights passes over heights below 1.
  for (const auto& reel : Reels()) defaultVisibleReelHeights.push_back(reel ? reel->ReelHeight() : 0);
}

std::vector<Ref<MassiveWaysReel>> MassiveWaysReelController::Reels() const {
  std::vector<Ref<MassiveWaysReel>> reels;
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    reels.push_back(reelContainer->Reel(i).As<MassiveWaysReel>());
  }
  return reels;
}

// The heights

void MassiveWaysReelController::OnReelSizesReceived(const ForwarderData& data) {
  if (const auto heights = data.FetchData<std::vector<int>>("ReelHeights")) newVisibleReelHeights = *heights;
}

void MassiveWaysReelController::SetReelHeights(bool initialize) {
  const auto reels = Reels();
  // The comparison covers the lengths too, so a single missing, zero or too large height sends all
  // reels back to their defaults. A reel with 9 mount points takes at most 9 - 2 = 7 rows.
  const bool fits = std::ranges::equal(newVisibleReelHeights, reels, [](int height, const Ref<MassiveWaysReel>& reel) {
    return height > 0 && (!reel || height <= reel->MountPoints() - MassiveWaysReel::NOT_VISIBLE_MOUNT_COUNT);
  });
  const std::vector<int> heights = fits ? newVisibleReelHeights : defaultVisibleReelHeights;
  for (size_t i = 0; i < reels.size() && i < heights.size(); ++i) {
    if (!reels[i] || heights[i] < 1) continue;
    if (initialize) {
      reels[i]->InitializeReelHeights(heights[i], reelWindowHeight, reelTopPosition, reelHeightForSpeedCalculation);
    } else {
      reels[i]->SetNewReelHeights(heights[i]);
    }
  }
}

void MassiveWaysReelController::Initialize(std::optional<int> reelHeight, const SymbolNames& reelStrips,
                                           const PaylinePatterns& paylinePatterns, std::vector<int> coldReelStops) {
  SetReelHeights(true);
  ReelController::Initialize(reelHeight, reelStrips, paylinePatterns, std::move(coldReelStops));
}

void MassiveWaysReelController::SetReelStops(const std::vector<int>& reelStops) {
  SetReelHeights(false);
  ReelController::SetReelStops(reelStops);
}

// The fall

void MassiveWaysReelController::CascadeReels(const SymbolNames& newSymbolWindow,
                                             const std::vector<std::vector<int>>& removedSymbols, float cascadeTime,
                                             float cascadeDelayTime, float cascadeStaggerTime,
                                             const Event<>& cascadeFinished, bool snap) {
  cascadeStartedDelay->PerformDelayAction({});
  float delay = cascadeDelayTime, lastDelay = cascadeDelayTime;
  const auto reels = Reels();
  for (size_t i = 0; i < std::min({reels.size(), removedSymbols.size(), newSymbolWindow.size()}); ++i) {
    // A reel that loses nothing takes no turn in the stagger. With a delay of 0.2, a stagger of
    // 0.1 and only reels 0 and 2 falling, they get 0.2 and 0.3; a cascadeTime of 0.5 then makes
    // the wait 0.8 seconds.
    if (!reels[i] || removedSymbols[i].empty()) continue;
    reels[i]->PerformCascade(newSymbolWindow[i], removedSymbols[i], snap ? 0 : cascadeTime, delay);
    lastDelay = delay;
    delay += cascadeStaggerTime;
  }
  if (!cascadeFinished) return;
  cascadeComplete = cascadeFinished;
  if (!Running()) return CompleteCascade();  // nobody sees it
  StartRoutine(WaitForCascade(cascadeTime > 0 ? lastDelay + cascadeTime : 0));
}

Routine MassiveWaysReelController::WaitForCascade(float seconds) {
  co_await Seconds(seconds);
  CompleteCascade();
}

void MassiveWaysReelController::CompleteCascade() {
  if (!cascadeComplete) return;
  // Taken out before the call, so that the callback can start another cascade and store its own.
  const Event<> complete = cascadeComplete.Take();
  cascadeCompletedDelay->PerformDelayAction({});
  complete();
}

void MassiveWaysReelController::SlamCascades() {
  // A wait that ran on would complete a later cascade too early.
  StopRoutines();
  cascadeComplete = {};
  cascadeSlammedDelay->PerformDelayAction({});
  for (const auto& reel : Reels()) {
    if (reel) reel->SlamCascade();
  }
}

// The wait ends with the scene. Who goes on behind it must not wait for ever.
void MassiveWaysReelController::OnDisabled() { CompleteCascade(); }

void DelayedSetMassiveWaysReelHeights::Perform() {
  for (size_t i = 0; i < std::min(reels.size(), reelHeights.size()); ++i) {
    if (!reels[i]) continue;
    reels[i]->SetNewReelHeights(reelHeights[i]);
    // A reel that stands has no landing ahead to bring the new height, so it snaps at once. The
    // call names Reel because MassiveWaysReel declares SnapToStop protected.
    if (reels[i]->IsIdle()) reels[i]->Reel::SnapToStop();
  }
  Finish();
}

}  // namespace Games::Shared
