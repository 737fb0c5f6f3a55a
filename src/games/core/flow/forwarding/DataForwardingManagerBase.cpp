#include "DataForwardingManagerBase.h"

#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

void DataForwardingManagerBase::Describe(Fields& fields) { fields(NAMED(operateInactive, priority)); }

void DataForwardingManagerBase::OnStarted() { managers.push_back(this); }

void DataForwardingManagerBase::OnDestroyed() { std::erase(managers, Ref<DataForwardingManagerBase>(this)); }

const DataForwardingManagerBase* DataForwardingManagerBase::ManagerOf(const SceneObject& object) {
  for (const SceneObject* place = &object; place; place = place->Parent()) {
    for (const auto& child : place->Children()) {
      if (const auto* manager = child->Get<DataForwardingManagerBase>()) return manager;
    }
  }
  return nullptr;
}

std::string DataForwardingManagerBase::SceneOf(const INetworkData& location) {
  const Ref<GameController> game = GameController::Instance();
  if (location["Scene"] || !game || !game->loadedScenesManager) return TextAt(location, "Scene");
  const Ref<Integration::IScene> scene = game->loadedScenesManager->GetScene(TextAt(location, "Game"));
  return scene ? scene->SceneName() : "";
}

void DataForwardingManagerBase::ForwardToAll(const INetworkData& message) {
  MessageArrives(message);
  const std::string command = TextAt(message, "command");
  Managers inOrder;
  TellEach(managers, "ValidataCommand", [&](DataForwardingManagerBase& manager) {
    if (manager.Accepts(command, message)) inOrder.push_back(&manager);
  });
  Managers byPriority = inOrder;
  std::ranges::stable_sort(byPriority, std::greater(), [](const auto& manager) { return manager->priority; });
  TellEach(byPriority, "PreDataForwarded", [&](auto& manager) { manager.InvokePreDataForwarded(command); });
  TellEach(inOrder, "forwarding", [&](auto& manager) { manager.Forward(command, message); });
  TellEach(byPriority, "AllDataForwarded", [&](auto& manager) { manager.InvokeAllDataForwarded(command); });
  TellEach(byPriority, "AllManagersForwarded", [&](auto& manager) { manager.AllManagersForwarded(command); });
}

// Only replies that were forwarded count as the last one: a ping in between does not make an old spin new.
bool DataForwardingManagerBase::Accepts(const std::string& command, const INetworkData& message) {
  if (!(operateInactive || Owner().ActiveInScene()) || !ValidataCommand(command)) return false;
  const std::string requestId = TextAt(message, "requestId");
  if (!requestId.empty() && std::exchange(lastRequestId, requestId) == requestId) return false;
  receivedData = message;
  return true;
}

void DataForwardingManagerBase::ManuallyUpdateData(const INetworkData& message) {
  const std::string command = TextAt(message, "command");
  if (!Accepts(command, message)) return;
  InvokePreDataForwarded(command);
  Forward(command, message);
  InvokeAllDataForwarded(command);
}

void DataForwardingManagerBase::Forward(const std::string& command, const INetworkData& message) {
  TellEach(ParsingConditions(), "ParseData", [&](IDataParsingConditional& condition) {
    constexpr std::string_view scene = "\\Scene";
    std::vector<INetworkData> values;
    for (const std::string& path : condition.DataPaths()) {
      values.push_back(Find(message, path));
      if (values.back() || !path.ends_with(scene)) continue;
      const std::string name = SceneOf(Find(message, path.substr(0, path.size() - scene.size())));
      if (!name.empty()) values.back() = Integration::StringData("Scene", name);
    }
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
