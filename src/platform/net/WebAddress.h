#pragma once

#include <string>

namespace Platform {

// An address taken apart. It throws for one that must not be used: only this machine may be talked to unencrypted.
struct WebAddress {
  // The scheme without its "s": "http" or "ws".
  WebAddress(const std::string& url, const std::string& scheme);

  bool isSecure = false;
  bool isThisMachine = false;
  std::string host;
  std::string port;
  std::string target;  // path and query

  // What a server is called by. Many know only the name when the port is the usual one.
  std::string HostHeader() const;
};

}  // namespace Platform
