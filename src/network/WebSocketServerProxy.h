#pragma once

#include "OpenRequests.h"
#include "integration/IServerProxy.h"
#include "network/requests/PingRequest.h"
#include "platform/net/WebSocket.h"

namespace Vorq::Network {

using Integration::ServerProxyState;

// By which the server knows the player. Empty when the data of a message have none that is of any use.
std::string AppTokenIn(const INetworkData& data);

// Keeps the line to a server up: asks every few seconds whether the server is still there (a heartbeat), and connects
// again when the line is lost, or an answer. What becomes of the requests then is up to OpenRequests.
class WebSocketServerProxy : public Component, public virtual Integration::IServerProxy {
 public:
  ServerProxyState State() const override { return state; }
  bool MaintainsConnection() const override { return true; }
  void Connect() override;
  // What is sent while there is no connection is lost, unless it must not be.
  void CallServer(const INetworkData& requestData) override;
  bool CancelServerRequest(const std::string&) override { return false; }
  // Whether the server may already take what it hears for another player's than the one who is known here.
  bool IsSigningIn() const;

  // Whether the log has all that the app and the server tell each other.
  static inline bool isLogged = false;

 protected:
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool focused) override;

  virtual std::string SocketAddress() const = 0;
  // The line is up. What is sent now reaches the server first.
  virtual void Greet() {}
  // Looks at a message before the others do. True when it is not for them.
  virtual bool ProcessMessage(const INetworkData& message);

  // By which the server has its time. An answer behind a long message is late because of that, and not lost.
  double Now() const;

  OpenRequests requests;

 private:
  void Open();
  void ConnectHandler();
  void MessageHandler(const std::string& text);
  void PartHandler();
  void Receive(const INetworkData& message);
  void ConnectionLost();
  void TellWhyNot(const std::string& reason);

  void BeginPinging(int interval);
  Routine PingServer();
  Routine DelayReconnect();
  Routine DisconnectAtEndOfFrame();

  std::optional<double> partialSince;  // a message that has come in part: since when
  double secondsOfParts = 0;           // that others have taken

  ServerProxyState state = ServerProxyState::Disconnected;
  std::unique_ptr<Platform::WebSocket> websocket;
  std::string toldReason;  // for which it could not be reached
  const Integration::PingRequest pingRequest;
  int pingInterval = 0;  // seconds
  int missedPings = 0;   // since the server was last heard
  int patience = 1;      // grows with each line in a row on which nobody could sign in
  bool automaticReconnect = true;
  RoutineHandle pinging, reconnecting;
};

}  // namespace Vorq::Network
