/*
 * Drives the download proxy with requests that a test answers by hand through TestHttp. Fetch()
 * asks for an address, a few frames let the proxy send it, and the test then announces a size,
 * delivers bytes, answers or fails. The listener writes the proxy's messages and errors into a
 * diary. The tests cover doubled addresses, the limit on downloads at one time, and what happens
 * when a line goes quiet.
 */
#include "WorldTest.h"
#include "base/TakeValue.h"
#include "network/TestHttp.h"
#include "network/downloads/AssetBundleServerProxy.h"

using namespace Integration;

namespace Vorq::Network {
namespace {

class DownloadTest : public WorldTest {
 protected:
  DownloadTest() {
    proxy.ServerMessageEvent.Add(&listener, &Listener::Message);
    proxy.ServerErrorEvent.Add(&listener, &Listener::Error);
    proxy.Connect();
  }

  struct Listener : Object {
    void Message(const INetworkData& message) {
      diary += TextOf(message["filename"]) + " " + TextOf(message["status"]) + " ";
    }
    void Error(const INetworkData& message) {
      diary += TextOf(message["filename"]) + " " + TextOf(message["error"]) + " ";
    }
    std::string diary;
  };

  void Fetch(const std::string& name) { proxy.CallServer(DownloadRequest("https://files/" + name, name, {})); }
  std::string Diary() { return std::exchange(listener.diary, ""); }

  // Its constructor makes TestHttp the maker of requests and empties the list of those sent, so it
  // stands before the proxy.
  TestHttp http;
  Listener listener;
  AssetBundleServerProxy& proxy = stage.Add<AssetBundleServerProxy>();
};

}  // namespace

TEST_F(DownloadTest, FetchesEachAddressOnceAndTellsHowItEnds) {
  Fetch("a");
  Fetch("a");
  Fetch("b");
  Frames(2);
  // Three calls but two addresses, so two requests.
  ASSERT_EQ(http.sent.size(), 2u);
  http.sent[0]->Announce(4);
  Frames(1);
  // Progress is told once the size is known; b has announced nothing yet.
  EXPECT_EQ(Diary(), "a DOWNLOAD_PROGRESS ");
  http.sent[0]->Answer("text");
  http.sent[1]->Fail("refused");
  Frames(1);
  EXPECT_EQ(Diary(), "b DOWNLOAD_PROGRESS a DOWNLOAD_COMPLETE b refused ");
  EXPECT_TRUE(http.sent.empty());
  // The first download of a has ended, so its address may be fetched anew. Cancelling works for
  // this one, while b is no longer running and gives false.
  Fetch("a");
  Frames(2);
  EXPECT_EQ(http.sent.size(), 1u);
  EXPECT_TRUE(proxy.CancelServerRequest("https://files/a"));
  EXPECT_FALSE(proxy.CancelServerRequest("https://files/b"));
  Frames(1);
  EXPECT_EQ(Diary(), "a DOWNLOAD_PROGRESS a aborted ");
}

TEST_F(DownloadTest, RunsNoMoreAtOnceThanTheServerWants) {
  proxy.concurrentDownloadsLimit = 2;
  proxy.SignalReady();
  for (const char* name : {"a", "b", "c", "d"}) Fetch(name);
  Frames(2);
  EXPECT_EQ(http.sent.size(), 2u);
  // A finished request takes itself off the list when it is destroyed. So b moves to the front and
  // c, the next in the queue, comes second.
  http.sent[0]->Answer("");
  Frames(1);
  ASSERT_EQ(http.sent.size(), 2u);
  EXPECT_EQ(http.sent[1]->url, "https://files/c");
}

TEST_F(DownloadTest, StartsAgainWhenNothingArrives) {
  proxy.SetStallErrorLimit(1);
  std::vector<std::string> stalled;
  struct Reporter : Object {
    explicit Reporter(std::vector<std::string>& all) : all(all) {}
    void Report(const std::string& url) { all.push_back(url); }
    std::vector<std::string>& all;
  } reporter(stalled);
  proxy.DownloadStalledEvent.Add(&reporter, &Reporter::Report);
  Fetch("a");
  Frames(2);
  http.sent[0]->Announce(100);
  Frames(1);
  // Each round half the bytes come and then nothing for eight frames of a second each. The proxy
  // logs it and replaces the request, so sent[0] is a new one each time and needs its size
  // announced again.
  for (int i = 0; i < 3; ++i) {
    http.sent[0]->Receive(50);
    Frames(8, 1);
    EXPECT_NE(TakeLog(), "");
    ASSERT_EQ(http.sent.size(), 1u);
    http.sent[0]->Announce(100);
  }
  // Three stalls, but the address is reported once. The listener isn't told of the new starts
  // either: the diary below has a single progress.
  EXPECT_EQ(stalled.size(), 1u);
  http.sent[0]->Answer("done");
  Frames(1);
  EXPECT_EQ(Diary(), "a DOWNLOAD_PROGRESS a DOWNLOAD_COMPLETE ");
}

TEST_F(DownloadTest, LetsOthersGoFirstWhenNothingArrives) {
  // With room for one download, the stalled one must give up its place before "game" can be sent.
  proxy.concurrentDownloadsLimit = 1;
  proxy.SignalReady();
  for (const char* name : {"dead", "game"}) Fetch(name);
  Frames(2);
  http.sent[0]->Announce(100);
  Frames(8, 1);
  EXPECT_NE(TakeLog(), "");
  ASSERT_EQ(http.sent.back()->url, "https://files/game");
  http.sent.back()->Answer("");
  Frames(1);
  EXPECT_EQ(http.sent.back()->url, "https://files/dead") << "its turn comes again";
}

// On a slow line it takes seconds until the server is found.
TEST_F(DownloadTest, LeavesANewLineItsTime) {
  Fetch("a");
  Frames(2);
  http.sent[0]->Announce(100);
  Frames(8, 1);
  EXPECT_NE(TakeLog(), "") << "nothing arrived, and it began anew";
  // The new request has no size announced yet, and ten quiet seconds don't end it, though eight
  // ended the one before.
  Frames(10, 1);
  http.sent[0]->Answer("done");
  Frames(1);
  EXPECT_EQ(Diary(), "a DOWNLOAD_PROGRESS a DOWNLOAD_COMPLETE ");
}

// A slow or minimised app catches up with the clock in a single frame, in which hardly anything can arrive.
TEST_F(DownloadTest, DoesNotBlameTheLineForTimeThatTheAppHasMissed) {
  Fetch("a");
  Frames(2);
  http.sent[0]->Announce(100);
  Frames(1);
  Clock::SetTimeScale(0);
  // A whole minute passes in one frame, far more than the eight seconds that end a quiet download
  // elsewhere in these tests.
  Frames(1, 60);
  Clock::SetTimeScale(1);
  Frames(2);
  http.sent[0]->Answer("done");
  Frames(1);
  EXPECT_EQ(Diary(), "a DOWNLOAD_PROGRESS a DOWNLOAD_COMPLETE ");
}

// Else whoever waits for it would sit in front of a loading screen for ever.
TEST_F(DownloadTest, GivesUpWhenTheServerOnlyPromises) {
  Fetch("a");
  Frames(2);
  int lines = 0;
  // A size is announced for each new request, but no byte follows. The bound of 100 keeps the loop
  // from running for ever if the proxy never gave up.
  for (; !http.sent.empty() && lines < 100; ++lines) {
    http.sent[0]->Announce(100);
    Frames(8, 1);
  }
  // The first request and ten new starts; after that the listener gets the error.
  EXPECT_EQ(lines, 11);
  EXPECT_EQ(Diary(), "a DOWNLOAD_PROGRESS a aborted ");
  EXPECT_NE(TakeLog(), "");
}

}  // namespace Vorq::Network
