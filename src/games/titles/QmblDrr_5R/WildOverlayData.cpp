/*
 * Reads from the server's state which symbols lie over which reel and row, and hands them on as
 * one list. The first forwarder holds the list of the latest state and drops it when a spin
 * begins. The second also keeps a list for each bet index, stored after a spin and brought back
 * when the bet changes.
 */
#include "WildOverlayData.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::QmblDrr_5R {

using namespace DataForwarderUtility;

static const Registered<QODOverlayDataForwarder> registeredQODOverlayDataForwarder;
static const Registered<QodWIldOverlayDataForwarder> registeredQodWIldOverlayDataForwarder;

void QODOverlayDataForwarder::Describe(Fields& fields) {
  OverlayDataForwarder::Describe(fields);
  fields(NAMED(overlayType));
}

// Only a spin changes what lies there.
void QODOverlayDataForwarder::PreDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command)) ResetDataRecevied();
}

void QODOverlayDataForwarder::ResetDataRecevied() {
  OverlayData = {};
  OverlayDataForwarder::ResetDataRecevied();
}

Counted<IOverlaySymbolInfo> QODOverlayDataForwarder::FirstOn(int reel) const {
  if (!OverlayData) return {};
  const auto found =
      std::ranges::find_if(OverlayData->OverlaySymbols, [&](const auto& each) { return each->Column == reel; });
  return found == OverlayData->OverlaySymbols.end() ? nullptr : *found;
}

// The first name of a row counts. Where nothing lies, an empty list stands, or null.
OverlaysOfSpin QODOverlayDataForwarder::Parse(const INetworkData& state) const {
  const bool areWilds = overlayType == OverlayType::WildOverlays;
  const INetworkData reels = Find(state, areWilds ? "WildOverlays" : "FutureMultiplierOverlays", DataType::Object);
  if (!reels) return {};
  const auto overlays = MakeCounted<IOverlayDataParameters>();
  for (const INetworkData& reel : reels.ChildData()) {
    // A reel's name is its column as a decimal number; stoi throws if it does not begin with one.
    const int column = std::stoi(reel.Name());
    int row = 0;
    for (const INetworkData& cell : reel.ChildData()) {
      if (Is(cell, DataType::StringArray)) {
        const std::string name = cell.GetStringArrayData().front();
        overlays->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(column, row, name));
      }
      // Counted for empty cells too, so the rows stay right: null, a list, null gives one symbol
      // at row 1.
      ++row;
    }
  }
  return overlays;
}

OverlaysOfSpin QODOverlayDataForwarder::ExtractData(const INetworkData& state) {
  OverlayData = Parse(state);
  // Without reels the old list is gone, but nothing is marked as received.
  if (!OverlayData) return {};
  overlayDataReceived = true;
  SetOverlayPositions();
  return OverlayData;
}

// For each bet

void QodWIldOverlayDataForwarder::Describe(Fields& fields) {
  KeptForEachBet::Describe(fields);
  fields(NAMED(stateName));
  fields.Formerly("savedStatesData", savedStateForwarder);
}

std::optional<OverlaysOfSpin> QodWIldOverlayDataForwarder::ReadState(const INetworkData& savedState) const {
  // A state that is absent gives a null list, not an empty optional, so the bet still gets an
  // entry.
  return Parse(Find(savedState, stateName + "\\FutureMultState"));
}

void QodWIldOverlayDataForwarder::AllDataForwarded(const std::string& command) {
  if (Integration::IsSpin(command)) Keep(currentBetIndex, OverlayData);
}

OverlaysOfSpin QodWIldOverlayDataForwarder::Overlays() const {
  const OverlaysOfSpin* const left = StateAt(currentBetIndex);
  return left ? *left : nullptr;
}

void QodWIldOverlayDataForwarder::SetCurrentBetIndex(int index, bool invokeData) {
  // A negative index keeps the current bet and just loads its list again.
  if (index >= 0) currentBetIndex = index;
  OverlayData = Overlays();
  // Listeners get an empty list instead of null for a bet without overlays.
  if (invokeData) DataReceived(OverlayData ? OverlayData : MakeCounted<IOverlayDataParameters>());
}

}  // namespace Games::QmblDrr_5R
