/*
 * Reads the server's nodes for the respins into cells, orb values by base game reel, and strips,
 * then tells the listeners. HoldAndRespinDataForwarder fills the cells that the lookups of its
 * base class search, and GrandaVeloRespinsLockedReelsConditional counts the locked ones whenever
 * that data arrives. HoldAndRespinSymbolValuesForwarder keeps its values by strip position, so
 * questions about a visible row first go through the current reel stops and the strip length. Each
 * store is updated before its event is raised, so a listener can query the forwarder at once.
 */
#include "HoldAndRespinData.h"

#include <charconv>

#include "games/core/data/wins/PlaceAt.h"
#include "games/core/legacyreels/LegacyReel.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<HoldAndRespinDataForwarder> registeredHoldAndRespinDataForwarder;
static const Registered<HoldAndRespinBaseGameObjectContainer> registeredHoldAndRespinBaseGameObjectContainer;
static const Registered<HoldAndRespinSymbolValuesForwarder> registeredHoldAndRespinSymbolValuesForwarder;
static const Registered<HoldAndRespinReelStripsDataForwarder> registeredHoldAndRespinReelStripsDataForwarder;
static const Registered<GrandaVeloRespinsLockedReelsConditional> registeredGrandaVeloRespinsLockedReelsConditional;

static int NumberAt(const INetworkData& node, std::string_view key, int otherwise) {
  return static_cast<int>(LongAt(node, key, otherwise));
}

template <class T>
static const T& OneOf(const std::vector<T>& list) {
  // The list must not be empty; the callers check that first.
  return list[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(list.size())))];
}

// The cells

IHoldAndRespinSymbolInfo HoldAndRespinDataForwarder::ExtractSymbolInfo(const INetworkData& node) const {
  // The names shift here: the server's ReelIndex is the cell's Position, and its ReelStripIndex
  // becomes our ReelIndex. A missing ReelIndex reads as cell 0, a missing lock as unlocked, and a
  // missing Location keeps -1, -1.
  IHoldAndRespinSymbolInfo cell;
  const INetworkData locked = Find(node, "Locked", DataType::Bool);
  cell.Locked = locked && locked.GetBoolData();
  cell.Position = NumberAt(node, "ReelIndex", 0);
  cell.ProgressiveAward = NumberAt(node, "ProgIndex", -1);
  cell.ReelIndex = NumberAt(node, "ReelStripIndex", -1);
  cell.ReelStop = NumberAt(node, "ReelStop", -1);
  cell.Value = LongAt(node, "CreditValue");
  cell.Location = PlaceAt(node, "Location").value_or(cell.Location);
  return cell;
}

void HoldAndRespinDataForwarder::ForwardData(const INetworkData& node) {
  HoldAndRespinParameters parameters;
  parameters.GamesPlayed = NumberAt(node, "GamesPlayed", 0);
  parameters.GamesRemaining = NumberAt(node, "GamesRemaining", 0);
  parameters.SpinsAwarded = NumberAt(node, "SpinsAwarded", 0);
  parameters.TotalHoldRespinWin = LongAt(node, "TotalBonusWin");
  if (const INetworkData positions = Find(node, "WindowPositions", DataType::ObjectArray)) {
    for (const INetworkData& each : positions.ChildData()) {
      parameters.WindowPositionSymbols.push_back(ExtractSymbolInfo(each));
    }
  }
  // Replaces the whole list, so a reply without WindowPositions leaves no cells. This comes before
  // DataReceived, whose listeners may ask for cells.
  cells = parameters.WindowPositionSymbols;
  CurrentParameters = parameters;
  DataReceived(parameters);
}

// Returns a copy. The default lock is used only for a cell that was not named; a known cell keeps
// its own.
static IHoldAndRespinSymbolInfo CellOr(const IHoldAndRespinSymbolInfo* cell, bool lockedDefault) {
  if (cell) return *cell;
  IHoldAndRespinSymbolInfo unknown;
  unknown.Locked = lockedDefault;
  return unknown;
}

IHoldAndRespinSymbolInfo HoldAndRespinDataForwarder::GetInfoForSymbol(int position, bool lockedDefault) const {
  return CellOr(CellAt(position), lockedDefault);
}

IHoldAndRespinSymbolInfo HoldAndRespinDataForwarder::GetInfoForBaseGameSymbol(int reel, int row,
                                                                              bool lockedDefault) const {
  return CellOr(CellAt(SymbolLocation{reel, row}), lockedDefault);
}

// Draws from all cells with a worth, locked ones too, and clears the lock on the copy alone. With
// none to draw from, the result is an empty cell of value 0.
IHoldAndRespinSymbolInfo HoldAndRespinDataForwarder::GetRandomUnlockedInfo() const {
  Cells worthSomething;
  std::ranges::copy_if(cells, std::back_inserter(worthSomething), &IHoldAndRespinSymbolInfo::HasWorth);
  IHoldAndRespinSymbolInfo one = worthSomething.empty() ? IHoldAndRespinSymbolInfo() : OneOf(worthSomething);
  one.Locked = false;
  return one;
}

bool HoldAndRespinDataForwarder::OrbExistsAndLockedAtBaseGamePosition(int reel, int row) const {
  // Looks at every cell with this location, so a locked one is found even behind an unlocked one.
  // CellAt would stop at the first.
  return std::ranges::any_of(cells, [&](const auto& cell) {
    return cell.Locked && cell.Location == SymbolLocation{reel, row};
  });
}

// The strips of the base game

void HoldAndRespinSymbolValuesForwarder::ForwardData(const INetworkData& node) {
  if (node) {
    const std::vector<INetworkData> reels = node.ChildData();
    // A node without reels keeps the earlier values unless alwaysClearSymbolValues is set.
    if (!reels.empty() || alwaysClearSymbolValues) SymbolValues.clear();
    for (const INetworkData& reel : reels) {
      const std::string name = reel.Name();
      // Stays -1 when the name does not begin with a number, and such a child is skipped. Of two
      // children for the same reel, the first is kept.
      int index = -1;
      std::from_chars(name.data(), name.data() + name.size(), index);
      if (index < 0 || SymbolValues.contains(index)) continue;
      // Creates the entry even if no array follows. GetSymbolData treats such an empty reel like a
      // missing one.
      auto& orbs = SymbolValues[index];
      if (!Is(reel, DataType::ObjectArray)) continue;
      for (const INetworkData& orb : reel.ChildData()) {
        orbs.push_back({.ProgressiveAward = NumberAt(orb, "ProgIndex", -1),
                        .ReelStop = NumberAt(orb, "StripPositionIndex", 0),
                        .Value = LongAt(orb, "CreditValue")});
      }
    }
  }
  // Raised even without a node, so listeners then get the values already held.
  DataReceived(SymbolValues);
}

// Handles both kinds of reel. A length of 0 means that the strip is unknown, and GetReelStopForRow
// then does not wrap.
int HoldAndRespinBaseGameObjectContainer::StripLength(const Ref<IReelContainer>& reels, int reelIndex) {
  const Ref<IReel> reel = reels && reelIndex >= 0 ? reels->Reel(reelIndex) : nullptr;
  if (const auto driven = reel.As<Reel>()) return static_cast<int>(driven->ReelStrip().size());
  const auto ring = reel.As<LegacyReel>();
  return ring ? static_cast<int>(ring->ReelStrip().size()) : 0;
}

int HoldAndRespinSymbolValuesForwarder::GetReelStopForRow(int reelIndex, int rowIndex) const {
  if (!baseGameObjects || !baseGameObjects->reelStopDataForwarder) return -1;
  const std::vector<int>& stops = baseGameObjects->reelStopDataForwarder->ReelStops();
  if (reelIndex < 0 || reelIndex >= static_cast<int>(stops.size())) return -1;
  // The strip is a ring: with length 32 and stop 30, row 1 is place 31 and row 2 comes round to 0.
  // One subtraction is enough as long as the stop lies on the strip and the row is no greater than
  // its length.
  const int place = stops[reelIndex] + rowIndex;
  const int length =
      HoldAndRespinBaseGameObjectContainer::StripLength(baseGameObjects->BaseGameReelContainer, reelIndex);
  return length == 0 || place < length ? place : place - length;
}

// Always gives something to show. An orb at that stop is preferred, then a random one of the same
// reel, whose ReelStop may differ from the one asked for.
IHoldAndRespinSymbolData HoldAndRespinSymbolValuesForwarder::GetSymbolData(int reelIndex, int reelStop) const {
  const auto reel = SymbolValues.find(reelIndex);
  if (reel != SymbolValues.end() && !reel->second.empty()) {
    const auto there = std::ranges::find(reel->second, reelStop, &IHoldAndRespinSymbolData::ReelStop);
    return there != reel->second.end() ? *there : OneOf(reel->second);
  }
  std::vector<IHoldAndRespinSymbolData> all;
  for (const auto& [index, orbs] : SymbolValues) all.insert(all.end(), orbs.begin(), orbs.end());
  // Only the coin value is borrowed from another reel. The award stays -1, so a jackpot is never
  // carried over to a reel without orbs of its own.
  return {.ProgressiveAward = -1, .ReelStop = 0, .Value = all.empty() ? 0 : OneOf(all).Value};
}

std::optional<IHoldAndRespinSymbolData> HoldAndRespinSymbolValuesForwarder::GetReelSymbolData(int reelIndex,
                                                                                              int rowIndex) const {
  const int stop = GetReelStopForRow(reelIndex, rowIndex);
  // Empty only when the stop is unknown. A value here does not prove that an orb lies there, since
  // GetSymbolData may pick at random; ReelLocationHasValue tells that.
  return stop < 0 ? std::nullopt : std::optional(GetSymbolData(reelIndex, stop));
}

bool HoldAndRespinSymbolValuesForwarder::LocationHasValue(int reelIndex, int reelStop) const {
  const auto reel = SymbolValues.find(reelIndex);
  return reel != SymbolValues.end() &&
         std::ranges::count(reel->second, reelStop, &IHoldAndRespinSymbolData::ReelStop) > 0;
}

bool HoldAndRespinSymbolValuesForwarder::ReelLocationHasValue(int reelIndex, int rowIndex) const {
  return LocationHasValue(reelIndex, GetReelStopForRow(reelIndex, rowIndex));
}

// The strips of the cells

void HoldAndRespinReelStripsDataForwarder::ForwardData(const INetworkData& node) {
  if (!node) return;
  // The rows are set even when the strips are missing, but listeners hear of it only once strips
  // have been read.
  reelInfo.Rows = numberOfRows;
  const INetworkData strips = Find(node, "Strips");
  if (!strips) return;
  reelInfo.ReelStrips = ReadSymbolNames(strips);
  InvokeDataReceived();
}

// How many are locked

void GrandaVeloRespinsLockedReelsConditional::Describe(Fields& fields) {
  fields(NAMED(holdAndRespinDataForwarder, comparison, lockedReelsCount));
}

// The condition is evaluated only when data arrives, so without a forwarder it keeps its initial
// state.
void GrandaVeloRespinsLockedReelsConditional::OnStarted() {
  if (!holdAndRespinDataForwarder) return;
  holdAndRespinDataForwarder->DataReceived.Add(this, &GrandaVeloRespinsLockedReelsConditional::CountLockedReels);
}

void GrandaVeloRespinsLockedReelsConditional::CountLockedReels(
    const HoldAndRespinDataForwarder::HoldAndRespinParameters& parameters) {
  // Counts in the parameters passed along, which hold the same cells as the forwarder at that
  // moment.
  const auto locked = std::ranges::count(parameters.WindowPositionSymbols, true, &IHoldAndRespinSymbolInfo::Locked);
  SetPasses(ComparisonTypeUtils::Compare(comparison, static_cast<int>(locked), lockedReelsCount));
}

}  // namespace Games::Shared
