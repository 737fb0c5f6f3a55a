#pragma once

#include <deque>

#include "integration/IServerProxy.h"
#include "network/requests/PingRequest.h"
#include "platform/net/WebSocket.h"

namespace Vorq::Network {

using Integration::INetworkData;
using Integration::ServerProxyState;

// By which the server knows the player. Empty when the data of a message have none that is of any use.
std::string AppTokenIn(const INetworkData& data);

// Keeps the line to a server up: asks every few seconds whether the server is still there (a heartbeat), and connects
// again when the line is lost. Requests that must not get lost are held until they are answered, and those that must
// not come twice are refused when their answer is lost.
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

  // While the line stands: the server is heard, but has long been silent on some requests. On a new line they are asked
  // anew, and count as refused when it is silent there, too.
  virtual void GiveUpWaiting();

  // Not answered yet, and still worth an answer.
  bool IsHeld(const INetworkData& request) const;
  // Asks for none of it again, and takes no answer that is still on its way.
  void ForgetHeldRequests();
  void LeaveTheLastGame();

  std::vector<INetworkData> savedOutboundServerRequests;  // in the order in which they were first sent

 private:
  void Open();
  bool IsStuck() const;
  std::vector<std::string> Awaited() const;  // the ids of what must not get lost, and is not answered yet
  void ConnectHandler();
  void MessageHandler(const std::string& text);
  void PartHandler();
  void Receive(const INetworkData& message);
  void ConnectionLost();
  void TellWhyNot(const std::string& reason);

  void DoubtAnswers();
  void TellOfLostAnswers();
  void TakeForRefused(const INetworkData& request, const std::string& error = "");
  void BeginPinging(int interval);
  Routine PingServer();
  Routine DelayReconnect();
  Routine DisconnectAtEndOfFrame();

  std::vector<std::pair<INetworkData, double>> sentOnce;  // and not answered yet: since when nothing has come
  std::vector<INetworkData> lostWithLine;                 // the same, on a line that is gone
  std::map<std::string, double> silentSince;      // what must not get lost, since the line or the player came back
  std::map<std::string, bool> doubts;             // whose answers may have got lost: true until there is a new line
  std::map<std::string, double> sessionRequests;  // without an answer: since when nothing has come
  std::optional<double> partialSince;             // a message that has come in part: since when
  std::deque<std::string> answeredRequests;       // the ids of the last ones that were held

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
