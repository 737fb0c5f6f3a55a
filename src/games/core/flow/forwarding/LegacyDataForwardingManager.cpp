#include "LegacyDataForwardingManager.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

static const Registered<LegacyDataForwardingManager> registeredLegacyDataForwardingManager;

void DataForwarderGrouping::Describe(Fields& fields) {
  fields(NAMED(operateIfInactive, operatingCondition, topDataPaths, dataForwarders));
}

void DataForwarderGrouping::ForwardData(const INetworkData& message) const {
  if (!operatingCondition.Passes()) return;
  std::vector<Ref<IDataForwarder>> operating;
  for (const Ref<IDataForwarder>& forwarder : dataForwarders) {
    const auto component = forwarder.As<Component>();
    if (operateIfInactive || (component && component->Owner().ActiveInScene())) operating.push_back(forwarder);
  }
  for (const std::string& path : topDataPaths.empty() ? std::vector<std::string>{""} : topDataPaths) {
    const INetworkData data = DataForwarderUtility::Find(message, path);
    if (data) TellEach(operating, "ForwardData", [&](IDataForwarder& forwarder) { forwarder.ForwardData(data); });
  }
}

void DataForwarderGroupingsWithCommand::Describe(Fields& fields) {
  fields(NAMED(validDataCommands, dataForwarderGroups));
}

bool DataForwarderGroupingsWithCommand::ValidateCommand(const std::string& command) const {
  return std::count(validDataCommands.begin(), validDataCommands.end(), command) > 0;
}

LegacyDataForwardingManager::LegacyDataForwardingManager()
    : forwardersByCommand{{{ServerCommands::GetMachineInfo}, {}},
                          {{ServerCommands::GetSpinResult, ServerCommands::GetCheatSpinResult}, {}}} {}

void LegacyDataForwardingManager::Describe(Fields& fields) {
  DataForwardingManagerBase::Describe(fields);
  fields(NAMED(forwardersByCommand, preDataForwardedListeners, allDataForwardedListeners));
}

bool LegacyDataForwardingManager::ValidataCommand(const std::string& command) const {
  return std::any_of(forwardersByCommand.begin(), forwardersByCommand.end(),
                     [&](const auto& group) { return group.ValidateCommand(command); });
}

std::vector<Ref<IPreDataForwardedListener>> LegacyDataForwardingManager::PreDataForwardedListeners() const {
  return ListenersOn<IPreDataForwardedListener>(preDataForwardedListeners);
}

std::vector<Ref<IAllDataForwardedListener>> LegacyDataForwardingManager::AllDataForwardedListeners() const {
  return ListenersOn<IAllDataForwardedListener>(allDataForwardedListeners);
}

std::vector<Ref<IDataParsingConditional>> LegacyDataForwardingManager::ParsingConditions() const {
  std::vector<ConditionObject> conditions;
  for (const auto& group : forwardersByCommand) {
    for (const auto& grouping : group.dataForwarderGroups) conditions.push_back(grouping.operatingCondition);
  }
  return FindParsingConditionals(conditions);
}

void LegacyDataForwardingManager::UpdateForwarders(const std::string& command, const INetworkData& message) {
  for (const auto& group : forwardersByCommand) {
    if (!group.ValidateCommand(command)) continue;
    for (const auto& grouping : group.dataForwarderGroups) {
      Guard(*this, "forwarding", [&] { grouping.ForwardData(message); });
    }
  }
}

}  // namespace Games::Shared
