#pragma once

#include "WebSocketServerProxy.h"

namespace Vorq::Network {

// The line to the game server, with the player's session on it. After a lost connection the server is told who is back,
// and then hears once more what it may have missed.
class AuthenticatedServerProxy : public WebSocketServerProxy {
 protected:
  std::string SocketAddress() const override;
  void Greet() override;
  bool ProcessMessage(const INetworkData& message) override;

 private:
  void TakeAccount(const INetworkData& player);

  bool loggedInThisSession = false;
  std::string accountId;  // who has signed in last
};

}  // namespace Vorq::Network
