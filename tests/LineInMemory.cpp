/*
 * Joins the app and its practice servers by queues in memory instead of sockets. A server and a
 * socket share one Talk: each puts its texts into one queue and takes the other's out in its own
 * Poll. Either side ends the talk by setting its mark there, which the other finds in a later
 * Poll. Requests have no queue: their poll calls the server's onGet directly. The LineInMemory
 * constructor sets the Make functions, so it has to run before servers, sockets and requests are
 * made.
 */
#include "LineInMemory.h"

#include <deque>
#include <map>
#include <optional>
#include <utility>

#include "Interpreter.h"
#include "platform/MainThread.h"
#include "platform/Time.h"
#include "platform/bundles/BundleCache.h"
#include "platform/net/HttpRequest.h"
#include "platform/net/RetryPause.h"
#include "platform/net/WebAddress.h"
#include "platform/net/WebSocket.h"
#include "practice/server/web/WebServer.h"
#include "practice/session/PracticePlayer.h"

namespace {

using Platform::BundleArchive;
using Platform::CallGuarded;
using Practice::WebServer;

// What lies between a server and one of its players.
struct Talk {
  enum End { None, Left, Broken };
  struct Said {
    std::string text;
    double heardAt;
  };

  void Tell(const std::string& text) {
    Interpreter* const interpreter = Interpreter::onTheLine;
    // No text overtakes an earlier one. If the last in the queue is heard at 12.0 and a new one
    // without a pause is told at 10.0, it gets max(12.0, 10.0) = 12.0.
    const double now = Platform::Time::Now(), before = toPlayer.empty() ? now : toPlayer.back().heardAt;
    const double pause = interpreter ? interpreter->PauseBefore(text) : 0;
    toPlayer.push_back({interpreter ? interpreter->Retell(text) : text, std::max(before, now + pause)});
  }

  std::deque<std::string> toServer;
  std::deque<Said> toPlayer;
  bool isHeard = false;     // the server knows that he is there
  End byServer = None;      // he still hears what was said before
  bool isOverHere = false;  // for him, who may be gone altogether
};

// Takes the text out of the queue before it is handled, so a handler may add to the queue or clear
// it without touching the text it was given.
template <class T>
T Next(std::deque<T>& texts) {
  T text = std::move(texts.front());
  texts.pop_front();
  return text;
}

class ServerInMemory final : public WebServer {
 public:
  ServerInMemory() { all[port] = this; }
  ~ServerInMemory() override {
    // Sockets may outlive the server. They hold the Talk too, and find Broken in it instead of
    // waiting for good.
    DropAll();
    all.erase(port);
  }
  static ServerInMemory* At(const std::string& url, const char* scheme) {
    const auto found = all.find(std::stoi(Platform::WebAddress(url, scheme).port));
    return found == all.end() ? nullptr : found->second;
  }

  int Port() const override { return port; }
  void Poll() override {
    // The list is swapped for an empty one first, so a talk that begins during onOpen waits for
    // the next poll.
    for (const auto& talk : std::exchange(coming, {})) {
      players[++lastPlayer] = talk;
      talk->isHeard = true;
      onOpen(lastPlayer);
    }
    // Goes through a copy, because players are erased on the way and handlers may change the map.
    // What a player sent before he left is still heard. He is erased before onClose, so a Send to
    // him from there finds nobody.
    for (const auto& [player, talk] : std::map(players)) {
      while (!talk->toServer.empty()) Hear(player, *talk, Next(talk->toServer));
      if (!talk->isOverHere && talk->byServer == Talk::None) continue;
      players.erase(player);
      onClose(player);
    }
  }
  void Hear(Player player, Talk& talk, const std::string& text) {
    Interpreter* const interpreter = Interpreter::onTheLine;
    const std::string answer = interpreter ? interpreter->AnswerTo(text) : "";
    // An answer of the interpreter spares the server the request. Tell then hands it to Retell
    // like a text of the server.
    answer.empty() ? onText(player, text) : talk.Tell(answer);
  }
  std::shared_ptr<Talk> Welcome() { return coming.emplace_back(std::make_shared<Talk>()); }

  void Send(Player player, std::string text) override {
    const auto found = players.find(player);
    if (found != players.end() && found->second->byServer == Talk::None) {
      found->second->Tell(text);
    }
  }
  void CloseAll() override {
    // Only a mark: the next Poll removes the players and calls onClose.
    for (const auto& [player, talk] : players) talk->byServer = Talk::Left;
  }
  void DropAll() override {
    for (const auto& [player, talk] : players) {
      talk->byServer = Talk::Broken;
      talk->toServer.clear();
    }
    // Talks that no Poll has taken up have no player and get no onClose, but their sockets must
    // learn of the end too.
    for (const auto& talk : std::exchange(coming, {})) talk->byServer = Talk::Broken;
  }

 private:
  static inline std::map<int, ServerInMemory*> all;  // by port
  static inline int lastPort = 0;
  const int port = ++lastPort;
  std::vector<std::shared_ptr<Talk>> coming;
  std::map<Player, std::shared_ptr<Talk>> players;
  Player lastPlayer = 0;
};

// Each may end whatever calls it, and with it the field that it stands in.
template <class Callback, class... Args>
void Call(const Callback callback, const Args&... args) {
  if (callback) CallGuarded([&] { callback(args...); });
}

class SocketInMemory final : public Platform::WebSocket {
 public:
  explicit SocketInMemory(const std::string& url) : url(url), pause(url, 4) {}
  ~SocketInMemory() override { Abort(); }

  void Open() override {
    Abort();
    // Connecting is left to Poll, which tries again each time until the pause is over.
    poller.emplace([this] { Poll(); });
  }
  bool IsOpen() const override { return isOpen; }
  void Send(std::string text) override {
    // Texts sent before the socket is open are dropped. Poll sets isOpen before it calls onOpen,
    // so that handler may already send.
    if (isOpen) talk->toServer.push_back(std::move(text));
  }
  void Close() override { Abort(); }  // all that was said is heard
  void Abort() override {
    if (talk) talk->isOverHere = true;
    // Only a connection of more than 3 seconds counts as a success for the pause: opened at 10.0
    // and ended at 12.5 it does not, ended at 13.5 it does.
    if (std::exchange(isOpen, false) && Platform::Time::Now() - openedAt > 3) pause.Succeeded();
    poller.reset();
    talk.reset();
  }

 private:
  void Poll() {
    if (!talk) return Connect();
    const auto now = talk;  // whoever is called may end this socket
    if (now->isHeard && !isOpen) {
      isOpen = true;
      openedAt = Platform::Time::Now();
      Call(onOpen);
    }
    const auto isHeard = [&] {
      return !now->toPlayer.empty() && now->toPlayer.front().heardAt <= Platform::Time::Now();
    };
    while (!now->isOverHere && isHeard()) Call(onText, Next(now->toPlayer).text);
    // A handler may have closed or deleted the socket. Then isOverHere is set in the Talk, which
    // the local pointer keeps alive, and no member may be touched any more. The end of the server
    // counts only when the queue is empty, so texts with a later time are waited for.
    if (now->isOverHere || now->byServer == Talk::None || !now->toPlayer.empty()) return;
    // The socket is put away before the handler is called, so the handler may open it again or
    // delete it. Nothing may follow that call.
    Abort();
    pause.Failed();
    if (now->byServer == Talk::Left) return Call(onClosed, 1000, "");
    Call(onError, "the line is broken");
  }
  void Connect() {
    if (!pause.IsOver()) return;
    pause.BeginAttempt();
    if (ServerInMemory* const server = ServerInMemory::At(url, "ws")) {
      // This only queues the talk. onOpen comes in a later Poll, once the server has set isHeard.
      talk = server->Welcome();
      return;
    }
    Abort();
    pause.Failed();
    Call(onError, "nobody is there");
  }

  const std::string url;
  Platform::RetryPause pause;
  std::optional<Platform::Poller> poller;  // from Open() to the end
  std::shared_ptr<Talk> talk;
  bool isOpen = false;
  double openedAt = 0;
};

class RequestInMemory final : public Platform::HttpRequest {
 public:
  explicit RequestInMemory(const std::string& url) : url(url), server(url.substr(0, url.find('/', 8))), file(url) {}

  void Send() override {
    response = {};
    poller.emplace([this] { Poll(); });
  }
  void Abort() override {
    // Without a poller the request was not sent or is done, and a finished response stays as it
    // is.
    if (!poller) return;
    poller.reset();
    response.isDone = response.isNetworkError = true;
    response.error = "the request was aborted";
  }

 private:
  void Poll() {
    // A bundle that is at hand needs no server, and so does not wait for the pauses.
    if (!TakeFromCache()) {
      if (!server.IsOver() || !file.IsOver()) return;
      server.BeginAttempt();
      file.BeginAttempt();
      try {
        Ask();
      } catch (const std::exception& fault) {
        response.isNetworkError = true;
        response.error = fault.what();
      }
      response.status >= 500 ? server.Failed() : server.Succeeded();
    }
    response.HasFailed() ? file.Failed() : file.Succeeded();
    response.isDone = true;
    poller.reset();
  }
  bool TakeFromCache() {
    const auto& cache = Platform::BundleCache::Current();
    if (!bundle || !cache || !cache->Has(bundle->name, bundle->version)) return false;
    // The cache only tells that the version is there; the archive itself comes from those opened
    // in this program. If it is not among them, this leaves an empty entry, the result is false,
    // and the server is asked.
    response.bundle = opened[bundle->version.Text()];
    return response.bundle != nullptr;
  }
  void Ask() {
    ServerInMemory* const asked = ServerInMemory::At(url, "http");
    if (!asked) throw std::runtime_error("nobody is there");
    std::shared_ptr<const std::string> answer;
    try {
      // With post set, onGet is not called, and the empty answer becomes a 404, as when onGet
      // finds nothing.
      if (!post) answer = asked->onGet(Platform::WebAddress(url, "http").target);
      response.status = answer ? 200 : 404;
    } catch (const std::exception&) {
      response.status = 500;
    }
    if (!answer) {
      response.error = "the server answers with " + std::to_string(response.status);
      return;
    }
    response.headers["content-length"] = std::to_string(answer->size());
    response.downloadedBytes = answer->size();
    if (bundle) {
      Open(*answer);
    } else {
      response.body = *answer;
    }
  }
  void Open(const std::string& bytes) {
    // The version is the hash of the bytes. A zero version in the request accepts whatever
    // arrives, but then nothing is stored in the cache.
    const auto version = Platform::Hash128::Of(bytes);
    if (!bundle->version.IsZero() && version != bundle->version)
      throw std::runtime_error("a damaged bundle has arrived");
    auto& archive = opened[version.Text()];
    if (!archive) archive = std::make_shared<const BundleArchive>(bytes);
    response.bundle = archive;
    const auto& cache = Platform::BundleCache::Current();
    if (cache && !bundle->version.IsZero()) cache->Store(bundle->name, version, bytes);
  }

  static inline std::map<std::string, std::shared_ptr<const BundleArchive>> opened;  // by version; apps come and go
  const std::string url;
  Platform::RetryPause server, file;
  std::optional<Platform::Poller> poller;  // from Send() to the end
};

}  // namespace

LineInMemory::LineInMemory() {
  WebServer::Make = [] { return std::unique_ptr<WebServer>(std::make_unique<ServerInMemory>()); };
  Platform::WebSocket::Make = [](const std::string& url) {
    return std::unique_ptr<Platform::WebSocket>(std::make_unique<SocketInMemory>(url));
  };
  Platform::HttpRequest::Make = [](const std::string& url) {
    return std::unique_ptr<Platform::HttpRequest>(std::make_unique<RequestInMemory>(url));
  };
  Practice::PracticePlayer::waitsForTheLine = false;
}
