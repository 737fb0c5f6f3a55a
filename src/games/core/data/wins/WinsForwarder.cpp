/*
 * Reads the wins of a spin out of the server's reply and raises events with the total and the
 * list. ForwardData() checks where the spin was played, then ParseWinTypes() goes through the
 * lists by kind, AddWinEntries() through the entries of one list, and GetWin() makes a record of
 * each. The last three are virtual, so a subclass can replace one step and keep the others. Each
 * call builds a new list.
 */
#include "WinsForwarder.h"

#include <charconv>

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<WinsForwarder> registeredWinsForwarder;

void WinsForwarder::Describe(Fields& fields) { fields(NAMED(sceneName, gameName, winsToIgnore)); }

// Whether the outcome belongs there. One that does not say belongs everywhere.
static bool WasPlayedIn(const std::string& name, const INetworkData& resultData, std::string_view path) {
  const INetworkData place = Find(resultData, path, DataType::String);
  return name.empty() || !place || place.GetStringData() == name;
}

INetworkData WinsForwarder::SpinResultOf(const INetworkData& resultData) const {
  const bool isOurs =
      WasPlayedIn(sceneName, resultData, "Location\\Scene") && WasPlayedIn(gameName, resultData, "Location\\Game");
  return isOurs ? Find(resultData, "SpinResult", DataType::Object) : INetworkData();
}

void WinsForwarder::ForwardData(const INetworkData& resultData) {
  const INetworkData spinResult = SpinResultOf(resultData);
  if (!spinResult) return;
  WinList wins;
  // Without Winnings no total is sent, yet the empty list still goes out.
  if (const INetworkData winnings = Find(spinResult, "Winnings", DataType::Object)) {
    ParseWinTypes(winnings, wins);
    if (const INetworkData total = Find(winnings, "Total", DataType::Int)) FireTotalWinReceived(total.GetLongData());
  }
  InvokeFowardWins(wins);
}

void WinsForwarder::ParseWinTypes(const INetworkData& winnings, WinList& winEntries) {
  // This is also the order of the finished list: payline wins come first, overlay wins last.
  static constexpr std::pair<const char*, WinType> lists[] = {{"PaylineWins", WinType::LineWin},
                                                              {"ScatterWins", WinType::ScatterWin},
                                                              {"WaysWins", WinType::WaysWin},
                                                              {"OverlayWins", WinType::OverlayWin}};
  for (const auto& [name, type] : lists) {
    // Goes by the list that an entry stands in. The record's own WinType comes from a field of the
    // entry and is not compared here.
    if (std::count(winsToIgnore.begin(), winsToIgnore.end(), type)) continue;
    if (const INetworkData wins = Find(winnings, name, DataType::Object)) AddWinEntries(winEntries, wins);
  }
}

void WinsForwarder::AddWinEntries(WinList& winEntries, const INetworkData& wins) {
  for (const INetworkData& win : wins.ChildData()) {
    if (const Counted<IWinData> entry = GetWin(win)) winEntries.push_back(entry);
  }
}

// Whoever shows the win looks there. Much larger numbers would overflow where cells are counted through all reels.
static bool IsInSomeWindow(const SymbolLocation& place) {
  // Both count from 0, so 999 is the last that passes.
  static constexpr int most = 1000;  // reels, and symbols on a reel
  return place.reel >= 0 && place.reel < most && place.row >= 0 && place.row < most;
}

Counted<IWinData> WinsForwarder::GetWin(const INetworkData& win) {
  if (!Is(win, DataType::Object)) return {};
  const std::string key = win.Name();
  int index;
  // The key is the win's index and must be a number up to its end: "3" gives 3, while "3a",
  // "Total" or an empty key is no win.
  const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), index);
  if (error != std::errc() || end != key.data() + key.size()) return {};

  const Counted<IWinData> entry = CreateWinEntry();
  entry->WinType = WinType(LongAt(win, "WinType"));
  entry->WinName = TextAt(win, "WinName");
  entry->WinIndex = index;
  entry->AwardValue = LongAt(win, "Amount");
  entry->BaseValue = LongAt(win, "BasePay");
  // 1 where the reply has no multiplier, so that multiplying by it changes nothing.
  entry->PayMultiplier = LongAt(win, "Mult", 1);
  entry->ProgressiveLevelName = TextAt(win, "ProgressiveLevelName");
  if (const INetworkData locations = Find(win, "Locations", DataType::Array)) {
    for (const INetworkData& location : locations.ChildData()) {
      // Two numbers are needed before they are read below. A bad place is dropped but its win is
      // kept, so a record may have fewer places than the reply, or none.
      if (!Is(location, DataType::IntArray) || location.ChildCount() < 2) continue;
      const SymbolLocation place{location[0].GetIntData(), location[1].GetIntData()};
      if (IsInSomeWindow(place)) entry->SymbolLocations.push_back(place);
    }
  }
  return entry;
}

}  // namespace Games::Shared
