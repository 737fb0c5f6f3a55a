#include "ReelController.h"

#include "base/commands/play/Machines.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<ReelController> registeredReelController;

void ReelController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, useSharedReelStops, saveSharedReelStops, paylinesForwarder, reelStripsForwarder,
               reelStopsForwarder, coldStopsForwarder));
}

void ReelController::OnCreated() {
  if (paylinesForwarder) {
    paylinesForwarder->PaylinesChanged.Add(this, &ReelController::PaylinesForwarder_PaylinesChanged);
  }
  if (reelStripsForwarder) reelStripsForwarder->DataReceived.Add(this, &ReelController::OnReelStripsReceived);
  if (reelStopsForwarder) reelStopsForwarder->DataReceived.Add(this, &ReelController::OnReelStopsReceived);
}

void ReelController::OnEnabled() {
  if (!hasBeenInitialized || !useSharedReelStops || sharedReelStops.empty()) return;
  SetReelStops(sharedReelStops);
  CancelSpin();
}

// What the forwarders bring is kept until all of the reply is there.

void ReelController::PaylinesForwarder_PaylinesChanged(const PaylinePatterns& newPaylines) {
  parsedPatterns = newPaylines;
  requireReInitialization = true;
}

void ReelController::OnReelStripsReceived(const IReelInfo& info) {
  parsedStrips = info.ReelStrips;
  reelRows = info.Rows;
  requireReInitialization = true;
}

void ReelController::OnReelStopsReceived(const std::vector<int>& reelStops) {
  savedLastReelStops = reelStops;
  reelStopsReceived = true;
}

void ReelController::AllDataForwarded(const std::string& command) {
  const bool stopsReceived = std::exchange(reelStopsReceived, false);
  if (command == ServerCommands::GetMachineInfo || requireReInitialization) {
    const bool useColdStops = savedLastReelStops.empty() && coldStopsForwarder;
    Initialize(reelRows, parsedStrips, parsedPatterns,
               useColdStops ? coldStopsForwarder->ReelStops() : savedLastReelStops);
  } else if (stopsReceived) {
    SetReelStops(savedLastReelStops);
  }
}

void ReelController::Initialize(std::optional<int> reelHeight, const SymbolNames& reelStrips,
                                const PaylinePatterns& paylinePatterns, std::vector<int> coldReelStops) {
  // Where one of them lacks its strip, all stay as they were. A game that should open so doesn't.
  const bool isWhole = std::ranges::none_of(reelStrips, [](const auto& strip) { return strip.empty(); });
  if (!reelHeight || reelStrips.empty() || !isWhole) return;
  if (coldReelStops.empty()) {
    for (const auto& strip : reelStrips) {
      coldReelStops.push_back(Random::Shared().Range(0, static_cast<int>(strip.size())));
    }
  }
  reelContainer->Initialize(*reelHeight, reelStrips, paylinePatterns, coldReelStops);
  hasBeenInitialized = true;
  requireReInitialization = false;
}

void ReelController::SetReelStops(const std::vector<int>& reelStops) {
  if (saveSharedReelStops) sharedReelStops = reelStops;
  reelContainer->SetReelStops(reelStops);
}

bool ReelController::IsSpinning() const {
  const ReelState state = reelContainer->State();
  return !Is(state, ReelState::Stopped) && !Is(state, ReelState::None);
}

bool ReelController::Slam() {
  if (!IsSpinning()) return false;
  reelContainer->Slam();
  return true;
}

void ReelController::SnapSymbolWindow(const SymbolNames& newSymbolWindow,
                                      const std::vector<int>& aboveReelStopOffsets) {
  for (int i = 0; i < reelContainer->ReelCount(); ++i) {
    reelContainer->Reel(i)->SnapSymbolWindow(newSymbolWindow.at(i),
                                             aboveReelStopOffsets.empty() ? 0 : aboveReelStopOffsets.at(i));
  }
}

void ReelController::CascadeReels(const SymbolNames&, const std::vector<std::vector<int>>&, float, float, float,
                                  const Event<>& cascadeFinished, bool) {
  SlamCascades();
  cascadeFinished();
}

void ReelController::SlamCascades() {
  Platform::Log::Warning(
      "REEL CASCADING NOT IMPLEMENTED FOR STANDARD REELS, PLEASE IMPLEMENT OR USE MASSIVE WAYS REELS");
}

}  // namespace Games::Shared
