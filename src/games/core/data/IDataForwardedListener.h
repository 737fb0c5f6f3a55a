#pragma once

#include <string>

namespace Games::Shared {

// Hears of a reply before anything of it has been forwarded, for instance to forget the last spin's values.
class IPreDataForwardedListener {
 public:
  virtual ~IPreDataForwardedListener() = default;
  virtual void PreDataForwarded(const std::string& command) = 0;
};

// Hears of a reply when every forwarder of the game has had its part of it: the time to act on several values at once.
class IAllDataForwardedListener {
 public:
  virtual ~IAllDataForwardedListener() = default;
  virtual void AllDataForwarded(const std::string& command) = 0;
};

}  // namespace Games::Shared
