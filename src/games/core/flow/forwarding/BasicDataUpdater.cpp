#include "BasicDataUpdater.h"

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/INetworkManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<BasicDataUpdater> registeredBasicDataUpdater;

void BasicDataUpdater::Describe(Fields& fields) {
  fields(NAMED(operateIfInactive, sceneName, filterSpinResultUsingSceneName));
  fields("spinResultDataForwarderMonos", spinResultDataForwarders);
  fields("machineInfoDataForwarderMonos", machineInfoDataForwarders);
}

void BasicDataUpdater::OnCreated() {
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerMessageEvent.Add(this, &BasicDataUpdater::UpdateData);
}

void BasicDataUpdater::UpdateData(const INetworkData& receivedData) {
  if (!operateIfInactive && !Running()) return;
  const Ref<GameController> game = GameController::Instance();
  if (game && !game->RequestManager().IsMeant(receivedData)) return;
  const std::string command = TextAt(receivedData, "command");
  if (command == ServerCommands::GetMachineInfo) {
    const INetworkData machine = Find(receivedData, "data\\machineInfo");
    const INetworkData part = sceneName.empty() ? machine : Find(machine, sceneName);
    TellEach(machineInfoDataForwarders, "ForwardData", [&](IDataForwarder& forwarder) { forwarder.ForwardData(part); });
    ProcessSpinResult(Find(receivedData, "data\\lastSpin"));
  } else if (Integration::IsSpin(command)) {
    ProcessSpinResult(Find(receivedData, "data\\spinResult"));
  }
}

void BasicDataUpdater::ProcessSpinResult(const INetworkData& spinResultData) {
  const bool isElsewhere = !sceneName.empty() && filterSpinResultUsingSceneName &&
                           TextAt(spinResultData, "Location\\Scene") != sceneName &&
                           TextAt(spinResultData, "NextLocation\\Scene") != sceneName;
  if (!isElsewhere) ForwardSpinResult(spinResultData);
}

void BasicDataUpdater::ForwardSpinResult(const INetworkData& spinResultData) {
  TellEach(spinResultDataForwarders, "ForwardData",
           [&](IDataForwarder& forwarder) { forwarder.ForwardData(spinResultData); });
}

}  // namespace Games::Shared
