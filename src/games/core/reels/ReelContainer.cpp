#include "ReelContainer.h"

#include "platform/Log.h"

namespace Games::Shared {

static const Registered<ReelContainer> registeredReelContainer;

void ReelContainer::Describe(Fields& fields) { fields(NAMED(symbolPool, reels, reelAudioPlayer, allowSlamQueue)); }

void ReelContainer::OnCreated() {
  if (!symbolPool) Platform::Log::Error("Error: Unable to use ReelContainer without SymbolPool.");
  std::erase(reels, nullptr);
  for (int i = 0; i < ReelCount(); ++i) reels[i]->reelIndex = i;
}

void ReelContainer::OnStarted() {
  for (const auto& reel : reels) {
    reel->SpinStarted.Add(this, &ReelContainer::IndividualReelStartedHandler);
    reel->SpinStopped.Add(this, &ReelContainer::IndividualReelStoppedHandler);
    reel->Slammed.Add(this, &ReelContainer::IndividualReelSlammedHandler);
    reel->Bounced.Add(this, &ReelContainer::IndividualReelBouncedHandler);
    reel->OnReelSpliceBegin.Add(this, &ReelContainer::IndividualReelSpliceBeginHandler);
  }
}

void ReelContainer::Initialize(int, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                               const std::vector<int>& coldReelStops) {
  if (reelStrips.size() != reels.size() || coldReelStops.size() != reels.size()) {
    Platform::Log::Error("Error: Invalid reel container initialization data.");
    return;
  }
  for (size_t i = 0; symbolPool && i < reels.size(); ++i) {
    reels[i]->Initialize(coldReelStops[i], *symbolPool, reelStrips[i], allowSlamQueue);
  }
  if (reelAudioPlayer) reelAudioPlayer->Init(this, paylinePatterns);
}

Ref<IReel> ReelContainer::Reel(int reelIndex) const {
  return reelIndex >= 0 && reelIndex < ReelCount() ? reels[reelIndex] : nullptr;
}

// The spin

void ReelContainer::PrepareSpin() {
  for (const auto& reel : reels) reel->PrepareSpin();
}

void ReelContainer::Spin() {
  for (const auto& reel : reels) reel->StartSpinProcess();
  // The first reel that spins: those before it may be held.
  const auto first =
      std::find_if(reels.begin(), reels.end(), [](const auto& reel) { return reel->CanTrackSpinTime(); });
  if (first == reels.end()) return;
  (*first)->AdjustSpinDurationForSplice();
  (*first)->TrackSpinTime(true, true);
}

void ReelContainer::StartNextReelTime(int stoppedReelIndex) {
  for (int i = 0; i < ReelCount(); ++i) {
    if (i == stoppedReelIndex || !reels[i]->CanTrackSpinTime()) continue;
    if (i > stoppedReelIndex) reels[i]->TrackSpinTime(true, true);
    return;  // one before it has yet to land: the reels land in order
  }
}

void ReelContainer::SetReelStops(const std::vector<int>& newReelStops) {
  if (newReelStops.size() != reels.size()) {
    Platform::Log::Error("Error: Invalid number of reel stops: " + std::to_string(newReelStops.size()));
    return;
  }
  const std::vector<int> stops = reelStops = newReelStops;  // a reel that lands may bring the next ones
  for (size_t i = 0; i < reels.size(); ++i) reels[i]->SetReelStop(stops[i]);
}

void ReelContainer::Slam() {
  if (!reelsSpinning || (!allowSlamQueue && !WillLand())) return;
  bool slammed = false;
  for (const auto& reel : reels) {
    if (reel->IsIdle()) continue;
    if (!std::exchange(slammed, true)) {
      for (const auto& each : reels) {
        if (!each->IsIdle() && !HasAny(each->State(), ReelState::Bouncing | ReelState::Slamming)) each->SnapToStop();
      }
      InvokeSlam(-1);
    }
    reel->SlamSpin(false, false, true);
  }
}

void ReelContainer::CancelSpin() {
  if (reelAudioPlayer) reelAudioPlayer->StopSpinSound();
  for (const auto& reel : reels) reel->CancelSpin();
  reelsSpinning = false;
  reelStops.clear();
}

void ReelContainer::SpinForever(bool spinForever, const std::vector<int>& reelIndices) {
  std::vector<int> held;
  if (reelIndices.empty()) {
    for (int i = 0; i < ReelCount(); ++i) {
      const ReelState state = reels[i]->State();
      if (reels[i]->IsSpinning() || Is(state, ReelState::Waiting) || Is(state, ReelState::Winding)) held.push_back(i);
    }
  } else {
    for (const int i : reelIndices) {
      if (i >= 0 && i < ReelCount() && reels[i]->IsSpinning()) held.push_back(i);
    }
  }
  for (const int i : held) {
    // Only the first goes on counting. The others count anew when those before them land.
    if (i != held.front() && (spinForever || !reelIndices.empty())) reels[i]->TrackSpinTime(false, true);
    SpinForever(spinForever, i);
  }
}

void ReelContainer::SpinForever(bool spinForever, int reelIndex) {
  if (reelIndex >= 0 && reelIndex < ReelCount()) reels[reelIndex]->SpinForever(spinForever);
}

bool ReelContainer::WillLand() const {
  const auto rests = [](const auto& reel) { return reel->IsIdle(); };
  return !std::all_of(reels.begin(), reels.end(), rests) &&
         std::all_of(reels.begin(), reels.end(), [&](const auto& reel) { return rests(reel) || reel->KnowsItsStop(); });
}

// What the reels tell

void ReelContainer::IndividualReelStartedHandler(int reelIndex) {
  if (!std::exchange(reelsSpinning, true)) {
    allHaveStarted = false;
    InvokeFirstReelStarted();
  }
  InvokeReelStarted(reelIndex);
  TellWhenAllHaveStarted();
}

// Reels that wind up together are all under way only some time after the last one has started.
void ReelContainer::Update() {
  if (reelsSpinning && !allHaveStarted && !Is(State(), ReelState::Stopped)) TellWhenAllHaveStarted();
}

void ReelContainer::TellWhenAllHaveStarted() {
  const bool noneWaits = std::none_of(reels.begin(), reels.end(), [](const auto& reel) {
    const ReelState state = reel->State();
    return Is(state, ReelState::PreparedForSpin) || Is(state, ReelState::Winding) || Is(state, ReelState::Waiting);
  });
  if (noneWaits) InvokeAllReelsStarted();
}

void ReelContainer::InvokeAllReelsStarted() {
  allHaveStarted = true;
  ReelContainerBase::InvokeAllReelsStarted();
}

void ReelContainer::IndividualReelSpliceBeginHandler(int reelIndex) {
  if (reelsSpinning) StartNextReelTime(reelIndex);
}

void ReelContainer::IndividualReelSlammedHandler(int reelIndex) {
  if (!reelsSpinning) return;
  InvokeSlam(reelIndex);
  StartNextReelTime(reelIndex);
}

// A reel that was slammed has not started the clock of the next one, which may have been held instead of landing too.
static void KeepNextReelCounting(const std::vector<Ref<Reel>>& reels, int landedReel) {
  const auto next = std::find_if(reels.begin(), reels.end(), [](const auto& reel) { return reel->CanTrackSpinTime(); });
  if (next != reels.end() && (*next)->ReelIndex() > landedReel) (*next)->TrackSpinTime(true, false);
}

void ReelContainer::IndividualReelBouncedHandler(int reelIndex) {
  if (!reelsSpinning) return;
  InvokeReelBounced(reelIndex);
  KeepNextReelCounting(reels, reelIndex);
}

void ReelContainer::IndividualReelStoppedHandler(int reelIndex) {
  InvokeReelStopped(reelIndex);
  if (!std::all_of(reels.begin(), reels.end(), [](const auto& reel) { return reel->IsIdle(); })) {
    return KeepNextReelCounting(reels, reelIndex);
  }
  reelsSpinning = false;
  reelStops.clear();
  InvokeAllReelsStopped();
}

}  // namespace Games::Shared
