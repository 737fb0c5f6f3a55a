/*
 * Reads the server's list of wilds into cells with multipliers, and swaps a reel's symbol for a
 * named one. The two halves share no state, so either can be used alone.
 */
#include "ArrivingWilds.h"

#include "games/core/data/wins/PlaceAt.h"
#include "games/core/reels/Reel.h"
#include "games/core/reels/symbols/DynamicMultiplierSymbol.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

std::vector<ArrivingWild> ReadArrivingWilds(const INetworkData& list) {
  std::vector<ArrivingWild> wilds;
  if (!Is(list, DataType::ObjectArray)) return wilds;
  for (const INetworkData& each : list.ChildData()) {
    if (const auto place = PlaceAt(each, "Loc")) wilds.push_back({*place, static_cast<int>(LongAt(each, "Mult", 1))});
  }
  return wilds;
}

Ref<Symbol> BringWild(const Ref<IReel>& reel, int row, const std::string& symbolName, int multiplier) {
  const auto standard = reel.As<Reel>();
  // Rows run from 0 to ReelHeight() - 1, and a row without a mount is turned down before anything
  // spawns.
  if (!standard || row < 0 || row >= standard->ReelHeight() || !standard->GetSymbolMount(row)) return nullptr;
  standard->SpawnSymbol(row, symbolName);
  const Ref<Symbol> wild = standard->GetSymbol(row);
  const auto wearer = wild.As<DynamicMultiplierSymbol>();
  // A multiplier of 1 leaves the symbol as it spawned.
  if (wearer && multiplier > 1) wearer->SetupForMultiplier(multiplier);
  return wild;
}

}  // namespace Games::Shared
