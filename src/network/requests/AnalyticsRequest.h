#pragma once

#include "base/ServerRequest.h"
#include "base/commands/Session.h"

namespace Integration {

// Something that the casino's makers want to count: a view was opened, a game has loaded.
struct AnalyticsRequest : ServerRequest {
  AnalyticsRequest(std::string type, std::string name, std::vector<INetworkData> parameters)
      : ServerRequest(ServerCommands::SendAnalytic,
                      {StringData("event_type", std::move(type)), StringData("event_name", std::move(name)),
                       ObjectData("event_params", std::move(parameters))}) {}
};

}  // namespace Integration
