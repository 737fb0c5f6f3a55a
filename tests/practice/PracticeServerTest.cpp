#include <arpa/inet.h>
#include <fmt/format.h>
#include <sys/socket.h>
#include <unistd.h>

#include <deque>
#include <thread>

#include "WorldTest.h"
#include "base/NetworkUtils.h"
#include "platform/net/HttpRequest.h"
#include "platform/net/WebSocket.h"
#include "practice/server/PracticeServer.h"

using Integration::INetworkData;
using Integration::NetworkUtils;
using Practice::PracticeServer;

namespace {

class PracticeServerTest : public WorldTest {
 protected:
  PracticeServerTest() { Connect(); }

  void Until(const std::function<bool()>& hasHappened) {
    for (int frame = 0; !hasHappened(); ++frame) {
      ASSERT_LT(frame, 3000) << "it never happened";
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // other threads look up names
    }
  }

  void Connect() {
    socket = Platform::WebSocket::Make(server.Url() + "/1.27.0/application/connect");
    socket->onText = [this](const std::string& text) { heard.push_back(text); };
    socket->Open();
    Until([&] { return socket->IsOpen(); });
  }

  // The next text of the server.
  INetworkData Hear() {
    Until([&] { return !heard.empty(); });
    const std::string text = heard.front();
    heard.pop_front();
    return NetworkUtils::TransformResponseData(text);
  }

  std::string Request(const std::string& command, const std::string& params) {
    return fmt::format(R"({{"type":"REQUEST","command":"{}","requestId":"request-{}","params":{{"appToken":"{}"{}}}}})",
                       command, ++requests, token, params);
  }

  // The answer to a request. What the server says before it stays in events.
  INetworkData Ask(const std::string& command, const std::string& params = "") {
    socket->Send(Request(command, params));
    return Answer();
  }
  INetworkData Answer() {
    for (events.clear();;) {
      const INetworkData frame = Hear();
      if (!frame || frame["type"].GetStringData() == "RESPONSE") return frame;
      events.push_back(frame);
    }
  }

  PracticeServer server;
  std::unique_ptr<Platform::WebSocket> socket;
  std::deque<std::string> heard;
  std::vector<INetworkData> events;
  std::string token;
  int requests = 0;
};

}  // namespace

TEST_F(PracticeServerTest, Connects) {
  EXPECT_EQ(Hear()["command"].GetStringData(), "SplashScreenEvent");
  EXPECT_EQ(Hear()["command"].GetStringData(), "GameLoading");
  EXPECT_EQ(Hear()["command"].GetStringData(), "PreloadAssets");
}
