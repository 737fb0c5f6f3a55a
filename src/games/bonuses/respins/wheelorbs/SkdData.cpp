/*
 * Turns the server's replies into the cells and flags that reels and music read. ForwardData first
 * takes the spin result, which may replace the cell records, then marks the cells that led into
 * the bonus, then settles what a full grid pays. Each replacement drops the flags on the old
 * records, so wheels and triggering cells are kept aside and marked again. Changing that order
 * would mark or count records of the reply before.
 */
#include "SkdData.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/AnyLongAt.h"

namespace Games::Shared {

using namespace DataForwarderUtility;
using namespace Integration;

static const Registered<SkdSymbolDataForwarder> registeredSkdSymbolDataForwarder;
static const Registered<SkdDataForwarder> registeredSkdDataForwarder;
static const Registered<SkdFreeGamesParametersForwarder> registeredSkdFreeGamesParametersForwarder;

static constexpr char bonus[] = "HoldAndRespin";

// Narrowed to int, so this is for indices and counts. Amounts are read with the 64-bit readers
// instead.
static int NumberAt(const INetworkData& node, std::string_view path, int otherwise = 0) {
  return static_cast<int>(AnyLongAt(node, path, otherwise));
}

// A flag that is missing or of another type counts as false.
static bool FlagAt(const INetworkData& node, std::string_view path) {
  const INetworkData flag = Find(node, path, DataType::Bool);
  return flag && flag.GetBoolData();
}

static bool Contains(const std::vector<int>& numbers, int number) { return std::ranges::count(numbers, number) > 0; }

static std::vector<int> NumbersAt(const INetworkData& node, std::string_view path) {
  const INetworkData numbers = Find(node, path, DataType::IntArray);
  return numbers ? numbers.GetIntArrayData() : std::vector<int>();
}

// One cell

// What an orb pays stands in one of several places, by what it holds.
static std::int64_t ValueOf(const INetworkData& symbol, int progressiveLevel) {
  const std::int64_t jackpot = AnyLongAt(symbol, "OrbProperties\\Progressive\\Total");
  // With a jackpot level the total decides, whatever else the symbol carries.
  if (progressiveLevel >= 0) return jackpot;
  const std::int64_t value = AnyLongAt(symbol, "Value");
  // A missing Value ends the search here. One that is present but zero leads on to the credit, or
  // to the jackpot if there is no credit either.
  if (value != 0 || !Find(symbol, "Value")) return value;
  if (!Find(symbol, "OrbProperties\\Credit\\Value")) return jackpot;
  // A credit of 500 with a multiplier of 3 gives 1500; without a multiplier it stays 500.
  return AnyLongAt(symbol, "OrbProperties\\Credit\\Value") * AnyLongAt(symbol, "OrbProperties\\Multiplier\\Value", 1);
}

SkdSymbolData::SkdSymbolData(const INetworkData& symbol) {
  Locked = FlagAt(symbol, "Locked");
  Position = NumberAt(symbol, "Position");
  ReelIndex = NumberAt(symbol, "ReelIndex");
  ReelStop = NumberAt(symbol, "ReelStop");
  // Minus 1 means no jackpot, since 0 is a level of its own. It has to be read before the value,
  // which depends on it.
  ProgressiveAward = NumberAt(symbol, "OrbProperties\\Progressive\\Index", -1);
  HasWheel = bool(Find(symbol, "OrbProperties\\Spin\\Value"));
  Value = ValueOf(symbol, ProgressiveAward);
}

// The records are built anew, so pointers from SymbolAt and flags set later do not outlive a
// reply. Listeners are called here, before SkdDataForwarder has marked landed, presented and
// triggering cells.
void SkdSymbolDataForwarder::ForwardData(const INetworkData& symbols) {
  SymbolData.clear();
  for (const INetworkData& symbol : symbols.ChildData()) SymbolData.emplace_back(symbol);
  DataReceived(SymbolData);
}

// The bonus

std::vector<DataForwardingSetting> SkdDataForwarder::ForwarderSettings() const {
  using namespace ServerCommands;
  return {{GetMachineInfo, "data", respinCondition},
          {GetSpinResult, "data", respinCondition},
          {GetCheatSpinResult, "data", respinCondition}};
}

SkdSymbolRecords& SkdDataForwarder::SymbolData() const { return symbolDataForwarder->SymbolData; }

SkdSymbolData* SkdDataForwarder::SymbolAt(int cell) const {
  return cell >= 0 && cell < static_cast<int>(SymbolData().size()) ? &SymbolData()[static_cast<size_t>(cell)] : nullptr;
}

// Gives the Position of each cell, which is what ForwardSpinResult compares with the new records.
std::vector<int> SkdDataForwarder::WheelSymbolReelIndices() const {
  std::vector<int> cells;
  for (const SkdSymbolData& symbol : SymbolData()) {
    if (symbol.HasWheel) cells.push_back(symbol.Position);
  }
  return cells;
}

// The test for emptiness is needed because all_of is true for no cells, and an unknown grid must
// not count as full.
bool SkdDataForwarder::AllLocked() const {
  return !SymbolData().empty() && std::ranges::all_of(SymbolData(), &SkdSymbolData::Locked);
}

// Levels 0 and 1 are the top ones. While they are out of reach, level 1 gives false and level 2
// true; minus 1 fails either way.
bool SkdDataForwarder::IsPresentedAsProgressive(const SkdSymbolData& symbol) const {
  return symbol.ProgressiveLevel() >= (TopProgressivesAvailable ? 0 : 2);
}

void SkdDataForwarder::ForwardData(const INetworkData& data) {
  const INetworkData spinResult = Find(data, "spinResult");
  const INetworkData spin = spinResult ? spinResult : Find(data, "lastSpin");
  if (const INetworkData result = Find(spin, "SpinResult")) ForwardSpinResult(result);
  TakeTriggeringSymbols(data, spin);
  HandleBlackoutWin(Find(spin, "SpinResult\\HoldAndRespinParameters"));
  // Comes last, because the steps above still change flags and values of the records.
  cells.assign(SymbolData().begin(), SymbolData().end());
}

// Those that have led here stay marked until something else leads here. Whoever comes back in the middle finds them in
// what was last played where he came from.
void SkdDataForwarder::TakeTriggeringSymbols(const INetworkData& data, const INetworkData& spin) {
  const std::string game = TextAt(spin, "Location\\Game");
  const bool isHere = game.find(bonus) != std::string::npos;
  // Can only add to what ForwardSpinResult has decided, so a reply located in the bonus counts
  // even without turned cells.
  IsHoldAndRespin |= isHere;
  // A reply from another game replaces the list with its locked cells. One without a game name
  // leaves the list as it was.
  if (!game.empty() && !isHere) {
    triggeringSymbols.clear();
    for (const SkdSymbolData& symbol : SymbolData()) {
      if (symbol.Locked) triggeringSymbols.push_back(symbol.Position);
    }
  }
  if (const INetworkData machineInfo = Find(data, "machineInfo")) {
    if (const INetworkData powerhitData = Find(machineInfo, "PowerHitData")) ForwardPowerhitData(powerhitData);
    // Relies on TriggeringGame, which ForwardSpinResult has read by now. If that game's state
    // holds no symbols, the list ends up empty.
    if (const INetworkData states = Find(data, "machineStates"); states && isHere) {
      triggeringSymbols.clear();
      const INetworkData symbols =
          Find(states, TriggeringGame + "\\data\\SpinResult\\HoldAndRespinParameters\\Symbols");
      for (const INetworkData& symbol : symbols ? symbols.ChildData() : std::vector<INetworkData>()) {
        if (FlagAt(symbol, "Locked")) triggeringSymbols.push_back(NumberAt(symbol, "Position"));
      }
    }
  }
  // Repeated for each reply, since new records start without the mark.
  for (const int position : triggeringSymbols) {
    if (SkdSymbolData* const symbol = SymbolAt(position)) symbol->IsTriggeringSymbol = true;
  }
}

void SkdDataForwarder::ForwardSpinResult(const INetworkData& spinResult) {
  std::vector<int> landed;
  if (const INetworkData winnings = Find(spinResult, "Winnings")) {
    const INetworkData wheels = Find(winnings, "WheelWins");
    IsWheelResponse = bool(wheels);
    if (wheels) WinningWedgeIndices.clear();
    for (const INetworkData& wheel : wheels ? wheels.ChildData() : std::vector<INetworkData>()) {
      WinningWedgeIndices.push_back(NumberAt(wheel, "WedgeStop"));
    }
    const INetworkData orbs = Find(winnings, "OrbWins");
    for (const INetworkData& orb : orbs ? orbs.ChildData() : std::vector<INetworkData>()) {
      const INetworkData places = Find(orb, "Locations");
      const auto all = places ? places.ChildData() : std::vector<INetworkData>();
      const auto place = !all.empty() && Is(all[0], DataType::IntArray) ? all[0].GetIntArrayData() : std::vector<int>();
      // The pair is column and row with three cells to a column, so {2, 1} becomes cell 7.
      if (place.size() == 2) landed.push_back(place[0] * 3 + place[1]);
    }
    if (Find(winnings, "ScatterWins")) BlackoutProgressiveWin = LongAt(winnings, "ScatterWins\\0\\Amount");
  }
  // The reply with what the wheels have won no longer says where they are.
  const std::vector<int> wheels = IsWheelResponse ? WheelSymbolReelIndices() : std::vector<int>();
  if (const INetworkData parameters = Find(spinResult, "HoldAndRespinParameters", DataType::Object)) {
    GamesRemaining = NumberAt(parameters, "HoldAndRespinGamesRemaining");
    TriggeringGame = TextAt(parameters, "GameNameThatTriggerdHoldAndRespin");
    TopProgressivesAvailable = FlagAt(parameters, "IsP1P2Possible");
    if (const INetworkData symbols = Find(parameters, "Symbols")) {
      // Replaces the records, which is why the wheel positions had to be gathered above.
      symbolDataForwarder->ForwardData(symbols);
      for (int i = 0; SkdSymbolData* const symbol = SymbolAt(i); ++i) {
        symbol->HasWheel |= Contains(wheels, symbol->Position);
        symbol->LockedThisSpin = Contains(landed, i);
      }
    }
  }
  const INetworkData turned = Find(spinResult, "SpinningReelInfos");
  IsHoldAndRespin = turned || IsWheelResponse;
  for (const INetworkData& cell : turned ? turned.ChildData() : std::vector<INetworkData>()) {
    // A missing index becomes minus 1, for which SymbolAt gives null, and the entry is skipped.
    SkdSymbolData* const symbol = SymbolAt(NumberAt(cell, "ReelIndex", -1));
    if (symbol) symbol->ReelIndex = NumberAt(cell, "ReelStripIndex", symbol->ReelIndex);
  }
}

void SkdDataForwarder::ForwardPowerhitData(const INetworkData& powerhitData) {
  const std::vector<int> wheels = NumbersAt(powerhitData, "GameData\\WheelIndices");
  const int presented = NumberAt(powerhitData, "GameData\\PresentingReel", -1);
  for (SkdSymbolData& symbol : SymbolData()) {
    // If 4 was presented last, cells 0 to 4 count as seen. The default of minus 1 leaves all
    // unseen.
    symbol.HasPresented = symbol.Position <= presented;
    symbol.HasWheel |= Contains(wheels, symbol.Position);
  }
}

// The greater one of the two is that of the full grid, which is celebrated for itself.
void SkdDataForwarder::HandleBlackoutWin(const INetworkData& parameters) {
  // Also drops an amount that ForwardSpinResult took from the scatter wins while cells are still
  // open.
  if (!AllLocked()) {
    BlackoutProgressiveWin = 0;
    return;
  }
  // After the wheels, the extra win is what the total holds beyond the cells: a total of 10000
  // with cells worth 8500 leaves 1500.
  if (const INetworkData total = Find(parameters, "TotalHoldAndRespinWin", DataType::Int); total && IsWheelResponse) {
    BlackoutProgressiveWin = total.GetLongData();
    for (const SkdSymbolData& symbol : SymbolData()) BlackoutProgressiveWin -= symbol.Value;
  }
  const auto top = std::ranges::find_if(SymbolData(), [this](const SkdSymbolData& symbol) {
    return symbol.ProgressiveLevel() == 0 && symbol.Value > BlackoutProgressiveWin;
  });
  // With a top orb of 5000 and 2000 for the grid, the orb shows 2000 and the grid 5000. The sum
  // stays the same.
  if (top != SymbolData().end()) std::swap(top->Value, BlackoutProgressiveWin);
}

// When the base class refuses the data, the bonus total keeps its former value.
bool SkdFreeGamesParametersForwarder::ExtractFreeGamesData(const INetworkData& freeGamesParameters) {
  if (!FreeGamesParametersForwarder::ExtractFreeGamesData(freeGamesParameters)) return false;
  currentData.TotalBonusWin = LongAt(freeGamesParameters, "FreeGamesTotalBonusWin");
  return true;
}

}  // namespace Games::Shared
