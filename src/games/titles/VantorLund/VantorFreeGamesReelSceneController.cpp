/*
 * Runs free games in which a spin turns either the main reels or, for a respin, the separate
 * respin reels; RespinDataForwarder holds the cells that decide which. When a saved game is
 * loaded, the state of each cell is rebuilt in reelPowerHitData from the saved data and the stops
 * of the last reply. The next PerformPlay sends that state along once, and later spins go without
 * it.
 */
#include "VantorFreeGamesReelSceneController.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <charconv>

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "platform/Log.h"

namespace Games::VantorLund {

using namespace Integration;

static const Registered<VantorFreeGamesReelSceneController> registeredVantorFreeGamesReelSceneController;

static constexpr char powerHitItem[] = "PowerHit";

void VantorFreeGamesReelSceneController::Describe(Fields& fields) {
  FreeGamesPowerHitScene::Describe(fields);
  fields(NAMED(RespinReelController, RespinDataForwarder, ReelStopForwarder));
  fields.Formerly("freeGamesParametersForwarder", freeGamesForwarder);
}

// The spin

std::vector<Ref<IReelController>> VantorFreeGamesReelSceneController::ReelControllers() const {
  // No cells to respin means a normal spin of the main reels.
  if (RespinDataForwarder->ReelsToSpin.empty()) return {reelController};
  return {RespinReelController.As<IReelController>()};
}

// The server knows by itself how the respins go on. Only who comes back in the middle of them tells how they stand.
bool VantorFreeGamesReelSceneController::PerformPlay() {
  // Comes before any change, so a refused play leaves the respin queue and the request data
  // untouched.
  if (reelController->IsSpinning() || RespinReelController->IsSpinning()) return false;
  powerhitRNG = {};  // other scenes send a seed in the place of that
  auto& sentWithSpin = GameController::Instance()->RequestManager().AdditionalRequestData;
  // The request data outlive a spin, so an item sent with the last one would go out again.
  sentWithSpin.erase(powerHitItem);
  RespinDataForwarder->SetupForNextSpin();
  if (powerhitDataRecieved) sentWithSpin[powerHitItem] = GetRespinPowerhitData();
  // Cleared only now, because GetRespinPowerhitData still reads it.
  powerhitDataRecieved = false;
  return ReelSceneController::PerformPlay();
}

bool VantorFreeGamesReelSceneController::Slam() {
  const bool slammed = reelController->Slam();
  // The main reels are slammed in a statement of their own, so both controllers get the call
  // whatever the first one returns.
  return RespinReelController->Slam() || slammed;
}

void VantorFreeGamesReelSceneController::ProcessError(const INetworkData& error) {
  const bool isSpin = IsSpin(DataForwarderUtility::TextAt(error, "command"));
  FreeGamesPowerHitScene::ProcessError(error);
  // Other commands can fail too, but only a failed spin concerns the respins.
  if (isSpin) RespinDataForwarder->SpinRefused();
}

std::vector<std::vector<Ref<Symbol>>> VantorFreeGamesReelSceneController::GetSymbolWindow() const {
  // The main reels give the window even when the respin reels have turned.
  return reelController->ReelContainer()->DisplayingSymbols();
}

bool VantorFreeGamesReelSceneController::NoFreeGamesRemaining() const {
  // Marked cells keep the feature open after the last free game, as their respins are still to
  // come.
  return FreeGamesPowerHitScene::NoFreeGamesRemaining() && RespinDataForwarder->OverlayLocations.empty();
}

// Coming back

// The stops of a respin are those of its cells, in their order.
void VantorFreeGamesReelSceneController::TakeStops(const Cells& cells, bool isRespin) {
  const std::vector<int>& stops = ReelStopForwarder->ReelStops();
  // For cells 2, 5 and 7 with stops 10, 4 and 8, cell 5 gets 4. Where one list is longer, its
  // surplus is ignored.
  for (size_t i = 0; i < std::min(cells.size(), stops.size()); ++i) reelPowerHitData[cells[i]] = {isRespin, stops[i]};
}

// What was saved is older than the last reply, whose stops are those of the cells that were to spin then.
void VantorFreeGamesReelSceneController::OnPowerHitGameLoaded(const std::string& feature,
                                                              const INetworkData& powerhitData,
                                                              const INetworkData& persistentData) {
  if (const INetworkData reels = powerhitData["GameData"]["ReelData"]) {
    for (const INetworkData& reel : reels.ChildData()) {
      const std::string name = reel.Name();
      const char* const end = name.data() + name.size();
      int cell = 0;
      const auto read = std::from_chars(name.data(), end, cell);
      // The whole name has to be a number: "12" is cell 12, while "12a" and an empty name are
      // skipped.
      if (read.ec != std::errc() || read.ptr != end) continue;
      reelPowerHitData[cell] = {ValueOr(reel["RespinReel"], false), ValueOr(reel["ReelStop"], 0)};
    }
    const INetworkData next = powerhitData["GameData"]["NextReelsToSpin"];
    // Without saved cells the list is empty, which GetRespinPowerhitData takes to mean that the
    // last spin turned all reels.
    lastSpunReels = next ? next.GetIntArrayData() : Cells();
    TakeStops(lastSpunReels, true);
    const int all = reelController->ReelContainer()->ReelCount();
    if (std::ranges::any_of(reelPowerHitData,
                            [all](const auto& each) { return each.first < 0 || each.first >= all; })) {
      // This only reports; loading goes on with the same data.
      Platform::Log::Error("Respins were saved of cells that there are not:\n" +
                           DebugReelPowerhitData(reelPowerHitData) + DebugNextReelsToSpin(lastSpunReels));
    }
    // Comes after the saved stops and those of the last reply are merged, so listeners get the
    // final state.
    InvokePowerhitDataRecieved();
  }
  FreeGamesPowerHitScene::OnPowerHitGameLoaded(feature, powerhitData, persistentData);
}

std::string VantorFreeGamesReelSceneController::DebugReelPowerhitData(const CellStates& cells) {
  std::string lines;
  for (const auto& [cell, state] : cells) {
    lines += fmt::format("Reel Index: {}\tRespin Reel: {}\tReel Stop: {}\n", cell, state.RespinReel ? "True" : "False",
                         state.ReelStop);
  }
  return lines;
}

std::string VantorFreeGamesReelSceneController::DebugNextReelsToSpin(const Cells& cells) {
  return fmt::format("Reels to spin next: {}", fmt::join(cells, ", "));
}

void VantorFreeGamesReelSceneController::InvokePowerhitDataRecieved() {
  powerhitDataRecieved = true;
  OnPowerhitDataRecieved(reelPowerHitData);
}

INetworkData VantorFreeGamesReelSceneController::GetRespinPowerhitData() {
  if (RespinDataForwarder->OverlayLocations.empty()) {
    // With no marked cells the respins are over, and the states go too, so that they can't mix
    // with those of a later round.
    reelPowerHitData.clear();
    return PowerHitServerRequestData::ClearPowerHitData();
  }
  if (lastSpunReels.empty()) {
    Cells all(ReelStopForwarder->ReelStops().size());
    for (size_t cell = 0; cell < all.size(); ++cell) all[cell] = static_cast<int>(cell);
    // The last reply was a full spin: with 15 stops, cells 0 to 14 each take their own, and none
    // counts as a respin.
    TakeStops(all, false);
  } else if (lastSpunReels.size() == ReelStopForwarder->ReelStops().size()) {
    // Other counts mean that the stops don't belong to these cells, so the known ones are kept.
    TakeStops(lastSpunReels, true);
  }
  std::vector<INetworkData> reels;
  for (const auto& [cell, state] : reelPowerHitData) {
    // OnPowerHitGameLoaded reads the same names back, and the cell from the object's name, so both
    // have to change together.
    reels.push_back(ObjectData(std::to_string(cell),
                               {BoolData("RespinReel", state.RespinReel), IntData("ReelStop", state.ReelStop)}));
  }
  PowerHitFlows::Items gameData = {ObjectData("ReelData", reels)};
  auto next = RespinDataForwarder->CheckNextInQueue();
  // Right after loading, the cells due now may no longer be in the queue; ReelsToSpin has them
  // then. If neither applies, the entry is left out.
  if (!next && powerhitDataRecieved) next = RespinDataForwarder->ReelsToSpin;
  if (next) gameData.push_back(IntArrayData("NextReelsToSpin", *next));
  return PowerHitFlows::WithNextId(gameData);
}

}  // namespace Games::VantorLund
