/*
 * Turns the server's answer about the versus feature into typed data and hands it to listeners
 * through events. Each of the four forwarders picks out its own part, and they differ when that
 * part is missing: the feature data keeps its earlier values, the respin stops and the section's
 * wins go out as empty lists, and the wild overlays send nothing.
 */
#include "UVXVSFeatureForwarders.h"

#include <charconv>

#include "games/core/data/DataForwarderUtility.h"

namespace Games::UmbrvXlo {

using namespace DataForwarderUtility;

static const Registered<UVXVSFeatureDataForwarder> registeredUVXVSFeatureDataForwarder;
static const Registered<UVXVSFeatureRespinReelStopForwarder> registeredUVXVSFeatureRespinReelStopForwarder;
static const Registered<UVXVSFeatureWildOverlayDataForwarder> registeredUVXVSFeatureWildOverlayDataForwarder;
static const Registered<UVXVSFeatureWinsForwarder> registeredUVXVSFeatureWinsForwarder;

void UVXVSFeatureDataForwarder::ForwardData(const INetworkData& networkData) {
  if (!Is(networkData, DataType::Object)) return;
  // The present value serves as the fallback, so a number left out of an answer keeps what it was.
  const auto read = [&]<class T>(const char* name, T& number) { number = T(LongAt(networkData, name, number)); };
  IVSFeatureParameters& data = VSFeatureData;
  if (const INetworkData initiated = Find(networkData, "InitiatedFromFreeGames", DataType::Bool)) {
    data.InitiatedFromFreeGames = initiated.GetBoolData();
  }
  read("NumberOfRespins", data.NumberOfRespins);
  read("SelectionIndex", data.SelectionIndex);
  read("TotalBaseGameWin", data.TotalBaseGameWin);
  read("TotalBonusWin", data.TotalBonusWin);
  read("VSGamesAwarded", data.VSGamesAwarded);
  read("VSGamesRemaining", data.VSGamesRemaining);
  read("VSGamesUsed", data.VSGamesUsed);
  DataReceived(data);
}

void UVXVSFeatureRespinReelStopForwarder::ForwardData(const INetworkData& networkData) {
  // Built anew for each answer, so that no stops are left over from an earlier feature.
  IVSFeatureRespinParameters parameters;
  const INetworkData spins = Find(networkData, "PreviousReelStops", DataType::Array);
  for (const INetworkData& stops : spins ? spins.ChildData() : std::vector<INetworkData>()) {
    if (Is(stops, DataType::IntArray)) parameters.RespinReelStops.push_back(stops.GetIntArrayData());
  }
  // Sent even when the list is empty; that is how UVXVSRespinReelsConditional gets its count back
  // to 0.
  DataReceived(parameters);
}

// The wilds

// As overlays are sent, reel by reel and row by row. A list may go on into the rows below.
static std::vector<SymbolLocation> WildsOf(const INetworkData& spin) {
  std::vector<SymbolLocation> wilds;
  const INetworkData reels = Find(spin, "MathPosition", DataType::Object);
  for (const INetworkData& reel : reels ? reels.ChildData() : std::vector<INetworkData>()) {
    const std::string name = reel.Name();
    int column = 0;
    // A reel's name has to begin with its column number: "2" gives column 2. A name that does not
    // is skipped.
    if (std::from_chars(name.data(), name.data() + name.size(), column).ec != std::errc()) continue;
    if (!Is(reel, DataType::Array) && !Is(reel, DataType::StringArray)) continue;
    int row = 0;
    for (const INetworkData& cell : reel.ChildData()) {
      // Each entry in a cell is one wild, going down from the cell's own row: two entries in the
      // cell of row 1 give rows 1 and 2. A cell of another type adds no wild.
      const int names = Is(cell, DataType::StringArray) ? cell.ChildCount() : 0;
      for (int i = 0; i < names; ++i) wilds.push_back({column, row + i});
      // Moves on by one for each cell, however many entries it had, because the row is the cell's
      // place in the reel.
      ++row;
    }
  }
  return wilds;
}

void UVXVSFeatureWildOverlayDataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData last = Find(networkData, "WildOverlays", DataType::Object);
  if (!last) return;
  IUVXWildOverlayDataParameters parameters;
  const INetworkData previous = Find(networkData, "RespinResults\\PreviousWildOverlays", DataType::ObjectArray);
  for (const INetworkData& spin : previous ? previous.ChildData() : std::vector<INetworkData>()) {
    // A spin without wilds still gets its empty list, or the later ones would move up and no
    // longer match their spins.
    parameters.WildOverlayInfo.push_back(WildsOf(spin));
  }
  // The latest overlays go last. After two previous spins they are at index 2 of three.
  parameters.WildOverlayInfo.push_back(WildsOf(last));
  DataReceived(parameters);
}

// The wins

void UVXVSFeatureWinsForwarder::Describe(Fields& fields) {
  WinsForwarder::Describe(fields);
  fields(NAMED(reelSectionName));
}

void UVXVSFeatureWinsForwarder::ForwardData(const INetworkData& resultData) {
  const INetworkData spinResult = SpinResultOf(resultData);
  // Without a spin result nobody is told, and listeners keep their last wins.
  if (!spinResult) return;
  WinList wins;
  const INetworkData section = Find(spinResult, "Winnings\\" + reelSectionName, DataType::Object);
  if (section) ParseWinTypes(section, wins);
  // A section that has won nothing still sends its empty list, so that
  // UVXVSReelSectionWinConditional does not compare with an old total.
  InvokeFowardWins(wins);
}

// The sum is kept in whole numbers, so a draw can be found by plain equality. An empty list gives
// 0.
std::int64_t UVXVSFeatureWinsForwarder::TotalOf(const WinList& wins) {
  std::int64_t total = 0;
  for (const auto& win : wins) total += win->AwardValue;
  return total;
}

}  // namespace Games::UmbrvXlo
