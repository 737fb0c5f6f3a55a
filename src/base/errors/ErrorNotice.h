#pragma once

#include "base/INetworkData.h"

namespace Integration {

// Something that went wrong, and where.
struct Fault {
  std::string type;  // the level in the log: "Error"
  std::string message;
  std::string stackTrace;
};

// What was going on meanwhile.
struct ErrorContext {
  std::string accountId, userName, userVipLevel;
  std::int64_t userCoins = 0;
  bool userFacebookConnected = false;
  bool userFirstSession = false;
  int userLevel = 0;
  float userLevelProgress = 0;

  std::string version;  // of the content
  std::string logSessionId;
  std::string currentGameId, currentScene;
  bool gameBonusResultsQueued = false;
  bool idle = false;

  std::vector<std::string> previousNotices;  // where they can be seen
  std::vector<std::string> preloadedAssets;
  std::vector<std::pair<std::string, std::string>> stickies;  // command and data
  std::vector<std::string> notes;                             // the newest last
  INetworkData lastServerData;
};

// An error notice as the service that collects them reads it.
ObjectData MakeErrorNotice(const Fault& fault, const ErrorContext& context);

}  // namespace Integration
