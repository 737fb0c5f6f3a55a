/*
 * Turns the settings of a scene into the commands and paths under which replies are wanted, and
 * passes what arrives on to the forwarders. The subclasses supply these through Forwarders(),
 * which is asked anew for each call. Data and failures take the same way, but failures reach only
 * forwarders that can handle them.
 */
#include "DataForwarderHolderBase.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"

namespace Games::Shared {

void DataForwarderHolderBase::ForwarderSetting::Describe(Fields& fields) {
  fields(NAMED(path, forwardingCondition, command, otherCommand));
}

void DataForwarderHolderBase::Describe(Fields& fields) { fields(NAMED(settings)); }

// One setting can give several entries, one for each command that it covers, all with the same
// condition.
std::vector<DataForwardingSetting> DataForwarderHolderBase::ForwarderSettings() const {
  using namespace ServerCommands;
  std::vector<DataForwardingSetting> all;
  for (const ForwarderSetting& setting : settings) {
    if (setting.command == ServerCommandSelection::Outcome) {
      // An outcome brings its own commands and paths, so the general handling below is skipped for
      // it.
      for (const auto& each : SpinOutcomeSettings(setting.path)) {
        all.push_back({each.Command, each.Path, setting.forwardingCondition});
      }
      continue;
    }
    const bool isHere = setting.command == ServerCommandSelection::Here;
    // Only Here puts pathFromHere in front; the other selections use the path as it is written.
    const std::string path = isHere ? std::string(pathFromHere) + setting.path : setting.path;
    for (const char* command : {GetMachineInfo, GetSpinResult, GetCheatSpinResult}) {
      if (ServerCommandSelectionHelper::Validate(setting.command, command)) {
        all.push_back({command, path, setting.forwardingCondition});
      }
    }
    if (setting.command == ServerCommandSelection::Other) {
      all.push_back({setting.otherCommand, setting.path, setting.forwardingCondition});
    }
  }
  return all;
}

void DataForwarderHolderBase::ForwardData(const INetworkData& data) {
  TellEach(Forwarders(), "ForwardData", [&](IDataForwarder& forwarder) { forwarder.ForwardData(data); });
}

void DataForwarderHolderBase::OnDataPathFailed(const std::string& command) {
  TellEach(Forwarders(), "OnDataPathFailed", [&](IDataForwarder& forwarder) {
    // Not each forwarder takes failures, so the type is asked at run time and the others are
    // passed over.
    if (const auto failable = dynamic_cast<IFailableDataForwarder*>(&forwarder)) failable->OnDataPathFailed(command);
  });
}

}  // namespace Games::Shared
