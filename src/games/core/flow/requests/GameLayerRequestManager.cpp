#include "GameLayerRequestManager.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/INetworkManager.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"
#include "integration/games/IOutcomeChooser.h"
#include "network/requests/game/SpinRequest.h"

namespace Games::Shared {

using namespace Integration;
using namespace DataForwarderUtility;

static Ref<IServerProxy> GameServer() { return INetworkManager::Instance()->SelectProxy(ServerProxy::RGS); }

void GameLayerRequestManager::RegisterServerEvents() {
  GameServer()->ServerMessageEvent.Add(this, &GameLayerRequestManager::OnServerResponse);
  GameServer()->ServerErrorEvent.Add(this, &GameLayerRequestManager::OnServerError);
  GameServer()->ServerReadyEvent.Add(this, &GameLayerRequestManager::OnServerReady);
  IGameLayer::Instance()->GameReceivedControl.Add(this, &GameLayerRequestManager::OnGameReceivedControl);
}

void GameLayerRequestManager::SendWager(const CabinetInterface::DashConfiguration& bet, bool useFreeMinBet) {
  Items items;
  for (const auto& [key, item] : AdditionalRequestData) items.push_back(item);
  // What still waits was so before this spin. Said later, it would put an end to what the spin has brought.
  for (const auto& [type, request] : std::exchange(queuedRequests, {})) GameServer()->CallServer(request.RequestData);
  PendingServerResponse = hasTalked = true;
  const std::string room = ICasinoManager::Instance()->CurrentRoomId();
  // How free games end is known already.
  const auto game = GameController::Instance();
  const bool isOpen = !useFreeMinBet && game && game->LeadsHome() && IOutcomeChooser::instance;
  const std::optional<int> cheatCode = isOpen ? IOutcomeChooser::instance->ChooseOutcome() : std::nullopt;
  GameServer()->CallServer(cheatCode ? INetworkData(CheatSpinRequest(room, gameName, bet, items, *cheatCode, false))
                                     : SpinRequest(room, gameName, bet, items, useFreeMinBet));
}

void GameLayerRequestManager::SendGameRequest(const INetworkData& requestData) {
  SendServerRequest(RequestType::GameRequest, requestData);
}

void GameLayerRequestManager::SendMachineInfoRequest(const Items& additionalRequestParameters) {
  machineInfoRequest = GameInfoRequest(gameName, additionalRequestParameters);
  SendServerRequest(RequestType::GameRequest, machineInfoRequest, false);
}

void GameLayerRequestManager::SendPresentationCompleteRequest() {
  presentationReported = true;
  const INetworkData request = PresentationCompleteRequest(gameName);
  if (!PendingServerResponse) return SendGameRequest(request);
  queuedRequests.try_emplace(RequestType::GameRequest, QueuedRequest{request});  // the player needn't wait for it
}

void GameLayerRequestManager::SendPowerhitRequest(Items gameData) {
  const auto state = PowerHitServerRequestData::PowerHitData(GetPowerhitIndex(true), std::move(gameData));
  SendServerRequest(RequestType::PowerhitRequest, SetPowerHitDataRequest(gameName, state));
}

void GameLayerRequestManager::SendClearPowerhitRequest() {
  const auto nothing = PowerHitServerRequestData::ClearPowerHitData();
  SendServerRequest(RequestType::PowerhitRequest, SetPowerHitDataRequest(gameName, nothing));
}

void GameLayerRequestManager::SendPersistentPowerHitRequest(const std::string& key, bool resetPowerhitIndex,
                                                            Items persistentData) {
  StorePersistentData(key, resetPowerhitIndex, std::move(persistentData));
  const auto all =
      PowerHitServerRequestData::PersistentPowerHitData(GetPersistentPowerHitIndex(true), AllPersistentData());
  SendServerRequest(RequestType::PowerhitRequest, SetPowerHitDataRequest(gameName, {}, all));
}

void GameLayerRequestManager::SetPersistentPowerhitData(const std::string& key, bool resetPowerhitIndex,
                                                        Items persistentData) {
  StorePersistentData(key, resetPowerhitIndex, std::move(persistentData));
  AttachPersistentData();
}

void GameLayerRequestManager::RemovePersistentPowerhitData(const std::string& key) {
  savedPersistentPowerHitData.erase(key);
  if (savedPersistentPowerHitData.empty()) {
    AdditionalRequestData.erase("PersistentData");
  } else {
    AttachPersistentData();
  }
}

void GameLayerRequestManager::StorePersistentData(const std::string& key, bool resetPowerhitIndex,
                                                  Items persistentData) {
  if (resetPowerhitIndex) savedPersistentPowerHitData.erase(key);
  if (resetPowerhitIndex && savedPersistentPowerHitData.empty()) nextPersistentPowerHitIndex = -1;
  savedPersistentPowerHitData[key] = std::move(persistentData);
}

void GameLayerRequestManager::AttachPersistentData() {
  AdditionalRequestData["PersistentData"] =
      PowerHitServerRequestData::PersistentPowerHitData(GetPersistentPowerHitIndex(true), AllPersistentData());
}

GameLayerRequestManager::Items GameLayerRequestManager::AllPersistentData() const {
  Items all;
  for (const auto& [key, items] : savedPersistentPowerHitData) all.push_back(ObjectData(key, items));
  return all;
}

void GameLayerRequestManager::SendServerRequest(RequestType type, const INetworkData& requestData,
                                                bool requireGameControl) {
  hasTalked = true;
  queuedRequests.erase(RequestType::PowerhitRequest);
  const bool isSave = type == RequestType::PowerhitRequest;
  const bool maySend = !PendingServerResponse && (!requireGameControl || GameLoadUtility::GameHasControl()) &&
                       GameServer()->Is(ServerProxyState::Ready);
  if (maySend) {
    PendingServerResponse = !isSave;
    GameServer()->CallServer(requestData);
  } else if (isSave || (!PendingServerResponse && !queuedRequests.contains(type))) {
    queuedRequests[type] = {requestData, requireGameControl};
  } else {
    throw std::logic_error("Game Layer cannot send GameRequest to the server if already pending a server response.");
  }
}

// The game's own request first. It makes a save that waits with it outdated.
void GameLayerRequestManager::MakeQueuedRequest() {
  if (PendingServerResponse || queuedRequests.empty()) return;
  const auto [type, request] = *queuedRequests.begin();
  queuedRequests.erase(type);
  SendServerRequest(type, request.RequestData, request.RequireGameControl);
}

static bool AnswersGameRequest(const std::string& command) {
  using namespace ServerCommands;
  return command == GetMachineInfo || command == GetSpinResult || command == GetCheatSpinResult ||
         command == PresentationComplete;
}

bool GameLayerRequestManager::IsForThisGame(const INetworkData& message) const {
  if (TextAt(message, "command") != ServerCommands::GetMachineInfo) return machineInfoReceived;
  const std::string machineId = TextAt(message, "data\\machineId");
  return machineId.empty() || machineId == gameName ||
         TextAt(message, "requestId") == TextAt(machineInfoRequest, "requestId");
}

// Any reply but that to a spin has one: nothing is too little.
static bool HasOutcome(const INetworkData& message) {
  const std::string command = TextAt(message, "command");
  if (command != ServerCommands::GetSpinResult && command != ServerCommands::GetCheatSpinResult) return true;
  const INetworkData spin = Find(message, "data\\spinResult", DataType::Object);
  const auto game = GameController::Instance();
  return spin && (!game || game->CanFollow(spin));
}

void GameLayerRequestManager::TakeForRefused(const std::string& command) {
  GameServer()->ServerErrorEvent(ObjectData("", {StringData("command", command)}));
}

bool GameLayerRequestManager::IsMeant(const INetworkData& message) const {
  return !AnswersGameRequest(TextAt(message, "command")) || (IsForThisGame(message) && HasOutcome(message));
}

void GameLayerRequestManager::OnServerResponse(const INetworkData& message) {
  const std::string command = TextAt(message, "command");
  const bool isMachineInfo = command == ServerCommands::GetMachineInfo;
  if (!AnswersGameRequest(command) || !IsForThisGame(message)) return;
  machineInfoReceived |= isMachineInfo;
  presentationReported &= !IsSpin(command);
  // Without an outcome a spin is as good as refused. Whoever hears of that stops the reels and gives the wager back.
  if (!HasOutcome(message)) return GameServer()->ServerErrorEvent(message);
  if (!std::exchange(PendingServerResponse, false)) return;
  if (isMachineInfo) ReadMachineInfo(Find(message, "data\\machineInfo"));
  MakeQueuedRequest();
}

// The network sends spins again by itself after a lost connection, but not this request, without which no game opens.
void GameLayerRequestManager::OnServerReady() {
  if (PendingServerResponse && !machineInfoReceived) GameServer()->CallServer(machineInfoRequest);
  MakeQueuedRequest();
}

// A refused request is over as well, so that the player can try again. What was to be saved after a refused pick has
// not happened.
void GameLayerRequestManager::OnServerError(const INetworkData& error) {
  const std::string command = TextAt(error, "command");
  if (!PendingServerResponse || !AnswersGameRequest(command)) return;
  PendingServerResponse = false;
  if (IsSpin(command)) queuedRequests.erase(RequestType::PowerhitRequest);
  MakeQueuedRequest();
}

void GameLayerRequestManager::ReadMachineInfo(const INetworkData& machineInfo) {
  const INetworkData powerHitId = Find(machineInfo, "PowerHitData\\ID", DataType::Int);
  nextPowerhitIndex = powerHitId ? powerHitId.GetIntData() + 1 : 0;
  const INetworkData persistentId = Find(machineInfo, "PersistentData\\ID", DataType::Int);
  nextPersistentPowerHitIndex = persistentId ? persistentId.GetIntData() + 1 : 0;
  const INetworkData records = Find(machineInfo, "PersistentData\\GameData", DataType::Object);
  if (!persistentId || !records) return;
  for (const INetworkData& record : records.ChildData()) {
    if (record.DataType() == DataType::Object) savedPersistentPowerHitData[record.Name()] = record.ChildData();
  }
}

}  // namespace Games::Shared
