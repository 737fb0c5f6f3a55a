#pragma once

#include "base/NetworkUtils.h"

// A message of the server, as tests write it down.
inline Integration::INetworkData FromJson(const std::string& json) {
  return Integration::NetworkUtils::TransformResponseData(json);
}
