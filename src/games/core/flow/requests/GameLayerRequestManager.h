#pragma once

#include "engine/Engine.h"
#include "games/core/flow/requests/GameServerRequest.h"
#include "integration/games/IGameController.h"

namespace Games::Shared {

// The way of a loaded game to its server. One request of the game at a time is on its way; another one waits here until
// the game has control and the server is ready. How far a feature has come is saved in between, and only the newest
// such state counts.
class GameLayerRequestManager : public Object {
 public:
  using Items = std::vector<INetworkData>;

  explicit GameLayerRequestManager(std::string gameName) : gameName(std::move(gameName)) {}

  void RegisterServerEvents();

  // A press of the spin button. Nothing holds it up, as the reels turn already.
  void SendWager(const Integration::CabinetInterface::DashConfiguration& bet, bool useFreeMinBet);
  // Throws while a reply is still awaited, or another request waits: a game asks one thing at a time.
  void SendGameRequest(const INetworkData& requestData);
  // A GameSpinRequest or a GamePickRequest for this game, with what else these take.
  template <class... Data>
  void SendSpin(const Data&... data) {
    SendGameRequest(GameSpinRequest(gameName, data...));
  }
  template <class... Data>
  void SendPick(const Data&... data) {
    SendGameRequest(GamePickRequest(gameName, data...));
  }
  void SendMachineInfoRequest(const Items& additionalRequestParameters);
  // The player has seen a feature to its end.
  void SendPresentationCompleteRequest();
  // Whether that has been said since the last spin.
  bool PresentationReported() const { return presentationReported; }

  // Saves how far the feature has come, or forgets it.
  void SendPowerhitRequest(Items gameData);
  void SendClearPowerhitRequest();
  // Keeps something of a feature's on the server between visits. Sent at once, or along with the next spin.
  void SendPersistentPowerHitRequest(const std::string& key, bool resetPowerhitIndex, Items persistentData);
  void SetPersistentPowerhitData(const std::string& key, bool resetPowerhitIndex, Items persistentData);
  void RemovePersistentPowerhitData(const std::string& key);
  Items AllPersistentData() const;

  // The id of the next save.
  int GetPowerhitIndex(bool increment) { return increment ? nextPowerhitIndex++ : nextPowerhitIndex; }
  int GetPersistentPowerHitIndex(bool increment) {
    return increment ? nextPersistentPowerHitIndex++ : nextPersistentPowerHitIndex;
  }

  // Whether the game may take the message. A reply that was still on its way when the last game closed is not for this
  // one, and a spin without an outcome for none.
  bool IsMeant(const INetworkData& message) const;

  // A reply with which the game cannot go on is as good as refused: the player is back in the lobby, and may open the
  // game again.
  static void TakeForRefused(const std::string& command);

  // Whether the game has asked for something or saved it since the last call, or still awaits a reply.
  bool HasTalked() { return std::exchange(hasTalked, false) || PendingServerResponse; }

  bool PendingServerResponse = false;  // a reply is awaited
  // What goes along with each press of the spin button, until it is taken out again.
  std::map<std::string, INetworkData> AdditionalRequestData;

 private:
  enum class RequestType { GameRequest, PowerhitRequest };
  struct QueuedRequest {
    INetworkData RequestData;
    bool RequireGameControl = true;
  };

  void SendServerRequest(RequestType type, const INetworkData& requestData, bool requireGameControl = true);
  void MakeQueuedRequest();
  bool IsForThisGame(const INetworkData& message) const;
  void OnServerResponse(const INetworkData& message);
  void OnServerError(const INetworkData& error);
  void OnServerReady();
  void OnGameReceivedControl(const std::string& game, bool firstControlled) { MakeQueuedRequest(); }
  void ReadMachineInfo(const INetworkData& machineInfo);
  void StorePersistentData(const std::string& key, bool resetPowerhitIndex, Items persistentData);
  void AttachPersistentData();

  std::string gameName;
  INetworkData machineInfoRequest;
  bool machineInfoReceived = false;
  bool presentationReported = false;
  bool hasTalked = false;
  std::map<RequestType, QueuedRequest> queuedRequests;
  int nextPowerhitIndex = 0;
  int nextPersistentPowerHitIndex = 0;
  std::map<std::string, Items> savedPersistentPowerHitData;
};

}  // namespace Games::Shared
