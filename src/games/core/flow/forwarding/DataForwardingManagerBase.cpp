#include "DataForwardingManagerBase.h"

#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/INetworkManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

void DataForwardingManagerBase::Describe(Fields& fields) { fields(NAMED(operateInactive, priority)); }

void DataForwardingManagerBase::OnStarted() {
  const auto isLower = [this](const Ref<DataForwardingManagerBase>& other) { return other->priority < priority; };
  managers.insert(std::find_if(managers.begin(), managers.end(), isLower), this);
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerMessageEvent.Add(this, &DataForwardingManagerBase::UpdateData);
}

void DataForwardingManagerBase::OnDestroyed() { std::erase(managers, Ref<DataForwardingManagerBase>(this)); }

void DataForwardingManagerBase::UpdateData(const INetworkData& message) {
  receivedData = message;
  if (cycle.message != message) BeginCycle(message);
  if (!std::erase(cycle.waiting, Ref<DataForwardingManagerBase>(this))) return;
  Forward(std::string(cycle.command), message);
  std::erase(cycle.waiting, nullptr);  // a scene that has gone meanwhile holds up nobody
  if (cycle.waiting.empty()) EndCycle();
}

void DataForwardingManagerBase::BeginCycle(const INetworkData& message) {
  cycle = {message, TextAt(message, "command"), {}, {}};
  const Ref<GameController> game = GameController::Instance();
  if (game && !game->RequestManager().IsMeant(message)) return;
  for (const auto& manager : managers) {
    if (manager && manager->Accepts(cycle.command, message)) cycle.managers.push_back(manager);
  }
  cycle.waiting = cycle.managers;
  TellEach(cycle.managers, "PreDataForwarded", [](auto& manager) { manager.InvokePreDataForwarded(cycle.command); });
}

void DataForwardingManagerBase::EndCycle() {
  const Cycle ended = cycle;
  TellEach(ended.managers, "AllDataForwarded", [&](auto& manager) { manager.InvokeAllDataForwarded(ended.command); });
  TellEach(ended.managers, "AllManagersForwarded", [&](auto& manager) { manager.AllManagersForwarded(ended.command); });
}

// Only replies that were forwarded count as the last one: a ping in between does not make an old spin new.
bool DataForwardingManagerBase::Accepts(const std::string& command, const INetworkData& message) {
  if (!(operateInactive || Owner().ActiveInScene()) || !ValidataCommand(command)) return false;
  const std::string requestId = TextAt(message, "requestId");
  return requestId.empty() || std::exchange(lastRequestId, requestId) != requestId;
}

void DataForwardingManagerBase::ManuallyUpdateData(const INetworkData& message) {
  receivedData = message;
  const std::string command = TextAt(message, "command");
  if (!Accepts(command, message)) return;
  InvokePreDataForwarded(command);
  Forward(command, message);
  InvokeAllDataForwarded(command);
}

void DataForwardingManagerBase::Forward(const std::string& command, const INetworkData& message) {
  TellEach(ParsingConditions(), "ParseData", [&](IDataParsingConditional& condition) {
    std::vector<INetworkData> values;
    for (const std::string& path : condition.DataPaths()) values.push_back(Find(message, path));
    if (values.empty()) values = {message};
    condition.ParseData(values);
  });
  UpdateForwarders(command, message);
}

void DataForwardingManagerBase::InvokePreDataForwarded(const std::string& command) {
  TellEach(PreDataForwardedListeners(), "PreDataForwarded",
           [&](IPreDataForwardedListener& listener) { listener.PreDataForwarded(command); });
}

void DataForwardingManagerBase::InvokeAllDataForwarded(const std::string& command) {
  TellEach(AllDataForwardedListeners(), "AllDataForwarded",
           [&](IAllDataForwardedListener& listener) { listener.AllDataForwarded(command); });
}

}  // namespace Games::Shared
