/*
 * Spins and stops the cells of the free games, and finds the symbols that move in a win. What a
 * spin does depends on ReelsToSpin: when it is empty the base class handles the whole set,
 * otherwise the cells it names start together and land one after another. It therefore has to be
 * filled before PrepareSpin, and still be the same when the stops arrive, since these are matched
 * to it by position. The controller passes the stops on once a whole reply has been forwarded.
 */
#include "VantorRespinReels.h"

#include "base/commands/play/Machines.h"
#include "games/core/media/GameLayerAudio.h"

namespace Games::VantorLund {

static const Registered<VantorRespinReelContainer> registeredVantorRespinReelContainer;
static const Registered<VantorRespinReelController> registeredVantorRespinReelController;
static const Registered<VantorRespinSymbolAnimationController> registeredVantorRespinSymbolAnimationController;

void VantorRespinReelContainer::Describe(Fields& fields) {
  IndividualReelContainer::Describe(fields);
  fields(NAMED(respinDataForwarder, respinReelContainer, respinSubsymbolSmartSound, reelSceneController, firstCellTime,
               nextCellTime));
}

void VantorRespinReelContainer::OnEnabled() {
  IndividualReelContainer::OnEnabled();
  // A ClipId below 0 means that nothing is loaded, so each load is matched by one unload in
  // OnDisabled.
  if (respinSubsymbolSmartSound && ClipId < 0) {
    ClipId = GameLayerAudio::Grouping().LoadAudioClip(respinSubsymbolSmartSound);
  }
  if (!reelSceneController) return;
  reelSceneController->OnPowerhitDataRecieved.AddUnique(this, &VantorRespinReelContainer::OnPowerhitDataRecieved);
}

void VantorRespinReelContainer::OnDisabled() {
  IndividualReelContainer::OnDisabled();
  if (ClipId >= 0) GameLayerAudio::Grouping().UnloadAudioClip(std::exchange(ClipId, -1));
  if (!reelSceneController) return;
  reelSceneController->OnPowerhitDataRecieved.Remove(this, &VantorRespinReelContainer::OnPowerhitDataRecieved);
}

// The spin

void VantorRespinReelContainer::PrepareSpin() {
  if (!ReelsToSpin().empty()) {
    for (const auto& reel : reels) {
      reel->locked = !Contains(ReelsToSpin(), reel->ReelIndex());
      // With ReelsToSpin {7, 4}, cell 7 gets firstCellTime and cell 4 nextCellTime, while the
      // cells not named are locked. A negative time leaves the duration of the reel as it is.
      const float time = reel->ReelIndex() == ReelsToSpin().front() ? firstCellTime : nextCellTime;
      if (time >= 0) reel->SetSpinDuration(time);
    }
  }
  IndividualReelContainer::PrepareSpin();
}

void VantorRespinReelContainer::Spin() {
  allReelsSlammed = slammedSmartSoundPlayed = false;
  if (ReelsToSpin().empty()) return IndividualReelContainer::Spin();
  // A copy, so that the lines below don't depend on the list staying as it is while reels start.
  const Cells spinning = ReelsToSpin();
  for (const int cell : spinning) {
    if (reels.at(cell)->Owner().ActiveInScene()) reels[cell]->StartSpinProcess();
  }
  reels[spinning.front()]->AdjustSpinDurationForSplice();
  // Only the time of the first cell runs from the start. StartNextReelTime sets off the others,
  // each when one before it has stopped.
  reels[spinning.front()]->TrackSpinTime(true, true);
}

// The cells of a respin land in the order in which the server has named them.
void VantorRespinReelContainer::StartNextReelTime(int stoppedReelIndex) {
  if (ReelsToSpin().empty()) return IndividualReelContainer::StartNextReelTime(stoppedReelIndex);
  // The cell that has just stopped is left out, as it might still say that it can be timed. With
  // {7, 4, 9}, the stop of 7 starts the time of 4, or that of 9 if 4 can't be timed any more.
  const auto next = std::ranges::find_if(
      ReelsToSpin(), [&](int cell) { return cell != stoppedReelIndex && reels.at(cell)->CanTrackSpinTime(); });
  if (next != ReelsToSpin().end()) reels[*next]->TrackSpinTime(true, false);
}

// In a respin the grid keeps its symbols, and otherwise the cells over it keep theirs.
void VantorRespinReelContainer::SetReelStops(const std::vector<int>& stops) {
  if (ReelsToSpin().empty()) {
    if (!respinReelContainer) IndividualReelContainer::SetReelStops(stops);
  } else if (respinReelContainer && stops.size() == ReelsToSpin().size()) {
    reelStops = stops;
    const Cells spinning = ReelsToSpin();  // a reel that lands may end the respin
    for (size_t i = 0; i < spinning.size(); ++i) reels.at(spinning[i])->SetReelStop(stops[i]);
  }
}

void VantorRespinReelContainer::InvokeSlam(int reelIndex) {
  // An index of -1 means all reels at once; hurrying a single one leaves each marked cell its own
  // sound.
  if (reelIndex == -1) allReelsSlammed = true;
  IndividualReelContainer::InvokeSlam(reelIndex);
}

void VantorRespinReelContainer::IndividualReelStartedHandler(int reelIndex) {
  IndividualReelContainer::IndividualReelStartedHandler(reelIndex);
  if (const auto reel = reels.at(reelIndex).As<VantorReel>()) reel->EnableSubSymbol(false);
}

// Whoever has been hurried hears one for all.
void VantorRespinReelContainer::IndividualReelStoppedHandler(int reelIndex) {
  IndividualReelContainer::IndividualReelStoppedHandler(reelIndex);
  const auto reel = reels.at(reelIndex).As<VantorReel>();
  if (!reel || !Contains(respinDataForwarder->OverlayLocations, reelIndex)) return;
  // The exchange runs only after all reels were hurried. If three marked cells then land, the
  // first finds false and is heard, and the other two find true. Spin resets both flags.
  const bool isHeard = !allReelsSlammed || !std::exchange(slammedSmartSoundPlayed, true);
  if (isHeard && ClipId >= 0) GameLayerAudio::Grouping().PlayClip(ClipId);
  reel->EnableSubSymbol(true);
}

// Coming back

void VantorRespinReelContainer::EnableReelParent(int reelIndex, bool enable) {
  // This also enables or disables the reel underneath, and that is when a VantorReel takes the
  // symbol from below or leaves its own there.
  if (SceneObject* const parent = reels.at(reelIndex)->Owner().Parent()) parent->SetActive(enable);
}

void VantorRespinReelContainer::OnPowerhitDataRecieved(const CellStates& cells) {
  for (const auto& [cell, state] : cells) {
    // Both sets of cells can listen to the same event, so each picks the states of its own kind.
    if (state.RespinReel != respinReelContainer || !Reel(cell)) continue;
    // The cell is shown before its stop is set, because a VantorReel that is enabled first takes
    // over the symbol from below.
    if (respinReelContainer) EnableReelParent(cell, true);
    reels[cell]->SetReelStop(state.ReelStop);
  }
}

void VantorRespinReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  fields(NAMED(respinDataForwarder));
}

void VantorRespinReelController::AllDataForwarded(const std::string& command) {
  // Read and cleared in one go, so that a later reply without stops doesn't set the old ones
  // again.
  const bool stopsReceived = std::exchange(reelStopsReceived, false);
  if (command == ServerCommands::GetMachineInfo || requireReInitialization) {
    Initialize(reelRows, parsedStrips, parsedPatterns, GetColdReelStops().value_or(std::vector<int>()));
  } else if (stopsReceived) {
    SetReelStops(savedLastReelStops);
  }
}

std::optional<std::vector<int>> VantorRespinReelController::GetColdReelStops() const {
  if (savedLastReelStops.empty()) return std::nullopt;
  // One stop for each strip means that the whole grid has spun, and nothing has to be filled in.
  if (savedLastReelStops.size() == parsedStrips.size()) return savedLastReelStops;
  std::vector<int> stops;
  for (const auto& strip : parsedStrips) {
    stops.push_back(strip.empty() ? 0 : Random::Shared().Range(0, static_cast<int>(strip.size())));
  }
  const Cells& spinning = respinDataForwarder->ReelsToSpin;
  for (size_t i = 0; i < std::min(spinning.size(), savedLastReelStops.size()); ++i) {
    // After a respin only the named cells have a known stop. With 15 strips, ReelsToSpin {4, 7}
    // and saved stops {12, 30}, cells 4 and 7 get 12 and 30, and the other 13 keep the random
    // ones.
    if (static_cast<size_t>(spinning[i]) < stops.size()) stops[spinning[i]] = savedLastReelStops[i];
  }
  return stops;
}

// Wins

void VantorRespinSymbolAnimationController::Describe(Fields& fields) {
  SymbolAnimationController::Describe(fields);
  fields(NAMED(respinReelContainer, numberOfRows));
}

Ref<Symbol> VantorRespinSymbolAnimationController::GetSymbol(const SymbolLocation& location) const {
  // Cells count down each column: reel 2, row 1 is cell 7 when there are three rows.
  const int cell = location.row + numberOfRows * location.reel;
  if (respinReelContainer && respinReelContainer->Reel(cell)) {
    const auto& reel = respinReelContainer->reels[cell];
    if (reel->Owner().ActiveInScene()) return reel->GetSymbol(0);
  }
  return SymbolAnimationController::GetSymbol(location);
}

}  // namespace Games::VantorLund
