/*
 * Turns the countdown wilds in server replies into ICountdownWildParameters and tells listeners
 * about them. CountdownWildDataForwarder asks for the saved states through ForwarderSettings, gets
 * them in ForwardData and fills the list of its own feature, while the other list stays empty.
 * DovelFreeGamesParameters handles the single wild that comes with the free games:
 * ExtractFreeGamesData reads and keeps it, and InvokeForwardFreeGamesParameters passes it on
 * later. Both read a wild with ReadWild.
 */
#include "CountdownWildData.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::SphrDvl_5R {

using namespace DataForwarderUtility;

static const Registered<CountdownWildDataForwarder> registeredCountdownWildDataForwarder;
static const Registered<DovelFreeGamesParameters> registeredDovelFreeGamesParameters;

static DovelCountdownWildData ReadWild(const INetworkData& wild) {
  const auto number = [&](const char* name) { return static_cast<int>(LongAt(wild, name)); };
  return {{number("Location\\Column"), number("Location\\Row")},
          number("LifeTime"),
          number("Multiplier"),
          number("MaxLifeTime"),
          number("SpinsRemaining"),
          TextAt(wild, "Symbol"),
          number("SymbolIndex")};
}

// An empty list has no type.
static std::vector<DovelCountdownWildData> ReadWilds(const INetworkData& list) {
  std::vector<DovelCountdownWildData> wilds;
  if (!Is(list, DataType::ObjectArray)) return wilds;
  for (const INetworkData& wild : list.GetObjectArrayData()) wilds.push_back(ReadWild(wild));
  return wilds;
}

void CountdownWildDataForwarder::Describe(Fields& fields) {
  KeptForEachBet::Describe(fields);
  fields("FeatureName", featureName);
  fields(NAMED(forwardingCondition));
}

std::vector<DataForwardingSetting> CountdownWildDataForwarder::ForwarderSettings() const {
  using namespace ServerCommands;
  const std::string states = "\\SpinEffects\\SavedStates";
  std::vector<DataForwardingSetting> settings = {
      {GetMachineInfo, "data", forwardingCondition},
      {GetSpinResult, "data\\spinResult" + states, forwardingCondition},
      {GetCheatSpinResult, "data\\spinResult" + states, forwardingCondition}};
  // Any feature but "Base" also looks into the last spin that comes with the machine info.
  if (featureName != "Base") settings.push_back({GetMachineInfo, "data\\lastSpin" + states, forwardingCondition});
  return settings;
}

void CountdownWildDataForwarder::ForwardData(const INetworkData& savedStates) {
  const INetworkData wilds = Find(savedStates, "PersistentCdWilds\\" + featureName + "_CdWilds");
  // With "FreeGames" the entry looked for is FreeGames_CdWilds. Without it no event goes out,
  // rather than one with an empty list.
  if (!wilds) return;
  ICountdownWildParameters parameters;
  (featureName == "Base" ? parameters.CountdownWilds : parameters.FreeGamesCountdownWilds) = ReadWilds(wilds);
  DataReceived(parameters);
}

std::optional<ICountdownWildParameters> CountdownWildDataForwarder::ReadState(const INetworkData& savedState) const {
  if (!Is(savedState, DataType::Object)) return {};
  return ICountdownWildParameters{ReadWilds(Find(savedState, "PersistentCdWilds\\Base_CdWilds")), {}};
}

bool DovelFreeGamesParameters::ExtractFreeGamesData(const INetworkData& freeGamesParameters) {
  // Cleared before anything can fail, so a wild from an earlier reply is not told with this one.
  currentWildData.reset();
  if (!FreeGamesParametersForwarder::ExtractFreeGamesData(freeGamesParameters)) return false;
  // A reply without this object still counts as read; there is just no wild to tell.
  const INetworkData wild = Find(freeGamesParameters, "InitialCdWild", DataType::Object);
  if (wild) currentWildData = ICountdownWildParameters{{}, {ReadWild(wild)}};
  return true;
}

void DovelFreeGamesParameters::InvokeForwardFreeGamesParameters(const IFreeGamesParameters& parameters) {
  FreeGamesParametersForwarder::InvokeForwardFreeGamesParameters(parameters);
  // Taking the wild out before the event means it is told once, even if this method runs again
  // before the next reply.
  if (const auto wild = std::exchange(currentWildData, std::nullopt)) WildDataReceived(*wild);
}

}  // namespace Games::SphrDvl_5R
