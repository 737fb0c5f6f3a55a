#pragma once

#include "games/core/data/IDataForwarder.h"
#include "games/core/data/wins/IWinData.h"
#include "games/core/reels/IReelContainer.h"

// Wilds that come by themselves: the server names their cells, and the game shows how they get there.
namespace Games::Shared {

// One of them, and how many times its wins pay.
struct ArrivingWild {
  SymbolLocation Location;
  int Multiplier = 1;
};

// Those of a list such as [{ "Loc": [3, 1], "Mult": 5 }], by reel and row. Entries without a cell are left out.
std::vector<ArrivingWild> ReadArrivingWilds(const INetworkData& list);

// Puts a wild in the place of what the reel shows there, at once. It wears its multiplier if such a symbol can wear
// one. Empty where the reel has no such row, or its symbols can't change.
Ref<Symbol> BringWild(const Ref<IReel>& reel, int row, const std::string& symbolName, int multiplier = 1);

}  // namespace Games::Shared
