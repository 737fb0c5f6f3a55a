/*
 * Turns the server's number for each reel into chips and works out on which cells they may lie.
 * ExtractData makes a chip without a row for each reel that has one, while the forwarders of the
 * base game report the cells they have taken. Either arrival calls SetOverlayPositions, and
 * AllDataRecevied holds only when both sides are there. SymbolQualifies then refuses the taken
 * cells. Where each cell is a reel of its own, the result is finally converted to a running cell
 * number.
 */
#include "ChipData.h"

#include <numeric>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<Match3OverlayDataForwarder> registeredMatch3OverlayDataForwarder;
static const Registered<Match3IndividualReelsOverlayDataForwarder> registeredMatch3IndividualReelsOverlayDataForwarder;

void Match3OverlayDataForwarder::Describe(Fields& fields) {
  OverlayDataForwarderBase::Describe(fields);
  fields(NAMED(notBaseCondition, baseGameOverlayForwarders, reelCount));
}

std::vector<DataForwardingSetting> Match3OverlayDataForwarder::ForwarderSettings() const {
  static constexpr char presence[] = "Modules\\PT\\Presence";
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings(presence);
  // Besides the outcome of a spin, the same presence list is read from the stored state of the
  // base game, under notBaseCondition.
  settings.push_back(
      {ServerCommands::GetMachineInfo, std::string("data\\machineStates\\Base\\data\\") + presence, notBaseCondition});
  return settings;
}

void Match3OverlayDataForwarder::OnStarted() {
  OverlayDataForwarderBase::OnStarted();
  for (const auto& other : baseGameOverlayForwarders) {
    if (!other) continue;
    other->OverlayPositionsCalculated.Add(this,
                                          &Match3OverlayDataForwarder::OverlayForwarderOnOverlayPositionsCalculated);
  }
}

void Match3OverlayDataForwarder::OverlayForwarderOnOverlayPositionsCalculated(
    const Counted<IOverlayDataParameters>& overlays) {
  // A forwarder that has no overlays still counts as received; otherwise the chips would wait for
  // it in vain.
  if (overlays) {
    additionalOverlayData.insert(additionalOverlayData.end(), overlays->OverlaySymbols.begin(),
                                 overlays->OverlaySymbols.end());
  }
  ++baseGameForwardersReceived;
  SetOverlayPositions();
}

bool Match3OverlayDataForwarder::AllDataRecevied() const {
  return OverlayDataForwarderBase::AllDataRecevied() &&
         baseGameForwardersReceived == static_cast<int>(baseGameOverlayForwarders.size());
}

void Match3OverlayDataForwarder::ResetDataRecevied() {
  OverlayDataForwarderBase::ResetDataRecevied();
  // The count and the collected cells belong to one round and go together. Cells left over would
  // block places in the next round.
  baseGameForwardersReceived = 0;
  additionalOverlayData.clear();
}

Counted<IOverlayDataParameters> Match3OverlayDataForwarder::ExtractData(const INetworkData& node) {
  if (!Is(node, DataType::IntArray)) return {};
  std::vector<int> presence = node.GetIntArrayData();
  if (static_cast<int>(presence.size()) > reelCount) presence = WithoutSurplus(presence);
  if (!OverlayData) OverlayData = MakeCounted<IOverlayDataParameters>();
  OverlayData->OverlaySymbols.clear();
  // With [0, 1, 0, 1, 1], chips are made for reels 1, 3 and 4. Row -1 marks a chip that has no
  // cell yet.
  for (int reel = 0; reel < static_cast<int>(presence.size()); ++reel) {
    if (presence[reel] <= 0) continue;
    OverlayData->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, -1, "Match3"));
  }
  // Must be set before SetOverlayPositions, which may find that this was the last piece of data.
  overlayDataReceived = true;
  SetOverlayPositions();
  return OverlayData;
}

// Reels that the game doesn't show have no chips: their zeros come first.
std::vector<int> Match3OverlayDataForwarder::WithoutSurplus(const std::vector<int>& presence) const {
  // With a window of 5 reels, [0, 0, 1, 0, 1, 1, 0] has a surplus of 2. The first two zeros are
  // dropped and [1, 0, 1, 1, 0] remains. Numbers other than 0 are kept, so with too few zeros the
  // list stays too long, which is logged, and it is returned all the same. An empty window drops
  // nothing.
  int surplus = symbolWindow.empty() ? 0 : static_cast<int>(presence.size() - symbolWindow.size());
  std::vector<int> kept;
  for (const int chip : presence) {
    if (chip != 0 || surplus-- <= 0) kept.push_back(chip);
  }
  if (static_cast<int>(kept.size()) != reelCount) {
    Platform::Log::Warning("!!WARNING: new overlay reels data does not match the reel count!!");
  }
  return kept;
}

bool Match3OverlayDataForwarder::SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest,
                                                 int symbolRowToTest, const Cells& locationsInUse) const {
  const bool isTaken = std::ranges::any_of(additionalOverlayData, [&](const Counted<IOverlaySymbolInfo>& other) {
    return other->WindowColumn == symbolColToTest && other->WindowRow == symbolRowToTest;
  });
  return !isTaken && OverlayDataForwarderBase::SymbolQualifies(prioritySymbolName, symbolColToTest, symbolRowToTest,
                                                               locationsInUse);
}

// Cell by cell

void Match3IndividualReelsOverlayDataForwarder::Describe(Fields& fields) {
  Match3OverlayDataForwarder::Describe(fields);
  fields(NAMED(columnHeights));
}

void Match3IndividualReelsOverlayDataForwarder::CalculateOverlayPositions() {
  // A former calculation may have left a running cell number in Column, so the real column is put
  // back before the base class calculates.
  for (const auto& chip : OverlayData->OverlaySymbols) chip->Column = chip->WindowColumn;
  Match3OverlayDataForwarder::CalculateOverlayPositions();
  for (const auto& chip : OverlayData->OverlaySymbols) {
    if (chip->WindowRow < 0) continue;
    // The cell number is the height of all columns before this one plus the row. With heights of 3
    // each, column 2 and row 1 give 3 + 3 + 1 = 7. The limit keeps the sum within the list when it
    // has fewer heights than there are columns.
    const size_t before = std::min(static_cast<size_t>(chip->WindowColumn), columnHeights.size());
    chip->Column = std::accumulate(columnHeights.begin(), columnHeights.begin() + static_cast<std::ptrdiff_t>(before),
                                   chip->WindowRow);
    chip->Row = 0;
  }
}

}  // namespace Games::Shared
