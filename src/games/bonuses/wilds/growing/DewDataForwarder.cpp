/*
 * Reads the sets of growing wilds from the saved states in a spin's reply, hands them on by
 * SpinResultDataReceived and keeps the latest in dewData. ForwardData goes through ReadState,
 * which finds the node, to ParseSingleDewData, which builds a map from reel to sets; each set
 * works out for itself which row it grows from. A second forwarder shortens the symbol names of
 * the window.
 */
#include "DewDataForwarder.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<DewDataForwarder> registeredDewDataForwarder{"Games.HathRn_5R.DewDataForwarder"};
static const Registered<SubstringSymbolWindowForwarder> registeredSubstringSymbolWindowForwarder{
    "Games.HathRn_5R.SubstringSymbolWindowForwarder"};

IDewSet::IDewSet(std::vector<Wild> activeWilds, int addedRow, int nextRow)
    : ActiveWilds(std::move(activeWilds)), AddedRow(addedRow), NextRow(nextRow) {
  // Looks in the member, as the parameter has been moved from. With wilds on rows 1 and 2 and
  // NextRow 3, row 2 is found, being one row away. Without a neighbour it is row 0.
  if (!Grows()) return;
  const auto neighbour =
      std::ranges::find_if(ActiveWilds, [this](const Wild& wild) { return std::abs(wild.first - NextRow) == 1; });
  EpandingFromRow = neighbour == ActiveWilds.end() ? 0 : neighbour->first;
}

bool IDewSet::IsName(std::string_view symbolName) {
  // It is enough that the name contains one of these, so a longer name such as WX2 counts too.
  return std::ranges::any_of(std::array{"WX", "WY", "WZ"},
                             [&](const char* name) { return symbolName.find(name) != symbolName.npos; });
}

bool IDewSet::LiesOn(int row) const {
  return std::ranges::any_of(ActiveWilds, [row](const Wild& wild) { return wild.first == row; });
}

std::string IDewSet::NameAt(int row) const {
  const auto found = std::ranges::find_if(ActiveWilds, [row](const Wild& wild) { return wild.first == row; });
  return found == ActiveWilds.end() ? "" : found->second;
}

void DewDataForwarder::Describe(Fields& fields) {
  KeptForEachBet::Describe(fields);
  fields(NAMED(featureName));
}

std::vector<DataForwardingSetting> DewDataForwarder::ForwarderSettings() const {
  const std::string path = "data\\spinResult\\SpinEffects\\SavedStates";
  return {{ServerCommands::GetSpinResult, path}, {ServerCommands::GetCheatSpinResult, path}};
}

void DewDataForwarder::ForwardData(const INetworkData& savedStates) {
  // Cleared first, so that a reply without the node leaves no old sets behind. No event is raised
  // then, by which DewController knows that nothing was said.
  dewData.clear();
  const auto sets = ReadState(savedStates);
  if (!sets) return;
  dewData = *sets;
  SpinResultDataReceived(*sets);
}

std::optional<DewSets> DewDataForwarder::ReadState(const INetworkData& savedState) const {
  const INetworkData node = Find(savedState, featureName + "DEWS", DataType::Object);
  // A node without reels gives an empty map, which is still forwarded and means that no sets are
  // left; a missing node gives nullopt.
  return node ? std::optional(ParseSingleDewData(node)) : std::nullopt;
}

DewSets DewDataForwarder::ParseSingleDewData(const INetworkData& node) const {
  DewSets sets;
  for (const INetworkData& reel : node.ChildData()) {
    // The reel's number is the name of its node, and std::stoi throws if that is no number. Should
    // a reel be named twice, the later node replaces the earlier one.
    std::vector<IDewSet>& ofReel = sets[std::stoi(reel.Name())];
    ofReel.clear();
    for (const INetworkData& set : reel.ChildData()) {
      std::vector<IDewSet::Wild> wilds;
      for (const INetworkData& wild : set["ActiveWilds"].ChildData()) {
        wilds.emplace_back(wild["Row"].GetIntData(), wild["Name"].GetStringData());
      }
      // A set without NextRow gets -1 for it.
      ofReel.emplace_back(std::move(wilds), set["AddedRow"].GetIntData(), static_cast<int>(LongAt(set, "NextRow", -1)));
    }
  }
  return sets;
}

void SubstringSymbolWindowForwarder::Describe(Fields& fields) {
  SymbolWindowForwarder::Describe(fields);
  fields(NAMED(startingIndex, length));
}

SymbolNames SubstringSymbolWindowForwarder::ExtractSymbolWindow(const INetworkData& window) const {
  // The base class reads the window, and the names are then cut in place; those too short for the
  // settings stay whole.
  SymbolNames names = SymbolWindowForwarder::ExtractSymbolWindow(window);
  for (auto& reel : names) {
    for (std::string& name : reel) {
      if (static_cast<int>(name.size()) >= startingIndex + length) name.resize(static_cast<size_t>(length));
    }
  }
  return names;
}

}  // namespace Games::Shared
