/*
 * Chooses the extensions of a scene, starts them and reports once all of them have reported. The
 * forwarder passes on the server's list of names, which must arrive before Initialize makes its
 * choice. Each chosen builder stays in waiting until its InitializationComplete comes; the last
 * one sets initialized and raises the controller's own event. Activated builders are also kept in
 * activeExtensions for Cleanup when the scenes are unloaded.
 */
#include "DynamicExtensionBuilderController.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/steps/NoDelay.h"

namespace Games::Shared {

static const Registered<DynamicExtensionsDataForwarder> registeredDynamicExtensionsDataForwarder;
static const Registered<DynamicExtensionBuilderController> registeredDynamicExtensionBuilderController;

std::vector<DataForwardingSetting> DynamicExtensionsDataForwarder::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data\\machineInfo"}};
}

void DynamicExtensionsDataForwarder::ForwardData(const INetworkData& machineInfo) {
  const INetworkData names = machineInfo[sceneName]["DynamicExtensions"];
  // Without a string array nothing is sent, and chosenByServer stays unset.
  if (DataForwarderUtility::Is(names, Integration::DataType::StringArray)) DataReceived(names.GetStringArrayData());
}

void DynamicExtensionBuilderController::Describe(Fields& fields) {
  fields(NAMED(dataForwarder, gameDataForwardingManager, loadedScenesManager, extensionBuilders));
}

void DynamicExtensionBuilderController::OnCreated() {
  if (dataForwarder) {
    dataForwarder->DataReceived.Add(this, &DynamicExtensionBuilderController::OnDynamicExtensionListReceived);
  }
  if (loadedScenesManager) {
    loadedScenesManager->UnloadScenesEvent.Add(this, &DynamicExtensionBuilderController::Cleanup);
  }
}

IDelayElement& DynamicExtensionBuilderController::GetDelay(const std::string&) { return NoDelay::Instance(); }

void DynamicExtensionBuilderController::OnDynamicExtensionListReceived(const std::vector<std::string>& names) {
  chosenByServer = names;
}

void DynamicExtensionBuilderController::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::GetMachineInfo || initialized) return;
  Initialize(gameDataForwardingManager ? gameDataForwardingManager->ReceivedData() : INetworkData());
}

// One that stands among the extensions of another hears of the machine by itself, too.
void DynamicExtensionBuilderController::Initialize(const INetworkData& machineInfo) {
  // Reports again, since a caller that has just subscribed would otherwise wait in vain.
  if (initialized) return InitializationComplete(*this);
  // A round is still running and will report by itself; starting another would overwrite its list.
  if (!waiting.empty()) return;
  Builders builders;
  for (const auto& builder : extensionBuilders) {
    if (!builder) continue;
    // No list and an empty list differ: without one all builders are wanted, with an empty one
    // none. Given {"Wheel"}, only builders whose BlueprintName is exactly "Wheel" remain.
    const bool isWanted =
        !chosenByServer || std::count(chosenByServer->begin(), chosenByServer->end(), builder->BlueprintName()) > 0;
    if (isWanted) builders.push_back(builder);
  }
  InitializeDynamicExtensionBuilders(builders, machineInfo);
}

void DynamicExtensionBuilderController::InitializeDynamicExtensionBuilders(const Builders& builders,
                                                                           const INetworkData& machineInfo) {
  // Filled before the first builder starts, because a builder may report from within its
  // Initialize. If A does so at once, B is still waiting and the round stays open.
  activeExtensions = waiting = builders;
  for (const auto& builder : builders) {
    builder->InitializationComplete.AddUnique(this, &DynamicExtensionBuilderController::OnDynamicExtensionInitialized);
    const bool begun =
        Guard(dynamic_cast<const Object&>(*builder), "Initialize", [&] { builder->Initialize(machineInfo); });
    // A builder that fails counts as having reported, so it cannot hold up the others.
    if (!begun && builder) OnDynamicExtensionInitialized(*builder);
  }
  // With no builders no report will ever come, so the round is completed here.
  if (builders.empty()) {
    initialized = true;
    InitializationComplete(*this);
  }
}

void DynamicExtensionBuilderController::OnDynamicExtensionInitialized(IDynamicExtensionBuilder& builder) {
  builder.InitializationComplete.Remove(this, &DynamicExtensionBuilderController::OnDynamicExtensionInitialized);
  const auto reported = [&](const auto& each) { return !each || each.Get() == &builder; };
  // Empty references are dropped as well, so a builder that is gone does not block the end. A
  // repeated report removes nothing and returns, which keeps completion from being told twice.
  if (std::erase_if(waiting, reported) == 0 || !waiting.empty()) return;
  initialized = true;
  InitializationComplete(*this);
}

void DynamicExtensionBuilderController::Cleanup() {
  // The list is emptied before the calls, so that each builder is cleaned up once even if Cleanup
  // is called again.
  TellEach(std::exchange(activeExtensions, {}), "Cleanup", [](IDynamicExtensionBuilder& each) { each.Cleanup(); });
}

}  // namespace Games::Shared
