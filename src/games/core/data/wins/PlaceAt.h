#pragma once

#include "IWinData.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

// The place in the symbol window that stands at the path as [reel, row]. Nothing where there is none.
inline std::optional<SymbolLocation> PlaceAt(const Integration::INetworkData& data, std::string_view path) {
  const Integration::INetworkData cell = DataForwarderUtility::Find(data, path, Integration::DataType::IntArray);
  if (!cell || cell.ChildCount() < 2) return std::nullopt;
  const std::vector<int> place = cell.GetIntArrayData();
  return SymbolLocation{place[0], place[1]};
}

}  // namespace Games::Shared
