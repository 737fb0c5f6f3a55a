/*
 * Plays the real NetworkManager against a PracticeServer that lives inside the test. The fixture
 * points the app at the server's address, starts the manager, counts incoming messages by command
 * and waits for the proxy to be ready before a test body runs. The tests then send requests and
 * step frames until a count or the server's coins change.
 */
#include <thread>

#include "WorldTest.h"
#include "base/AppSettings.h"
#include "network/NetworkManager.h"
#include "network/requests/game/SpinRequest.h"
#include "network/requests/login/GuestLoginRequest.h"
#include "practice/server/PracticeServer.h"

using namespace Integration;
using Vorq::Network::NetworkManager;

namespace {

class NetworkManagerTest : public WorldTest {
 protected:
  NetworkManagerTest() {
    AppSettings::deployment.GameServer = casino.Url();
    INetworkManager::Use<NetworkManager>();
    INetworkManager::Instance()->Init();
    Server().ServerMessageEvent.Add(
        {&stage, [this](const INetworkData& message) { ++heard[message["command"].GetStringData()]; }});
    Until([] { return Server().Is(ServerProxyState::Ready); });
  }

  static IServerProxy& Server() { return *INetworkManager::Instance()->SelectProxy(ServerProxy::RGS); }
  void Until(const std::function<bool()>& hasHappened) {
    // ASSERT leaves only this method when 3000 frames have passed; the test that called it goes on
    // with its next line.
    for (int frame = 0; !hasHappened(); ++frame) {
      ASSERT_LT(frame, 3000) << "it never happened";
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // other threads look up names
    }
  }
  void Hear(const std::string& command) {
    Until([&] { return heard[command] > 0; });
  }

  Practice::PracticeServer casino;
  std::map<std::string, int> heard;  // how often each message has come
};

}  // namespace

TEST_F(NetworkManagerTest, KnowsItsProxies) {
  EXPECT_TRUE(Server().MaintainsConnection());
  EXPECT_FALSE(INetworkManager::Instance()->SelectProxy(ServerProxy::ExternalServer)->MaintainsConnection());
  EXPECT_FALSE(INetworkManager::Instance()->SelectProxy(static_cast<ServerProxy>(3)));
}

TEST_F(NetworkManagerTest, ASpinInATunnelCostsOneBet) {
  INetworkManager::Send(GuestLoginRequest({}));
  Hear("account/login/guest");
  const std::int64_t coins = casino.Coins();

  // 5 lines at 40 each make one bet of 200.
  const CabinetInterface::DashConfiguration bet{.BetIndex = 1, .NumLines = 5, .ServerBetIndex = 1, .WagerPerLine = 40};
  casino.DealNext({"loss", "loss"});
  // With the server silent, the changed coins are the sign that the spin was played although its
  // answer never came. Then the line is cut and the server may speak again.
  casino.SetSilent(true);
  INetworkManager::Send(SpinRequest("lobby", "IvrKss_5R", bet, {}, false));
  Until([&] { return casino.Coins() != coins; });
  casino.DropConnections();
  casino.SetSilent(false);
  Hear("machine/spin");
  // A second answer gets 200 frames to turn up; a spin played twice would have cost 400.
  Frames(200);
  EXPECT_EQ(casino.Coins(), coins - 200);
  EXPECT_EQ(heard["machine/spin"], 1);
}
