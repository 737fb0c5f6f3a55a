/*
 * Keeps a list of symbols with the spins they have left for the current bet, and beside it, shared
 * by the bets, how long a symbol may stay and what it multiplies by. ForwardData fills both: a
 * node named after a part of the game brings the rules, another one the outcome of a spin. Changes
 * are made on a copy from Present and count once Keep has stored it; then DataForwarded tells the
 * listeners. The questions further down just read.
 */
#include "ActiveMultipliersDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::ZnKra_5R {

using namespace DataForwarderUtility;

static const Registered<ActiveMultipliersDataForwarder> registeredActiveMultipliersDataForwarder;

using Guests = ActiveMultipliersDataForwarder::MultiplierList;

// What the server says

static std::vector<INetworkData> ListIn(const INetworkData& node) {
  return Is(node, DataType::ObjectArray) ? node.GetObjectArrayData() : std::vector<INetworkData>();
}

template <class List>
static auto FindIn(List& list, std::string_view symbolName) {
  return std::find_if(list.begin(), list.end(), [&](const auto& each) { return each.symbolName == symbolName; });
}

// SpinsRemaining 3 gives 3 left and no trigger; 0 gives 0 left, still to be shown as the last
// spin; a missing one gives 0 left with nothing to show. SpinsWon is read last because it
// overrules the count: 5 won means 5 left, just triggered.
static void AddSymbolData(Guests& list, const INetworkData& symbolData) {
  const std::string symbol = TextAt(symbolData, "SymbolName");
  if (symbol.empty()) return;
  auto entry = FindIn(list, symbol);
  // insert returns where the new entry stands; the old iterator may be invalid once the vector has
  // grown.
  if (entry == list.end()) entry = list.insert(entry, {symbol});
  const INetworkData remaining = Find(symbolData, "SpinsRemaining", DataType::Int);
  if (remaining) entry->triggeredThisSpin = false;
  entry->remainingSpins = remaining ? remaining.GetIntData() : 0;
  entry->displayZeroSpinsRemaining = remaining && entry->remainingSpins == 0;
  const INetworkData won = Find(symbolData, "SpinsWon", DataType::Int);
  if (!won) return;
  entry->remainingSpins = won.GetIntData();
  entry->triggeredThisSpin = true;
}

// Begins with an empty list, unlike ForwardData, so nothing of the current bet gets into it.
// Without saved symbols the result is an empty list, not nullopt.
std::optional<Guests> ActiveMultipliersDataForwarder::ReadState(const INetworkData& savedState) const {
  Guests guests;
  for (const INetworkData& symbol : ListIn(savedState)) AddSymbolData(guests, symbol);
  return guests;
}

Guests ActiveMultipliersDataForwarder::Present() const {
  const Guests* const present = Left();
  return present ? *present : Guests();
}

void ActiveMultipliersDataForwarder::ForwardData(const INetworkData& node) {
  if (!node) return;
  const std::string name = node.Name();
  if (name == "Base" || name == "FreeGames") {
    const INetworkData configuration = Find(node, "RepeatingWinMultipliers\\FeatureConfig");
    if (!configuration) return;
    for (const INetworkData& entry : ListIn(configuration)) ReadConfiguration(entry, name);
  } else {
    const INetworkData states = Find(node, "SpinEffects\\SavedStates");
    if (!states) return;
    // Building on the present list lets symbols that the server leaves out keep their entry and
    // their place.
    Guests guests = Present();
    for (const INetworkData& symbol : ListIn(states)) AddSymbolData(guests, symbol);
    // Comes after the saved states, because a SpinsRemaining there clears triggeredThisSpin; the
    // other way round this mark would be lost. Names that are not in the list are passed over.
    const INetworkData activated = Find(node, "SpinResult\\ActivatedMultipliers", DataType::StringArray);
    for (const std::string& symbol : activated ? activated.GetStringArrayData() : std::vector<std::string>()) {
      for (ActiveMultipliersData& entry : guests) {
        if (entry.symbolName == symbol) entry.triggeredThisSpin = true;
      }
    }
    Keep(guests);
  }
  DataForwarded();
}

void ActiveMultipliersDataForwarder::ReadConfiguration(const INetworkData& entry, const std::string& gameName) {
  const std::string symbol = TextAt(entry, "SymbolName");
  if (symbol.empty()) return;
  Stay& stay = stays[gameName][symbol];
  // What the entry leaves out keeps its former value, at first -1 spins and multiplier 0.
  stay.spins = static_cast<int>(LongAt(entry, "MaxSpins", stay.spins));
  stay.multiplier = static_cast<int>(LongAt(entry, "Multiplier", stay.multiplier));
  Guests guests = Present();
  // A symbol already listed keeps its count when the configuration comes again; a new one waits
  // with 0 spins.
  if (FindIn(guests, symbol) == guests.end()) guests.push_back({symbol, 0});
  Keep(guests);
}

// What others ask

const ActiveMultipliersDataForwarder::MultiplierList* ActiveMultipliersDataForwarder::GetActiveMultipliersDataList(
    int betIndex) const {
  return betIndex == -1 ? Left() : StateAt(betIndex);
}

template <class T>
static T Ask(const ActiveMultipliersDataForwarder::MultiplierList* list, std::string_view symbolName,
             T ActiveMultipliersData::*field) {
  if (!list) return {};
  const auto found = FindIn(*list, symbolName);
  // An unknown symbol gets the empty value of the field, false or 0, not the -1 of a fresh entry.
  return found == list->end() ? T() : (*found).*field;
}

bool ActiveMultipliersDataForwarder::GetTriggeredThisSpin(const MultiplierList* list, std::string_view symbolName) {
  return Ask(list, symbolName, &ActiveMultipliersData::triggeredThisSpin);
}

bool ActiveMultipliersDataForwarder::GetDisplayZeroGamesRemaining(const MultiplierList* list,
                                                                  std::string_view symbolName) {
  return Ask(list, symbolName, &ActiveMultipliersData::displayZeroSpinsRemaining);
}

int ActiveMultipliersDataForwarder::GetRemainingSpins(const MultiplierList* list, std::string_view symbolName) {
  return Ask(list, symbolName, &ActiveMultipliersData::remainingSpins);
}

const ActiveMultipliersDataForwarder::Stay* ActiveMultipliersDataForwarder::FindStay(
    const std::string& symbolName, const std::string& gameName) const {
  const auto game = stays.find(gameName);
  // nullptr leaves it to the caller what to answer for an unknown symbol: -1 spins, or multiplier
  // 0.
  if (game == stays.end()) return nullptr;
  const auto found = game->second.find(symbolName);
  return found == game->second.end() ? nullptr : &found->second;
}

// "FreeGames.WheelBonus" belongs to the free games, "WheelBonus" to the base game.
static std::string GameOf(const std::string& location) {
  // Without a dot, find gives npos and substr takes the whole name; an empty location ends up as
  // "Base".
  const std::string game = location.substr(0, location.find('.'));
  return game.find("Base") != game.npos || game.find("FreeGames") != game.npos ? game : "Base";
}

int ActiveMultipliersDataForwarder::GetMaxSpins(const std::string& symbolName, const std::string& gameName) const {
  const std::string here = featureNameForwarder ? featureNameForwarder->CurrentLocation() : "";
  const Stay* const stay = FindStay(symbolName, gameName.empty() ? GameOf(here) : gameName);
  return stay ? stay->spins : -1;
}

int ActiveMultipliersDataForwarder::GetMultiplierValue(const std::string& symbolName,
                                                       const std::string& gameName) const {
  const std::string here = featureNameForwarder ? featureNameForwarder->CurrentLocation() : "";
  const Stay* const stay = FindStay(symbolName, gameName.empty() ? here : gameName);
  return stay ? stay->multiplier : 0;
}

}  // namespace Games::ZnKra_5R
