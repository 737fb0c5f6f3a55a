/*
 * Answers questions about a reply from the values found at paths that each condition names.
 * DataPaths tells which values are wanted, and ParseData then judges the list of them as a whole,
 * where one fitting entry is usually enough. Entries may be empty or of another type, so types are
 * checked before a value is read.
 */
#include "DataParsingConditionals.h"

#include "games/core/data/DataForwarderUtility.h"
#include "integration/games/IScene.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<DataExistsParsingConditional> registeredDataExistsParsingConditional;
static const Registered<StringParsingConditional> registeredStringParsingConditional;
static const Registered<BooleanParsingConditional> registeredBooleanParsingConditional;
static const Registered<DataParsingGameLocationConditional> registeredDataParsingGameLocationConditional;

static bool Contains(const std::vector<std::string>& texts, const INetworkData& text) {
  return Is(text, DataType::String) && std::count(texts.begin(), texts.end(), text.GetStringData());
}

void DataExistsParsingConditional::Describe(Fields& fields) {
  DataParsingConditionalBase::Describe(fields);
  fields(NAMED(checkExists));
}

void DataExistsParsingConditional::ParseData(const std::vector<INetworkData>& data) {
  // An empty list counts as nothing found, so it passes only when checkExists is false.
  const bool exists = std::any_of(data.begin(), data.end(), [](const INetworkData& each) { return bool(each); });
  SetPasses(exists == checkExists);
}

void StringParsingConditional::Describe(Fields& fields) {
  DataParsingConditionalBase::Describe(fields);
  fields(NAMED(comparedStrings, findMatch, passIfNullData));
}

void StringParsingConditional::ParseData(const std::vector<INetworkData>& data) {
  const auto text =
      std::find_if(data.begin(), data.end(), [](const INetworkData& each) { return Is(each, DataType::String); });
  // Without any text, passIfNullData alone decides and findMatch plays no part. Otherwise, with
  // "A" to compare and findMatch false, "B" gives false == false and passes.
  SetPasses(text == data.end() ? passIfNullData : Contains(comparedStrings, *text) == findMatch);
}

std::vector<std::string> BooleanParsingConditional::DataPaths() const {
  if (BooleanDataPath.empty()) return {};
  return {BooleanDataPath};
}

void BooleanParsingConditional::ParseData(const std::vector<INetworkData>& data) {
  // A missing value isn't taken for false: with isTrue false, the reply must really hold a false.
  passes = std::any_of(data.begin(), data.end(), [this](const INetworkData& each) {
    return Is(each, DataType::Bool) && each.GetBoolData() == isTrue;
  });
}

void DataParsingGameLocationConditional::Describe(Fields& fields) {
  fields(NAMED(useSceneName, useCurrentLocation, useNextLocation, useMachineState, applicableLocations));
}

void DataParsingGameLocationConditional::OnCreated() {
  const auto* const scene = Owner().GetAbove<Integration::IScene>();
  // Places set in the scene win over this default. If no scene is found above, the list stays
  // empty and nothing can match.
  if (useSceneName && applicableLocations.empty() && scene) applicableLocations = {scene->SceneName()};
}

std::vector<std::string> DataParsingGameLocationConditional::DataPaths() const {
  std::vector<std::string> paths;
  // These paths end in a separator because the last key is added below, as in
  // "data\\lastSpin\\Location\\Scene".
  if (useCurrentLocation) paths = {"data\\lastSpin\\Location\\", "data\\spinResult\\Location\\"};
  if (useNextLocation) {
    paths.push_back("data\\lastSpin\\NextLocation\\");
    paths.push_back("data\\spinResult\\NextLocation\\");
  }
  if (useMachineState) paths.push_back("data\\lastSpin\\NextLocation\\MachineState\\Location\\");
  // The key must fit what applicableLocations holds: names of scenes, or else those of locations.
  for (std::string& path : paths) path += useSceneName ? "Scene" : "Game";
  return paths;
}

void DataParsingGameLocationConditional::ParseData(const std::vector<INetworkData>& data) {
  // One match among all paths is enough, so by default a spin played elsewhere that leads to a
  // listed place passes too.
  passes = std::any_of(data.begin(), data.end(),
                       [this](const INetworkData& each) { return Contains(applicableLocations, each); });
}

}  // namespace Games::Shared
