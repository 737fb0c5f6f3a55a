#pragma once

#include "INetworkData.h"

namespace Integration {

// For texts that the server reads as null when they are empty.
inline StringData TextOrNull(std::string name, const std::string& text) {
  return StringData(std::move(name), text.empty() ? std::nullopt : std::optional(text));
}

}  // namespace Integration
