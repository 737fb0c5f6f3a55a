#pragma once

#include "base/INetworkData.h"

namespace Games::Shared {

// Names of symbols, reel by reel: the whole strips, or the window that shows.
using SymbolNames = std::vector<std::vector<std::string>>;

// A reel without a list of names stays empty.
SymbolNames ReadSymbolNames(const Integration::INetworkData& reels);

}  // namespace Games::Shared
