/*
 * Turns the server's result into one list of wins for both sections, once the positions of their
 * coins are known. Result and positions may come in either order: ForwardData keeps the result,
 * and each position handler calls ForwardWhatWaits. While the wins are parsed, readSection tells
 * CreateWinEntry and AddWinEntries whose wins they are.
 */
#include "UVXWinsForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::UmbrvXlo {

using namespace DataForwarderUtility;
using enum UVXConstants::ReelSection;

static const Registered<UVXWinsForwarder> registeredUVXWinsForwarder;

void UVXWinsForwarder::Describe(Fields& fields) {
  OverlayWinForwarderBase::Describe(fields);
  fields(NAMED(zoziduOverlayDataForwarder, duvodOverlayDataForwarder));
}

void UVXWinsForwarder::OnStarted() {
  if (zoziduOverlayDataForwarder) {
    zoziduOverlayDataForwarder->OverlayPositionsCalculated.Add(this,
                                                               &UVXWinsForwarder::OnZoziduOverlayPositionsCalculated);
  }
  if (duvodOverlayDataForwarder) {
    duvodOverlayDataForwarder->OverlayPositionsCalculated.Add(this,
                                                              &UVXWinsForwarder::OnDuvodOverlayPositionsCalculated);
  }
}

void UVXWinsForwarder::PreDataForwarded(const std::string& command) {
  OverlayWinForwarderBase::PreDataForwarded(command);
  // Positions from an earlier command must not count for the new one.
  zoziduOverlayPostionsReceived = duvodOverlayPostionsReceived = false;
}

bool UVXWinsForwarder::PositionsReceived() const {
  // A section without a forwarder counts as received, since nothing would ever arrive for it.
  return (zoziduOverlayPostionsReceived || !zoziduOverlayDataForwarder) &&
         (duvodOverlayPostionsReceived || !duvodOverlayDataForwarder);
}

void UVXWinsForwarder::OnZoziduOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& positions) {
  zoziduOverlayData = positions;
  zoziduOverlayPostionsReceived = true;
  ForwardWhatWaits();
}

void UVXWinsForwarder::OnDuvodOverlayPositionsCalculated(const Counted<IOverlayDataParameters>& positions) {
  duvodOverlayData = positions;
  duvodOverlayPostionsReceived = true;
  ForwardWhatWaits();
}

void UVXWinsForwarder::ForwardData(const INetworkData& resultData) {
  // Kept before the check, so that the result is still there when the positions come later.
  winData = resultData;
  if (!PositionsReceived()) return;
  const INetworkData spinResult = SpinResultOf(resultData);
  if (!spinResult) return;
  const INetworkData winnings = Find(spinResult, "Winnings");
  WinList wins;
  for (const auto& [name, section] : {std::pair("ZoziduGame", ZOZIDU), std::pair("DuvodGame", DUVOD)}) {
    // Set before parsing, because the entries take their section and coins from it. Wins of ZOZIDU
    // come first in the list.
    readSection = section;
    if (const INetworkData own = Find(winnings, name, DataType::Object)) ParseWinTypes(own, wins);
  }
  // Cleared before the wins go out, so the same result does not count as waiting any more.
  zoziduOverlayPostionsReceived = duvodOverlayPostionsReceived = false;
  winData = {};
  InvokeFowardWins(wins);
}

Counted<IWinData> UVXWinsForwarder::CreateWinEntry() {
  const auto entry = MakeCounted<UVXWinEntry>();
  entry->ReelSection = readSection == ZOZIDU ? "Zozidu" : "Duvod";
  return entry;
}

// The server knows the reels of the coins that win, and their rows only where it has placed them itself. Each coin
// serves once.
static void MoveToCoins(IWinData& win, std::vector<Counted<IOverlaySymbolInfo>> coins) {
  // A Progressive win takes any coin with Prog in its name; other wins need the exact name.
  const auto isMeant = [&](const Counted<IOverlaySymbolInfo>& coin) {
    return win.WinName == "Progressive" ? coin->OverlayName.find("Prog") != std::string::npos
                                        : coin->OverlayName == win.WinName;
  };
  for (SymbolLocation& location : win.SymbolLocations) {
    const auto coin = std::find_if(coins.begin(), coins.end(), isMeant);
    // With no matching coin left, the remaining places keep the rows they came with.
    if (coin == coins.end()) return;
    location.row = (*coin)->Row;
    // The coins were passed by value, so this leaves the stored overlay data whole.
    coins.erase(coin);
  }
}

void UVXWinsForwarder::AddWinEntries(WinList& winEntries, const INetworkData& wins) {
  const size_t before = winEntries.size();
  WinsForwarder::AddWinEntries(winEntries, wins);
  const auto& coins = readSection == ZOZIDU ? zoziduOverlayData : duvodOverlayData;
  // Only entries added by this call are moved: with 3 before and 5 after, those at 3 and 4.
  // Earlier ones may belong to the other section. Without coin data the rows stay as they are.
  for (size_t i = before; coins && i < winEntries.size(); ++i) {
    if (winEntries[i]->WinType == WinType::OverlayWin) MoveToCoins(*winEntries[i], coins->OverlaySymbols);
  }
}

}  // namespace Games::UmbrvXlo
