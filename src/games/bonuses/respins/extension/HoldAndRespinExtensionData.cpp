/*
 * Reads from the server's replies which cells are held, what they show and which strips they turn
 * on. ForwardData only stores; listeners hear of it later, when AllDataForwarded raises
 * DataReceivedEvent. A reply with parameters moves the current lists of locked and unlocked cells
 * to the previous ones, so that both sides of a turn can be compared. The other classes choose the
 * location where a saved game opens and keep the amounts of symbols by reel and stop.
 */
#include "HoldAndRespinExtensionData.h"

#include <charconv>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<DynamicExtension::HoldAndRespinDataForwarder> registeredExtensionHoldAndRespinDataForwarder;
static const Registered<HoldAndRespinFeatureNameDataForwarder> registeredHoldAndRespinFeatureNameDataForwarder;
static const Registered<FLPHoldAndRespinFeatureNameDataForwarder> registeredFLPHoldAndRespinFeatureNameDataForwarder;
static const Registered<SymbolCreditAmountDataForwarder> registeredSymbolCreditAmountDataForwarder;

static int NumberAt(const INetworkData& node, std::string_view key, int otherwise = -1) {
  return static_cast<int>(LongAt(node, key, otherwise));
}

namespace DynamicExtension {

// Strips come first because ReadParameters chooses the active ones from them. New strips without
// parameters leave the active ones as they were.
void HoldAndRespinDataForwarder::ForwardData(const INetworkData& node) {
  if (const INetworkData strips = Find(node, "HoldAndRespin\\Reels\\Strips")) ReadStrips(strips);
  if (const INetworkData parameters = Find(node, "HoldAndRespinParameters")) ReadParameters(parameters);
}

void HoldAndRespinDataForwarder::ReadStrips(const INetworkData& strips) {
  allPossibleReelStrips.clear();
  for (const INetworkData& strip : strips.ChildData()) {
    // A strip that is no string array stays as an empty one, so that the indexes of those behind
    // it still fit.
    allPossibleReelStrips.push_back(Is(strip, DataType::StringArray) ? strip.GetStringArrayData()
                                                                     : std::vector<std::string>());
  }
}

// The last strip is for bets that cannot win a jackpot. It takes the place of the first one then.
void HoldAndRespinDataForwarder::ChooseStrips() {
  activeReelStrips = allPossibleReelStrips;
  if (activeReelStrips.empty()) return;
  // Of the strips A, B, C and J, the active ones are A, B and C, or J, B and C when the
  // eligibility is 0. A single strip leaves none active.
  activeReelStrips.pop_back();
  if (progressiveEligibility == 0 && !activeReelStrips.empty()) activeReelStrips[0] = allPossibleReelStrips.back();
}

void HoldAndRespinDataForwarder::ReadParameters(const INetworkData& parameters) {
  progressiveEligibility = NumberAt(parameters, "Eligibility", progressiveEligibility);
  remainingSpins = NumberAt(parameters, "GameRemaining", remainingSpins);
  ChooseStrips();
  // The current lists move back even if the reply has no symbols. They are empty then, while the
  // cells stay from before.
  previousLockedReels = std::exchange(lockedReels, {});
  previousUnlockedReels = std::exchange(unlockedReels, {});
  if (const INetworkData symbols = Find(parameters, "Symbols")) {
    cells.clear();
    for (const INetworkData& symbol : symbols.ChildData()) {
      if (!symbol) continue;
      IHoldAndRespinSymbolInfo cell;
      cell.Position = NumberAt(symbol, "Position");
      cell.ProgressiveAward = NumberAt(symbol, "ProgressiveAward");
      cell.Value = LongAt(symbol, "Value");
      cell.ReelStop = NumberAt(symbol, "ReelStop");
      cell.ReelIndex = NumberAt(symbol, "ReelIndex");
      cell.FinalReelStop = NumberAt(symbol, "FinalReelStop");
      cell.FinalReelIndex = NumberAt(symbol, "FinalReelIndex");
      cell.NextSpinReelIndex = NumberAt(symbol, "NextSpinReelIndex");
      // A cell with no word on this goes in neither list, so it counts as neither held nor open.
      if (const INetworkData locked = Find(symbol, "Locked", DataType::Bool)) {
        cell.Locked = locked.GetBoolData();
        (cell.Locked ? lockedReels : unlockedReels).push_back(cell.Position);
      }
      cells.push_back(cell);
    }
  }
  dataReceived = true;
}

// When it is over nothing is held any more, in free games as well: they may lead here again. Dice may come before it.
void HoldAndRespinDataForwarder::AllDataForwarded(const std::string& command) {
  const auto locations = GameLocationManager::Instance();
  const std::string next = locations && locations->Data() ? locations->Data()->NextLocation : "";
  const bool goesOn = IsPartOf(next, "HoldAndRespin") || IsPartOf(next, "Flambrel");
  // The lists are emptied before the event below, so its listeners find nothing held. With
  // "FreeGames.HoldAndRespin" as the next location they stay.
  if (command == ServerCommands::PresentationComplete && !goesOn) {
    for (auto* const reels : {&previousLockedReels, &previousUnlockedReels, &lockedReels, &unlockedReels}) {
      reels->clear();
    }
  }
  // A reply without parameters raises nothing, and the flag is down before the listeners run.
  if (std::exchange(dataReceived, false)) DataReceivedEvent(command == ServerCommands::GetMachineInfo);
}

IHoldAndRespinSymbolInfo HoldAndRespinDataForwarder::Of(int position) const {
  const IHoldAndRespinSymbolInfo* const cell = CellAt(position);
  return cell ? *cell : IHoldAndRespinSymbolInfo();
}

std::vector<int> HoldAndRespinDataForwarder::GetReelStops() const {
  std::vector<int> stops;
  for (const auto& cell : cells) {
    // Cells without a stop are left out, so an index in the result is not a position. The reel
    // container compares the count with the cells that turned.
    if (cell.ReelStop != -1) stops.push_back(cell.ReelStop);
  }
  return stops;
}

std::vector<int> HoldAndRespinDataForwarder::GetColdStops() const {
  std::vector<int> stops;
  for (const auto& cell : cells) {
    if (!cell.Locked) stops.push_back(cell.ReelStop);
  }
  return stops;
}

std::vector<std::int64_t> HoldAndRespinDataForwarder::GetSymbolValues() const {
  std::vector<std::int64_t> values;
  for (const auto& cell : cells) values.push_back(cell.Value);
  return values;
}

}  // namespace DynamicExtension

// Where a game opens

void HoldAndRespinFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                      std::string& currentLocation,
                                                                      std::string& nextLocation) {
  // From "FreeGames" both names become "FreeGames.HoldAndRespin", so the scene that the cells lie
  // over is not lost.
  if (nextLocation == "HoldAndRespin" && currentLocation != nextLocation) {
    currentLocation = nextLocation = currentLocation + "." + nextLocation;
    return;
  }
  // The call below can change both names through their references. The old ones are needed to
  // notice that it has put the played location in both, and to put the next one back.
  const std::string played = currentLocation, leadsTo = nextLocation;
  PowerHitLocationFeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
  // What the last turn has saved could not know yet that it was the last.
  if (currentLocation == played && nextLocation == played) nextLocation = leadsTo;
}

void FLPHoldAndRespinFeatureNameDataForwarder::DeterminePowerHitLocation(const INetworkData& powerHitData,
                                                                         std::string& currentLocation,
                                                                         std::string& nextLocation) {
  // Taken as "Base", so that the method above makes "Base.HoldAndRespin" of it and not a name with
  // the bonus in front.
  if (currentLocation == "FlambrelProgressivesBonus" && nextLocation == "HoldAndRespin") currentLocation = "Base";
  HoldAndRespinFeatureNameDataForwarder::DeterminePowerHitLocation(powerHitData, currentLocation, nextLocation);
}

// What symbols are worth

void SymbolCreditAmountDataForwarder::ForwardData(const INetworkData& node) {
  // Anything but an object with children leaves the old amounts in place. Otherwise the whole list
  // is replaced, not merged.
  if (!Is(node, DataType::Object) || node.ChildCount() == 0) return;
  symbolValues.clear();
  for (const INetworkData& reel : node.ChildData()) {
    const std::string name = reel.Name();
    int index = -1;
    // The name of each child is its reel index: "3" gives 3. A name that does not begin with a
    // number leaves -1, and the child is skipped.
    std::from_chars(name.data(), name.data() + name.size(), index);
    const INetworkData symbols = Find(reel, "SymbolData");
    if (index < 0 || !Is(symbols, DataType::ObjectArray)) continue;
    for (const INetworkData& symbol : symbols.ChildData()) {
      const INetworkData stop = Find(symbol, "StopIndex", DataType::Int), value = Find(symbol, "Value", DataType::Int);
      if (!stop || !value) continue;
      symbolValues.push_back({index, stop.GetIntData(), value.GetLongData(), NumberAt(symbol, "ProgressiveAward")});
    }
  }
}

// Points into the list, so the result holds only until ForwardData next fills it anew. The first
// match wins.
const ISymbolCreditAmountData* SymbolCreditAmountDataForwarder::ValueAt(int reelIndex, int reelStop) const {
  const auto found = std::ranges::find_if(symbolValues, [&](const ISymbolCreditAmountData& each) {
    return each.ReelIndex == reelIndex && each.ReelStop == reelStop;
  });
  return found == symbolValues.end() ? nullptr : &*found;
}

// So many times the bet, or a jackpot, and how often.
std::int64_t SymbolCreditAmountDataForwarder::DefaultDisplayAmount() const {
  static const std::vector<std::pair<int, int>> likely = {{1, 28500000}, {2, 30250000}, {3, 19000000}, {4, 3000000},
                                                          {5, 2800000},  {10, 1900000}, {15, 600000},  {20, 400000},
                                                          {50, 370000},  {100, 50000},  {150, 29000},  {200, 9000},
                                                          {250, 600},    {-4, 5150500}, {-3, 1100000}};
  std::vector<int> weights;
  for (const auto& [key, weight] : likely) weights.push_back(weight);
  // The index drawn from the weights finds the pair at the same place, and cannot go past the last
  // one. A key of 5 with a bet of 200 gives 1000, while -4 goes out as it is, for a jackpot level.
  const int key = likely[std::min(Random::Shared().Weighted(weights), likely.size() - 1)].first;
  return key < 0 ? key : key * Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentTotalWager();
}

}  // namespace Games::Shared
