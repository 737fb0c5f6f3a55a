/*
 * Passes single values of a reply on to the game. The level is stored and told by event, the cheat
 * name is told without being kept, and the meter value goes straight to the meters. The level and
 * cheat forwarders name their own commands and paths; the meter forwarder has no such settings.
 */
#include "ReplyValueForwarders.h"

#include "DataForwarderUtility.h"
#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PlayerLevelDataForwarder> registeredPlayerLevelDataForwarder;
static const Registered<CheatNameForwarder> registeredCheatNameForwarder;
static const Registered<MeterDataForwarder> registeredMeterDataForwarder;

std::vector<DataForwardingSetting> PlayerLevelDataForwarder::ForwarderSettings() const {
  using namespace ServerCommands;
  return {{GetMachineInfo, "data\\player"}, {GetSpinResult, "data\\player"}, {GetCheatSpinResult, "data\\player"}};
}

void PlayerLevelDataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData level = Find(networkData, "level", DataType::Int);
  // Without a level, or while this isn't running, the old PlayerLevel stays and nobody is told.
  if (!level || !Running()) return;
  PlayerLevel = level.GetIntData();
  DataReceived(PlayerLevel);
}

std::vector<DataForwardingSetting> CheatNameForwarder::ForwarderSettings() const {
  return {{ServerCommands::GetCheatSpinResult, "data\\spinResult\\CheatName"},
          {ServerCommands::GetSpinResult, "data\\spinResult\\CheatName"}};
}

void CheatNameForwarder::ForwardData(const INetworkData& data) {
  if (Is(data, DataType::String)) FireCheatNameReceived(data.GetStringData());
}

std::int64_t MeterDataForwarder::ExtractValue(const INetworkData& networkData) const { return LongAt(networkData, ""); }

void MeterDataForwarder::SetMeterValue(std::int64_t value, bool snap) {
  // Cleanup comes here with 0 and snap set, so it uses SetValue whatever snapValue says.
  TellEach(meters, "SetMeterValue", [&](MeterBase& meter) { snap ? meter.SetValue(value) : meter.ChangeValue(value); });
}

}  // namespace Games::Shared
