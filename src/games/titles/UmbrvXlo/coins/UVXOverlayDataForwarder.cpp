/*
 * Turns the network data of a section into a list of coins, each with its column, row and name.
 * The general overlay forwarder does the reading, except for cells that hold a list of names,
 * which are spread over rows here.
 */
#include "UVXOverlayDataForwarder.h"

#include <fmt/format.h>

#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::UmbrvXlo {

using namespace DataForwarderUtility;

static const Registered<UVXOverlayDataForwarder> registeredUVXOverlayDataForwarder;

void UVXOverlayDataForwarder::Describe(Fields& fields) {
  OverlayDataForwarder::Describe(fields);
  fields(NAMED(showDebug));
}

Counted<IOverlayDataParameters> UVXOverlayDataForwarder::ExtractData(const INetworkData& data) {
  overlayNodeName.clear();  // it is handed the overlays themselves, whatever content says
  const auto overlays = OverlayDataForwarder::ExtractData(data);
  if (!showDebug || !overlays) return overlays;
  for (const auto& coin : overlays->OverlaySymbols) {
    Platform::Log::Write(Platform::LogLevel::Log, fmt::format("{} info.OverlayName {} : {} : {}", Owner().name,
                                                              coin->OverlayName, coin->Column, coin->Row));
  }
  return overlays;
}

void UVXOverlayDataForwarder::ReadCell(int column, int row, const INetworkData& cell) {
  // A list at column 2, row 0 with "VS" and "Null" gives "VS" at row 0 and "Null" at row 1; an
  // empty list adds nothing.
  if (!Is(cell, DataType::StringArray)) return OverlayDataForwarder::ReadCell(column, row, cell);
  for (const std::string& name : cell.GetStringArrayData()) {
    OverlayData->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(column, row++, name));
  }
}

}  // namespace Games::UmbrvXlo
