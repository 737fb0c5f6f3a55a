#include "DataForwardingManager.h"

#include <fmt/format.h>

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<DataForwardingManager> registeredDataForwardingManager;

void DataForwardingManager::Describe(Fields& fields) {
  DataForwardingManagerBase::Describe(fields);
  fields(NAMED(debug, preDataForwardedListeners, allDataForwardedListeners, dataForwarderHolders));
}

const std::vector<DataForwardingManager::Holder>& DataForwardingManager::Holders() const {
  if (holders.empty()) {
    for (const auto& forwarder : dataForwarderHolders) {
      const auto isForwarder = [&](const Holder& holder) { return holder.forwarder == forwarder; };
      if (forwarder && std::ranges::none_of(holders, isForwarder))
        holders.push_back({forwarder, forwarder->ForwarderSettings()});
    }
  }
  return holders;
}

bool DataForwardingManager::ValidataCommand(const std::string& command) const {
  using namespace ServerCommands;
  for (const char* known : {GetMachineInfo, GetSpinResult, GetCheatSpinResult, PresentationComplete}) {
    if (command == known) return true;
  }
  const auto asksForIt = [&](const DataForwardingSetting& setting) { return setting.Command == command; };
  return std::any_of(Holders().begin(), Holders().end(), [&](const Holder& holder) {
    return std::any_of(holder.settings.begin(), holder.settings.end(), asksForIt);
  });
}

std::vector<Ref<IPreDataForwardedListener>> DataForwardingManager::PreDataForwardedListeners() const {
  if (!preDataForwardedListeners) return {};
  return preDataForwardedListeners->Listeners();
}

std::vector<Ref<IAllDataForwardedListener>> DataForwardingManager::AllDataForwardedListeners() const {
  if (!allDataForwardedListeners) return {};
  return allDataForwardedListeners->Listeners();
}

void DataForwardingManager::AllManagersForwarded(const std::string& command) {
  if (!allDataForwardedListeners) return;
  if (const auto scene = allDataForwardedListeners->SceneController()) scene->AllDataForwarded(command);
}

std::vector<Ref<IDataParsingConditional>> DataForwardingManager::ParsingConditions() const {
  std::vector<ConditionObject> conditions;
  for (const Holder& holder : Holders()) {
    for (const DataForwardingSetting& setting : holder.settings) conditions.push_back(setting.ForwardingCondition);
  }
  return FindParsingConditionals(conditions);
}

void DataForwardingManager::UpdateForwarders(const std::string& command, const INetworkData& message) {
  for (const Holder& holder : Holders()) {
    if (!holder.forwarder) continue;
    Guard(dynamic_cast<const Object&>(*holder.forwarder), "forwarding", [&] { Forward(holder, command, message); });
  }
}

void DataForwardingManager::Forward(const Holder& holder, const std::string& command, const INetworkData& message) {
  bool asked = false;
  bool forwarded = false;
  for (const auto& [settingCommand, path, condition] : holder.settings) {
    if (settingCommand != command) continue;
    asked = true;
    const auto note = [&, &path = path](const char* outcome, const std::string& reason) {
      if (debug) Note(holder, outcome, fmt::format("Path: \"{}\"\n{}", path, reason));
    };
    const INetworkData data = Find(message, path);
    if (!data) {
      note("FAILED", fmt::format("Reason: Path failed at \"{}\"\n", FailedPath(message, path)));
    } else if (!condition.Passes()) {
      note("FAILED", "Reason: Attached condition did not pass.\n");
    } else {
      forwarded = true;
      Guard(dynamic_cast<const Object&>(*holder.forwarder), "ForwardData",
            [&] { holder.forwarder->ForwardData(data); });
      note("PASSED", "");
    }
  }
  if (debug && !asked) {
    Note(holder, "FAILED", fmt::format("Reason: No setting to forward data for server command \"{}\"\n", command));
  }
  if (forwarded) return;
  if (const auto failable = holder.forwarder.As<IFailableDataForwarder>()) failable->OnDataPathFailed(command);
}

void DataForwardingManager::Note(const Holder& holder, const char* outcome, const std::string& details) const {
  const auto component = holder.forwarder.As<Component>();
  Platform::Log::Write(Platform::LogLevel::Log, fmt::format("FORWARDER {}: \"{}\"\n\n{}", outcome,
                                                            component ? component->Owner().name : "", details));
}

}  // namespace Games::Shared
