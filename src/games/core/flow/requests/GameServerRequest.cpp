#include "GameServerRequest.h"

#include "base/commands/play/Machines.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using namespace Integration;

static std::vector<INetworkData> WithRoom(std::vector<INetworkData> items) {
  items.push_back(StringData("roomId", ICasinoManager::Instance()->CurrentRoomId()));
  return items;
}

static INetworkData MachineId(const std::string& gameName) { return StringData("machineId", gameName); }

GameServerRequest::GameServerRequest(std::string command, Items items)
    : ServerRequest(std::move(command), WithRoom(std::move(items))) {}

GameInfoRequest::GameInfoRequest(const std::string& gameName, Items extraMachineInfoRequestParams)
    : GameServerRequest(ServerCommands::GetMachineInfo,
                        {MachineId(gameName),
                         ObjectData("extraMachineInfoRequestParams", std::move(extraMachineInfoRequestParams))}) {}

GameSpinRequest::GameSpinRequest(const std::string& gameName, INetworkData powerHitData, INetworkData additionalData)
    : GameServerRequest(ServerCommands::GetSpinResult, {MachineId(gameName), powerHitData, additionalData}) {}

GamePickRequest::GamePickRequest(const std::string& gameName, INetworkData powerHitData)
    : GameServerRequest(ServerCommands::GetSpinResult, {MachineId(gameName), powerHitData}) {}

GamePickRequest::GamePickRequest(const std::string& gameName, std::string pick, INetworkData powerHitData)
    : GamePickRequest(gameName, Items{StringData("pick", std::move(pick))}, powerHitData) {}

GamePickRequest::GamePickRequest(const std::string& gameName, Items pickInfo, INetworkData powerHitData)
    : GameServerRequest(ServerCommands::GetSpinResult,
                        {MachineId(gameName), ObjectData("ClientResponse", std::move(pickInfo)), powerHitData}) {}

GamePickRequest::GamePickRequest(Items additionalData)
    : GameServerRequest(ServerCommands::GetSpinResult, std::move(additionalData)) {}

PresentationCompleteRequest::PresentationCompleteRequest(const std::string& gameName)
    : GameServerRequest(ServerCommands::PresentationComplete, {MachineId(gameName)}) {}

SetPowerHitDataRequest::SetPowerHitDataRequest(const std::string& gameName, INetworkData powerHitData,
                                               INetworkData persistentData)
    : GameServerRequest(ServerCommands::SetPowerHitData, {MachineId(gameName), powerHitData, persistentData}) {}

namespace PowerHitServerRequestData {

INetworkData PowerHitData(int id, std::vector<INetworkData> additionalData) {
  return ObjectData("PowerHitData",
                    {IntData("ID", id), BoolData("Clear", false), ObjectData("GameData", std::move(additionalData))});
}

INetworkData PersistentPowerHitData(int id, std::vector<INetworkData> additionalData) {
  return ObjectData("PersistentData", {IntData("ID", id), ObjectData("GameData", std::move(additionalData))});
}

INetworkData ClearPowerHitData() { return ObjectData("PowerHitData", {BoolData("Clear", true)}); }

}  // namespace PowerHitServerRequestData

}  // namespace Games::Shared
