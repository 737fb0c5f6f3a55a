/*
 * Keeps the reels from heldFrom on spinning until they are let go. SetReelStops finds the first
 * waiting reel in the forwarder's info, so that info has to be there before the stops are. After
 * that PickAReelController moves the limit through HoldFrom, and the overrides of SpinForever and
 * Slam keep other callers from landing what lies behind it. PrepareSpin and CancelSpin lift the
 * limit.
 */
#include "PickAReelReelContainer.h"

#include "PickAReelReelController.h"
#include "engine/input/Collider2D.h"

namespace Games::Shared {

static const Registered<PickAReelReelContainer> registeredPickAReelReelContainer;
static const Registered<PickAReelReelAudioPlayer> registeredPickAReelReelAudioPlayer;

void PickAReelReelContainer::Describe(Fields& fields) {
  ReelContainer::Describe(fields);
  fields(NAMED(pickAReelDataForwarder));
}

void PickAReelReelContainer::PrepareSpin() {
  HoldFrom(-1);
  slamsLater = false;
  ReelContainer::PrepareSpin();
}

void PickAReelReelContainer::CancelSpin() {
  HoldFrom(-1);
  ReelContainer::CancelSpin();
}

void PickAReelReelContainer::SetReelStops(const std::vector<int>& newReelStops) {
  ReelContainer::SetReelStops(newReelStops);
  if (PickAReelReelController::Instance() && !Is(State(), ReelState::Stopped)) {
    HoldFrom(pickAReelDataForwarder->Info()->Next(0));
  }
  // Only after HoldFrom, so that a slam put off until now lands just the reels that do not wait.
  if (std::exchange(slamsLater, false)) Slam();
}

void PickAReelReelContainer::HoldFrom(int reelIndex) {
  // Gathered while IsHeld still goes by the old limit. Of 5 reels held from 2, HoldFrom(4) frees 2
  // and 3, and HoldFrom(-1) frees 2, 3 and 4.
  std::vector<int> freed;
  for (int i = 0; i < ReelCount(); ++i) {
    if (IsHeld(i) && (reelIndex < 0 || i < reelIndex)) freed.push_back(i);
  }
  heldFrom = std::min(reelIndex, ReelCount());
  Hold();
  // Calls the base class, past the filter of the override. An empty list would stand for all
  // reels, hence the check.
  if (!freed.empty()) ReelContainer::SpinForever(false, freed);
}

// A touch would land them.
void PickAReelReelContainer::Hold() {
  for (int i = 0; i < ReelCount(); ++i) {
    if (IsHeld(i)) ReelContainer::SpinForever(true, i);
    if (const auto area = reels[i]->Get<Collider2D>()) area->SwitchOn(!IsHeld(i));
  }
}

// Those that had yet to start when the reply came could not be held.
void PickAReelReelContainer::InvokeAllReelsStarted() {
  Hold();
  ReelContainer::InvokeAllReelsStarted();
}

void PickAReelReelContainer::SpinForever(bool spinForever, const std::vector<int>& reelIndices) {
  if (heldFrom < 0 || spinForever) return ReelContainer::SpinForever(spinForever, reelIndices);
  // With heldFrom at 2, an empty list becomes 0 and 1, and a list of 1 and 3 becomes 1. If nothing
  // is left the call is dropped, since an empty list would mean all reels.
  std::vector<int> free;
  for (int i = 0; i < heldFrom; ++i) {
    if (reelIndices.empty() || std::ranges::count(reelIndices, i)) free.push_back(i);
  }
  if (!free.empty()) ReelContainer::SpinForever(false, free);
}

void PickAReelReelContainer::SpinForever(bool spinForever, int reelIndex) {
  if (spinForever || !IsHeld(reelIndex)) ReelContainer::SpinForever(spinForever, reelIndex);
}

void PickAReelReelContainer::Slam() {
  if (!reelsSpinning) return;
  // The reels do not yet know where to land, so SetReelStops makes up for the slam; PrepareSpin
  // forgets one that is still open.
  if (!WillLand()) {
    slamsLater = true;
  } else if (heldFrom < 0) {
    ReelContainer::Slam();
  } else {
    for (int i = 0; i < heldFrom; ++i) reels[i]->SlamSpin(true, true, true);
  }
}

// The sound of the reels

void PickAReelReelAudioPlayer::Describe(Fields& fields) {
  ReelAudioPlayer::Describe(fields);
  fields(NAMED(pickAReelDataForwarder));
}

void PickAReelReelAudioPlayer::PlayReelBounceSound(int reelIndex) {
  if (!pickAReelDataForwarder->Info()->Contains(reelIndex)) ReelAudioPlayer::PlayReelBounceSound(reelIndex);
}

}  // namespace Games::Shared
