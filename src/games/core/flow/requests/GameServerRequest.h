#pragma once

#include "base/ServerRequest.h"

namespace Games::Shared {

using Integration::INetworkData;

// What a game asks of the server beside the player's wager, which is a SpinRequest.
// The server is told the room along with it. Items that are empty are left out.
class GameServerRequest : public Integration::ServerRequest {
 public:
  using Items = std::vector<INetworkData>;

  explicit GameServerRequest(std::string command, Items items = {});
};

// Everything about the machine, when its game opens.
class GameInfoRequest : public GameServerRequest {
 public:
  GameInfoRequest(const std::string& gameName, Items extraMachineInfoRequestParams);
};

// A spin of a feature, such as a free game.
class GameSpinRequest : public GameServerRequest {
 public:
  explicit GameSpinRequest(const std::string& gameName, INetworkData powerHitData = {},
                           INetworkData additionalData = {});
};

// What the player has picked in a bonus.
class GamePickRequest : public GameServerRequest {
 public:
  explicit GamePickRequest(const std::string& gameName, INetworkData powerHitData = {});
  GamePickRequest(const std::string& gameName, std::string pick, INetworkData powerHitData = {});
  GamePickRequest(const std::string& gameName, Items pickInfo, INetworkData powerHitData);
  explicit GamePickRequest(Items additionalData);
};

// The player has seen the feature to its end.
class PresentationCompleteRequest : public GameServerRequest {
 public:
  explicit PresentationCompleteRequest(const std::string& gameName);
};

// How far the player has come in a feature, to go on there after the app was closed; and what the machine keeps for
// the player between visits.
class SetPowerHitDataRequest : public GameServerRequest {
 public:
  SetPowerHitDataRequest(const std::string& gameName, INetworkData powerHitData, INetworkData persistentData = {});
};

// The parts of requests that carry such states. The ids count the saves.
namespace PowerHitServerRequestData {

INetworkData PowerHitData(int id, std::vector<INetworkData> additionalData);
INetworkData PersistentPowerHitData(int id, std::vector<INetworkData> additionalData);
INetworkData ClearPowerHitData();

}  // namespace PowerHitServerRequestData

}  // namespace Games::Shared
