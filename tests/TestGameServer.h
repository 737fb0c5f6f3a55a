#pragma once

#include "base/NetworkUtils.h"
#include "integration/INetworkManager.h"

namespace Integration {

// The game server as a test plays it: it keeps what it was asked and answers when told.
class TestGameServer : public Object, public virtual IServerProxy {
 public:
  ServerProxyState State() const override {
    return ready ? ServerProxyState::Connected | ServerProxyState::Ready : ServerProxyState::Disconnected;
  }
  bool MaintainsConnection() const override { return true; }
  void Connect() override {}
  void CallServer(const INetworkData& request) override { requests.push_back(request); }
  bool CancelServerRequest(const std::string&) override { return false; }

  // The connection is there, or lost.
  void SetReady(bool value) {
    ready = value;
    (ready ? ServerReadyEvent : ServerDisconnectedEvent)();
  }
  // Sends a message: {"command":"machine/spin","requestId":"7","data":{...}}
  void Send(const std::string& message) { ServerMessageEvent(NetworkUtils::TransformResponseData(message)); }
  void Refuse(const std::string& message) { ServerErrorEvent(NetworkUtils::TransformResponseData(message)); }

  // The commands of all requests since the last time: "machine/info machine/spin".
  std::string TakeRequests() {
    std::string commands;
    for (const INetworkData& request : std::exchange(requests, {})) {
      commands += (commands.empty() ? "" : " ") + request["command"].GetStringData();
    }
    return commands;
  }

  bool ready = true;
  std::vector<INetworkData> requests;
};

class TestNetwork : public Object, public virtual INetworkManager {
 public:
  void Init() override {}
  Ref<IServerProxy> SelectProxy(ServerProxy) const override { return const_cast<TestGameServer*>(&gameServer); }

  TestGameServer gameServer;
};

}  // namespace Integration
