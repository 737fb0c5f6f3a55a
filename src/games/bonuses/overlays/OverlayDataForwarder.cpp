#include "OverlayDataForwarder.h"

#include <charconv>

#include "BestRow.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<OverlayDataForwarder> registeredOverlayDataForwarder;

void OverlayDataForwarderBase::Describe(Fields& fields) {
  fields(NAMED(symbolPriorities));
  fields("symbolWindowForwarderObject", symbolWindowForwarder);
}

void OverlayDataForwarderBase::OnStarted() {
  if (symbolWindowForwarder) {
    symbolWindowForwarder->DataReceived.Add(this, &OverlayDataForwarderBase::OnSymbolWindowReceived);
  }
}

void OverlayDataForwarderBase::ForwardData(const INetworkData& networkData) {
  if (const auto overlays = ExtractData(networkData)) InvokeForwardOverlayData(overlays);
}

void OverlayDataForwarderBase::OnSymbolWindowReceived(const SymbolNames& window) {
  symbolWindowDataReceived = true;
  symbolWindow = window;
  SetOverlayPositions();
}

void OverlayDataForwarderBase::SetOverlayPositions() {
  if (!AllDataRecevied()) return;
  CalculateOverlayPositions();
  ReportOverlaysOffTheWindow();
  OverlayPositionsCalculated(OverlayData);
}

bool OverlayDataForwarderBase::ReelContainsOverlay(int reelIndexToCheck) const {
  if (!OverlayData) return false;
  const auto& overlays = OverlayData->OverlaySymbols;
  return std::any_of(overlays.begin(), overlays.end(),
                     [&](const auto& overlay) { return overlay->Column == reelIndexToCheck; });
}

// Those named first have the first choice.
void OverlayDataForwarderBase::CalculateOverlayPositions() {
  Cells used;
  for (const auto& overlay : OverlayData->OverlaySymbols) PlaceOnBestSymbol(*overlay, used);
}

void OverlayDataForwarderBase::PlaceOnBestSymbol(IOverlaySymbolInfo& overlay, Cells& used) const {
  const int reel = overlay.Column;
  if (reel < 0 || reel >= static_cast<int>(symbolWindow.size())) return;
  const auto row = BestRow(symbolPriorities, symbolWindow[reel].size(), [&](const std::string& priority, int each) {
    return SymbolQualifies(priority, reel, each, used);
  });
  if (!row) return;
  used.emplace_back(reel, *row);
  overlay.SetRow(*row);
}

bool OverlayDataForwarderBase::SymbolQualifies(const std::string& prioritySymbolName, int symbolColToTest,
                                               int symbolRowToTest, const Cells& locationsInUse) const {
  return prioritySymbolName.find(symbolWindow[symbolColToTest][symbolRowToTest]) != std::string::npos &&
         !std::count(locationsInUse.begin(), locationsInUse.end(), std::pair(symbolColToTest, symbolRowToTest));
}

// They stay in the list, as the server has sent it. Nobody finds a symbol for them.
void OverlayDataForwarderBase::ReportOverlaysOffTheWindow() const {
  for (const auto& overlay : OverlayData->OverlaySymbols) {
    const int reel = overlay->WindowColumn, row = overlay->WindowRow;
    const bool exists =
        reel >= 0 && reel < static_cast<int>(symbolWindow.size()) && row < static_cast<int>(symbolWindow[reel].size());
    if (exists) continue;
    Platform::Log::Warning("The overlay \"" + overlay->OverlayName + "\" lies off the symbol window, on reel " +
                           std::to_string(reel) + ", row " + std::to_string(row) + ".");
  }
}

// As most games are sent them

void OverlayDataForwarder::Describe(Fields& fields) {
  OverlayDataForwarderBase::Describe(fields);
  fields(NAMED(mathDeterminedPositions, overlayNodeName));
}

void OverlayDataForwarder::CalculateOverlayPositions() {
  if (!mathDeterminedPositions) OverlayDataForwarderBase::CalculateOverlayPositions();
}

Counted<IOverlayDataParameters> OverlayDataForwarder::ExtractData(const INetworkData& data) {
  const INetworkData node = Find(data, overlayNodeName, DataType::Object);
  if (!node) return {};
  if (!OverlayData) OverlayData = MakeCounted<IOverlayDataParameters>();
  OverlayData->OverlaySymbols.clear();
  ReadOverlays(node);
  overlayDataReceived = true;
  SetOverlayPositions();
  return OverlayData;
}

void OverlayDataForwarder::ReadOverlays(const INetworkData& node) {
  const char* const positions = mathDeterminedPositions ? "MathPosition" : "PresentationPosition";
  if (const INetworkData reels = Find(node, positions, DataType::Object)) {
    for (const INetworkData& reel : reels.ChildData()) ReadReel(reel);
  }
}

static bool IsList(const INetworkData& data) { return Is(data, DataType::Array) || Is(data, DataType::StringArray); }

void OverlayDataForwarder::ReadReel(const INetworkData& reel) {
  const std::string name = reel.Name();
  int column = 0;
  const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), column);
  if (error != std::errc() || end != name.data() + name.size()) {
    Platform::Log::Warning("The server names overlays for a reel \"" + name + "\", which is no number.");
    return;
  }
  if (!IsList(reel)) return;
  int row = 0;
  for (const INetworkData& cell : reel.ChildData()) ReadCell(column, row++, cell);
}

void OverlayDataForwarder::ReadCell(int column, int row, const INetworkData& cell) {
  auto& overlays = OverlayData->OverlaySymbols;
  if (IsList(cell)) {
    for (const INetworkData& overlay : cell.ChildData()) {
      if (!Is(overlay, DataType::String)) continue;
      overlays.push_back(MakeCounted<IOverlaySymbolInfo>(column, row, overlay.GetStringData()));
    }
  } else if (Is(cell, DataType::String) && !cell.GetStringData().empty()) {
    overlays.push_back(MakeCounted<IOverlaySymbolInfo>(column, -1, cell.GetStringData()));
  }
}

}  // namespace Games::Shared
