#include <sys/resource.h>

#include <csignal>
#include <filesystem>

#include "NetTest.h"
#include "platform/bundles/BundleCache.h"
#include "platform/device/Device.h"
#include "platform/net/HttpRequest.h"
#include "platform/net/RetryPause.h"

using Platform::BundleArchive;
using Platform::BundleCache;
using Platform::Hash128;
using Platform::HttpRequest;
using Platform::HttpResponse;
using Platform::NetSettings;
using Platform::RetryPause;
using Platform::Time;

class HttpRequestTest : public NetTest {
 protected:
  const HttpResponse& Get(const std::string& url) {
    request = HttpRequest::Make(url);
    return Finish();
  }
  const HttpResponse& GetBundle(const std::string& url, const HttpRequest::CachedBundle& bundle) {
    request = HttpRequest::Make(url);
    request->bundle = bundle;
    return Finish();
  }
  const HttpResponse& Finish() {
    request->Send();
    Until([&] { return request->Response().isDone; });
    Frames(2);
    return request->Response();
  }

  static bool AreDone(const std::vector<std::unique_ptr<HttpRequest>>& requests) {
    return std::all_of(requests.begin(), requests.end(), [](auto& each) { return each->Response().isDone; });
  }

  std::unique_ptr<HttpRequest> request;
};

static std::string Ok(std::string_view body) {
  return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + std::string(body);
}

static LocalServer::Talk Answer(const std::string& answer) {
  return [answer](LocalServer::Visitor& visitor) {
    visitor.ReadHead();
    visitor.Send(answer);
  };
}

// A chunk for as long as anybody listens, at most 50 MB.
static LocalServer::Talk Flood(const std::string& start, char letter) {
  return [=](LocalServer::Visitor& visitor) {
    visitor.ReadHead();
    visitor.Send(start);
    const std::string chunk(1 << 20, letter);
    for (int i = 0; i < 50 && visitor.Send(chunk); ++i) {
    }
  };
}

TEST_F(HttpRequestTest, GetsAndPosts) {
  LocalServer echo([](LocalServer::Visitor& visitor) {
    std::string question = visitor.ReadHead();
    const size_t length = question.find("Content-Length: ");
    if (length != question.npos) question += visitor.Read(std::stoul(question.substr(length + 16)));
    visitor.Send("HTTP/1.1 100 Continue\r\nX-Early: yes\r\n\r\nHTTP/1.1 200 OK\r\nX-Mood:  fine \r\n");
    visitor.Send("Content-Length: " + std::to_string(question.size()) + "\r\n\r\n" + question);
  });

  request = HttpRequest::Make("http://" + echo.Address() + "/bundles/a?b=c#d");
  request->headers["Pragma"] = "no-cache";
  const HttpResponse& response = Finish();
  EXPECT_FALSE(response.HasFailed()) << response.error;
  EXPECT_EQ(response.status, 200);
  EXPECT_EQ(response.Header("x-mood"), "fine");
  EXPECT_EQ(response.Header("X-Early"), std::nullopt);
  EXPECT_EQ(response.Header("Content-Length"), std::to_string(response.downloadedBytes));
  EXPECT_TRUE(response.body.starts_with("GET /bundles/a?b=c HTTP/1.1\r\n")) << response.body;
  EXPECT_NE(response.body.find("\r\nPragma: no-cache\r\n"), std::string::npos) << response.body;

  request->post = HttpRequest::Form({{"accountId", "1&2"}, {"prizeType", "ö"}});
  Finish();
  EXPECT_TRUE(response.body.starts_with("POST ")) << response.body;
  EXPECT_NE(response.body.find("\r\nContent-Type: application/x-www-form-urlencoded\r\n"), std::string::npos);
  EXPECT_TRUE(response.body.ends_with("\r\n\r\naccountId=1%262&prizeType=%C3%B6")) << response.body;

  request->post = {"{\"type\":\"ERROR\"}", "application/json"};
  Finish();
  EXPECT_NE(response.body.find("\r\nContent-Type: application/json\r\n"), std::string::npos) << response.body;
  EXPECT_TRUE(response.body.ends_with("\r\n\r\n{\"type\":\"ERROR\"}")) << response.body;
}

TEST_F(HttpRequestTest, TellsHowFarItIs) {
  std::atomic<bool> goesOn = false;
  LocalServer server([&](LocalServer::Visitor& visitor) {
    visitor.ReadHead();
    visitor.Send("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nab");
    while (!goesOn) std::this_thread::yield();
    visitor.Send("cdefgh");
  });
  request = HttpRequest::Make("http://" + server.Address());
  request->Send();
  const HttpResponse& response = request->Response();
  EXPECT_EQ(response.Progress(), 0);
  Until([&] { return response.downloadedBytes == 2; });
  EXPECT_FALSE(response.isDone);
  EXPECT_EQ(response.Header("content-length"), "8");
  EXPECT_EQ(response.Progress(), 0.25f);
  goesOn = true;
  Until([&] { return response.isDone; });
  EXPECT_EQ(response.Progress(), 1);
  EXPECT_EQ(response.body, "abcdefgh");
}

TEST_F(HttpRequestTest, EveryFaultEndsAsOneError) {
  NetSettings::silenceSeconds = 1;
  const std::string elsewhere = "HTTP/1.1 302 Found\r\nLocation: ";
  const struct {
    const char* name;
    LocalServer::Talk talk;
    const char* error;
  } faults[] = {
      {"hangs up at once", [](auto&) {}, "Server returned nothing"},
      {"never answers", [](auto& visitor) { visitor.WaitUntilGone(); }, "Timeout"},
      {"falls silent",
       [](auto& visitor) {
         visitor.ReadHead();
         visitor.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nh");
         visitor.WaitUntilGone();
       },
       "Timeout"},
      {"breaks off", Answer("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf of i"), "partial file"},
      {"leads in circles", Answer(elsewhere + "/again\r\nContent-Length: 0\r\n\r\n"), "from address to address"},
      {"leads to an insecure place", Answer(elsewhere + "http://example.com/\r\nContent-Length: 0\r\n\r\n"),
       "example.com may only be reached by https"},
      {"leads to a file", Answer(elsewhere + "file:///etc/passwd\r\nContent-Length: 0\r\n\r\n"), "only be reached"},
      {"sends 50 MB of garbage", Flood("", '\xff'), "Unsupported protocol"},
      {"sends more than is wanted", Flood("HTTP/1.1 200 OK\r\n\r\n", 'x'), "longer than 1000000 bytes"},
      {"announces more than is wanted", Flood("HTTP/1.1 200 OK\r\nContent-Length: 50000000\r\n\r\n", 'x'),
       "longer than 1000000 bytes"},
      {"sends endless headers", Flood("HTTP/1.1 200 OK\r\nX: ", 'x'), ""},
  };
  std::vector<std::unique_ptr<LocalServer>> servers;
  std::vector<std::unique_ptr<HttpRequest>> requests;  // all at once, because some take their time
  for (const auto& fault : faults) {
    servers.push_back(std::make_unique<LocalServer>(fault.talk));
    requests.push_back(HttpRequest::Make("http://" + servers.back()->Address()));
    requests.back()->sizeLimit = 1'000'000;
    requests.back()->Send();
  }
  Until([&] { return AreDone(requests); });
  for (size_t i = 0; i < requests.size(); ++i) {
    SCOPED_TRACE(faults[i].name);
    const HttpResponse& response = requests[i]->Response();
    EXPECT_TRUE(response.isNetworkError);
    EXPECT_NE(response.error.find(faults[i].error), std::string::npos) << response.error;
  }

  const std::string left = LocalServer([](auto&) {}).Address();
  EXPECT_NE(Get("http://" + left).error.find("connect"), std::string::npos) << request->Response().error;
  NetSettings::connectSeconds = 0.3;
  LocalServer silent([](auto& visitor) { visitor.WaitUntilGone(); });
  EXPECT_NE(Get("https://" + silent.Address()).error.find("Timeout"), std::string::npos) << request->Response().error;
  for (const char* url : {"http://example.com/", "http://127.0.0.1.example.com/", "ftp://127.0.0.1/", "", "nonsense"}) {
    EXPECT_TRUE(Get(url).isNetworkError) << url;
  }
}

TEST_F(HttpRequestTest, AFloodLeavesTimeForThePicture) {
  LocalServer server(Flood("HTTP/1.1 200 OK\r\nContent-Length: 52428800\r\n\r\n", 'x'));
  request = HttpRequest::Make("http://" + server.Address());
  request->Send();
  const auto timeOfThread = [] {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  double longest = 0;
  while (!request->Response().isDone) {
    const double start = timeOfThread();
    Platform::RunPosted();
    longest = std::max(longest, timeOfThread() - start);
  }
  EXPECT_EQ(request->Response().downloadedBytes, 50u << 20) << request->Response().error;
  EXPECT_LT(longest, 0.1);
}

// The first connection is dead, and nobody tells.
TEST_F(HttpRequestTest, AsksAnewAfterASleep) {
  LocalServer server([&](LocalServer::Visitor& visitor) {
    visitor.ReadHead();
    if (server.VisitorCount() > 2) {
      visitor.Send(Ok("here"));
    } else {
      visitor.WaitUntilGone();
    }
  });
  request = HttpRequest::Make("http://" + server.Address());
  request->Send();
  const auto posted = HttpRequest::Make("http://" + server.Address());
  posted->post = {"{}", "application/json"};
  posted->Send();
  Until([&] { return server.VisitorCount() == 2; });
  Platform::Device::Woke();
  EXPECT_TRUE(posted->Response().isNetworkError);  // it may have arrived
  Until([&] { return request->Response().isDone; });
  EXPECT_EQ(request->Response().body, "here") << request->Response().error;
}

TEST_F(HttpRequestTest, AnErrorStatusIsNoNetworkError) {
  LocalServer server(Answer("HTTP/1.1 404 Not Found\r\nContent-Length: 4\r\n\r\ngone"));
  const HttpResponse& response = Get("http://" + server.Address());
  EXPECT_TRUE(response.HasFailed());
  EXPECT_FALSE(response.isNetworkError);
  EXPECT_EQ(response.error, "the server answers with 404");
}

TEST_F(HttpRequestTest, BelievesOnlyTheRightCertificate) {
  LocalServer right(Answer(Ok("secret")), "IP:127.0.0.1");
  LocalServer wrong(Answer(Ok("secret")), "DNS:example.com");
  EXPECT_TRUE(Get("https://" + right.Address()).isNetworkError);  // nobody knows who signed it
  EXPECT_EQ(request->Response().body, "");

  NetSettings::certificateFile = right.CertificateFile();
  EXPECT_EQ(Get("https://" + right.Address()).body, "secret") << request->Response().error;
  NetSettings::certificateFile = wrong.CertificateFile();
  EXPECT_TRUE(Get("https://" + wrong.Address()).isNetworkError);
  EXPECT_EQ(request->Response().body, "");
}

TEST_F(HttpRequestTest, IsNotLedFromASecureAddressToAnInsecureOne) {
  LocalServer open(Answer(Ok("changed on the way")));
  LocalServer server(
      Answer("HTTP/1.1 302 Found\r\nLocation: http://" + open.Address() + "\r\nContent-Length: 0\r\n\r\n"),
      "IP:127.0.0.1");
  NetSettings::certificateFile = server.CertificateFile();
  EXPECT_EQ(Get("https://" + server.Address()).error, "the server leads to an insecure address");
  EXPECT_EQ(open.VisitorCount(), 0);
}

TEST_F(HttpRequestTest, FollowsARedirect) {
  LocalServer server([](LocalServer::Visitor& visitor) {
    const bool isMoved = visitor.ReadHead().starts_with("GET /old");
    visitor.Send(isMoved ? "HTTP/1.1 301 Moved\r\nLocation: /new\r\nContent-Length: 4\r\n\r\ngone" : Ok("here"));
  });
  EXPECT_EQ(Get("http://" + server.Address() + "/old").body, "here");
  EXPECT_EQ(request->Response().downloadedBytes, 4);
}

TEST_F(HttpRequestTest, EndsWhenAbortedOrDestroyed) {
  std::atomic<int> gone = 0;
  LocalServer server([&](LocalServer::Visitor& visitor) {
    visitor.WaitUntilGone();
    ++gone;
  });
  const std::string url = "http://" + server.Address();
  request = HttpRequest::Make(url);
  request->Send();
  Until([&] { return server.VisitorCount() == 1; });
  request->Abort();
  EXPECT_TRUE(request->Response().isDone);
  EXPECT_TRUE(request->Response().isNetworkError);
  Until([&] { return gone == 1; });

  request->Send();
  Until([&] { return server.VisitorCount() == 2; });  // what one gives up oneself causes no pause
  request.reset();
  Until([&] { return gone == 2; });
}

TEST_F(HttpRequestTest, LeavesAFailingServerInPeaceForLongerEachTime) {
  LocalServer server([](auto&) {});
  const std::string url = "http://" + server.Address();
  Get(url);
  for (const double pause : {0, 1, 2, 4, 8, 16, 30, 30}) {
    const int visitors = server.VisitorCount();
    std::vector<std::unique_ptr<HttpRequest>> requests;  // that they fail together does not make it worse
    for (const char* file : {"", "/a", "/b"}) {
      requests.push_back(HttpRequest::Make(url + file));
      requests.back()->Send();
    }
    Time::Advance(pause - 0.1);
    if (pause > 0) {
      Frames(5);
      EXPECT_EQ(server.VisitorCount(), visitors) << pause;
    }
    Time::Advance(0.1);
    Until([&] { return AreDone(requests); });
    EXPECT_GE(server.VisitorCount(), visitors + 3);
  }
  RetryPause::EndAll();
  Get(url);
}

TEST_F(HttpRequestTest, AMissingFileHoldsUpNoOthers) {
  LocalServer server([](LocalServer::Visitor& visitor) {
    const bool isMissing = visitor.ReadHead().starts_with("GET /missing");
    visitor.Send(isMissing ? "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n" : Ok("here"));
  });
  const std::string url = "http://" + server.Address();
  Get(url + "/missing");
  Get(url + "/missing");
  request = HttpRequest::Make(url + "/missing");
  request->Send();
  const auto missing = std::move(request);
  EXPECT_EQ(Get(url + "/other").body, "here");
  EXPECT_FALSE(missing->Response().isDone);
  Time::Advance(1);
  Until([&] { return missing->Response().isDone; });
}

class BundleRequestTest : public HttpRequestTest {
 protected:
  BundleRequestTest() {
    std::filesystem::remove_all(folder);
    cache.MakeCurrent();
  }
  ~BundleRequestTest() override { std::filesystem::remove_all(folder); }

  const std::string folder = testing::TempDir() + "BundleRequestTest" + std::to_string(getpid());
  const BundleCache cache{folder};
  const std::string archive = BundleArchive::Pack(BundleArchive::Files{{"coin.svg", std::string(100'000, 'x')}});
  const HttpRequest::CachedBundle wanted{"casino_tophud", Hash128::Of(archive)};
};

TEST_F(BundleRequestTest, IsDownloadedOnlyOnce) {
  LocalServer server(Answer(Ok(archive)));
  const std::string url = "http://" + server.Address();
  const HttpResponse& first = GetBundle(url, wanted);
  ASSERT_TRUE(first.bundle) << first.error;
  EXPECT_TRUE(first.bundle->Contents().contains("coin.svg"));
  EXPECT_EQ(first.Header("Content-Length"), std::to_string(archive.size()));

  const HttpResponse& second = GetBundle(url, wanted);
  ASSERT_TRUE(second.bundle);
  EXPECT_EQ(second.bundle->Bytes(), archive);
  EXPECT_EQ(second.Header("Content-Length"), std::nullopt);
  EXPECT_EQ(server.VisitorCount(), 1);

  ASSERT_TRUE(GetBundle(url, {"casino_tophud", {}}).bundle);  // without a version
  EXPECT_EQ(server.VisitorCount(), 2);
}

TEST_F(BundleRequestTest, IsDownloadedAgainWhenItsFileIsDamaged) {
  LocalServer server(Answer(Ok(archive)));
  cache.Store(wanted.name, wanted.version, archive.substr(0, 1000));
  ASSERT_TRUE(GetBundle("http://" + server.Address(), wanted).bundle);
  EXPECT_EQ(server.VisitorCount(), 1);
  EXPECT_EQ(cache.Load(wanted.name, wanted.version), archive);
}

TEST_F(BundleRequestTest, WhatIsDamagedIsAnErrorAndNotKept) {
  std::string changed = archive;
  changed.back() = 'y';
  std::string longer = Ok(archive.substr(0, 1000)) + archive.substr(1000);  // than announced
  for (const std::string& answer : {Ok(changed), longer, Ok(""), Ok("<html>Welcome to our café</html>")}) {
    LocalServer server(Answer(answer));
    const HttpResponse& response = GetBundle("http://" + server.Address(), wanted);
    EXPECT_TRUE(response.isNetworkError);
    EXPECT_TRUE(response.error.ends_with(" in place of " + wanted.version.Text())) << response.error;
    EXPECT_FALSE(response.bundle);
    EXPECT_EQ(cache.Names(), std::vector<std::string>());
  }
  LocalServer server(Answer(Ok("no bundle")));
  EXPECT_TRUE(GetBundle("http://" + server.Address(), {"manifest", {}}).isNetworkError);
}

TEST_F(BundleRequestTest, WorksWithAFullDisk) {
  const std::string old = BundleArchive::Pack(BundleArchive::Files{{"coin.svg", "old"}});
  cache.Store(wanted.name, Hash128::Of(old), old);
  LocalServer server(Answer(Ok(archive)));
  std::signal(SIGXFSZ, SIG_IGN);
  const rlimit little{50'000, RLIM_INFINITY};
  setrlimit(RLIMIT_FSIZE, &little);

  EXPECT_TRUE(GetBundle("http://" + server.Address(), wanted).bundle);
  Frames(2);
  EXPECT_NE(TakeLog().find(" cannot be written: "), std::string::npos);
  EXPECT_FALSE(cache.Has(wanted.name, wanted.version));
  EXPECT_EQ(cache.Load(wanted.name, Hash128::Of(old)), old);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder + "/casino_tophud"), {}), 1);
}
