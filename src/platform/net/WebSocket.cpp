#include "WebSocket.h"

// clang-format off
#include <utility>  // missing in the next
// clang-format on
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <chrono>
#include <deque>
#include <optional>

#include "Certificates.h"
#include "NetSettings.h"
#include "RetryPause.h"
#include "TextsAsData.h"
#include "WebAddress.h"
#include "platform/MainThread.h"
#include "platform/Time.h"

namespace Platform {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;
using asio::use_awaitable;
using std::chrono::steady_clock;

static constexpr size_t longestText = 16 << 20;  // bytes
static constexpr double longestPause = 4;        // seconds; the player waits in front of "Connecting"
static constexpr double steadySeconds = 3;       // a line that stood that long had nothing wrong with it

static steady_clock::duration RealTime(double seconds) {
  return std::chrono::duration_cast<steady_clock::duration>(std::chrono::duration<double>(seconds));
}

// What all sockets wait for. It looks up names in a thread of its own and is never freed, because a look-up that hangs
// would hold up the end of the program.
static asio::io_context& Io() {
  static asio::io_context& io = *std::make_unique<asio::io_context>().release();
  static const Poller poller([] {
    const auto end = steady_clock::now() + std::chrono::milliseconds(5);  // a flood of texts must not stop the picture
    io.restart();
    while (io.poll_one() > 0 && steady_clock::now() < end) {
    }
  });
  return io;
}

namespace {

class Socket;

// One connection, from the look-up of the name to the end. It lives until all that it waits for has ended, which is
// longer than its socket; then nobody hears of it any more.
class Line {
 public:
  explicit Line(Socket& socket) : socket(&socket) {}
  virtual ~Line() = default;
  virtual void Send(std::string text) = 0;
  virtual void Close() = 0;
  virtual void Abort() = 0;

 protected:
  Socket* socket;
};

class Socket final : public WebSocket {
 public:
  explicit Socket(const std::string& url) : url(url), pause(url, longestPause) {}
  ~Socket() override { Abort(); }

  void Open() override;
  bool IsOpen() const override { return isOpen; }
  void Send(std::string text) override;
  void Close() override;
  void Abort() override;

  // The line tells these.
  void Opened();
  void Received(const std::string& text);
  void ReceivedPart();
  void Closed(int code, const std::string& reason);
  void Broken(const std::string& description);

 private:
  void Poll();
  void Connect();
  void Forget();

  std::string url;
  RetryPause pause;
  std::optional<Poller> poller;  // from Open() to the end
  std::shared_ptr<Line> line;
  steady_clock::time_point deadline;
  bool isOpen = false;
  double openedAt = 0;
};

// Over TCP to this machine, and over TLS to all others.
template <class Layer>
class LineOver final : public Line, public std::enable_shared_from_this<LineOver<Layer>> {
 public:
  LineOver(Socket& socket, const WebAddress& address, Layer layer)
      : Line(socket), address(address), stream(TextsAsData(std::move(layer))) {
    stream.read_message_max(longestText);
    stream.auto_fragment(false);
  }

  void Start() {
    asio::co_spawn(Io(), Run(), [self = this->shared_from_this()](std::exception_ptr failure) { self->End(failure); });
  }

  void Send(std::string text) override {
    texts.push_back(std::move(text));
    if (texts.size() == 1) StartWriting();
  }

  void Close() override {
    socket = nullptr;
    stream.set_option(websocket::stream_base::timeout{std::chrono::seconds(1), websocket::stream_base::none(), false});
    if (texts.empty()) StartWriting();
  }

  void Abort() override {
    socket = nullptr;
    resolver.cancel();
    beast::get_lowest_layer(stream).close();
  }

 private:
  asio::awaitable<void> Run() {
    const auto places = co_await resolver.async_resolve(address.host, address.port, use_awaitable);
    co_await Reach(places);
    if constexpr (!std::is_same_v<Layer, beast::tcp_stream>) {
      co_await stream.next_layer().next_layer().async_handshake(asio::ssl::stream_base::client, use_awaitable);
    }
    co_await stream.async_handshake(address.HostHeader(), address.target, use_awaitable);
    if (socket) socket->Opened();
    for (beast::flat_buffer buffer;;) {
      co_await stream.async_read_some(buffer, 0, use_awaitable);
      if (!stream.is_message_done()) {
        if (socket) socket->ReceivedPart();
        continue;
      }
      if (socket) socket->Received(beast::buffers_to_string(buffer.data()));
      buffer.clear();
    }
  }

  // One after the other, each with its share of the time: phones often know a way that leads nowhere.
  asio::awaitable<void> Reach(asio::ip::tcp::resolver::results_type places) {
    auto& tcp = beast::get_lowest_layer(stream);
    beast::error_code error = asio::error::host_not_found;
    for (auto place = places.begin(); place != places.end() && error && socket; ++place) {
      tcp.expires_after(RealTime(NetSettings::connectSeconds / static_cast<double>(places.size() + 1)));
      co_await tcp.async_connect(place->endpoint(), asio::redirect_error(use_awaitable, error));
    }
    if (error) throw beast::system_error(error);
    tcp.expires_never();
    tcp.socket().set_option(asio::ip::tcp::no_delay(true));
  }

  void StartWriting() {
    asio::co_spawn(Io(), Write(), [self = this->shared_from_this()](std::exception_ptr) {});  // Run() fails as well
  }

  asio::awaitable<void> Write() {
    for (; !texts.empty(); texts.pop_front()) co_await stream.async_write(asio::buffer(texts.front()), use_awaitable);
    if (!socket) co_await stream.async_close(websocket::close_code::normal, use_awaitable);
  }

  void End(std::exception_ptr failure) {
    if (!socket) return;
    try {
      std::rethrow_exception(failure);
    } catch (const std::exception& error) {
      if (stream.reason()) {
        socket->Closed(stream.reason().code, stream.reason().reason.c_str());
      } else {
        socket->Broken(error.what());
      }
    }
  }

  WebAddress address;
  asio::ip::tcp::resolver resolver{Io()};
  websocket::stream<TextsAsData<Layer>, false> stream;
  std::deque<std::string> texts;  // still to be sent; the first is on its way
};

beast::ssl_stream<beast::tcp_stream> Encrypted(const std::string& host) {
  asio::ssl::context context(asio::ssl::context::tls_client);
  SSL_CTX_set1_cert_store(context.native_handle(), TrustedAuthorities());
  beast::ssl_stream<beast::tcp_stream> layer(Io(), context);
  layer.set_verify_mode(asio::ssl::verify_peer);
  layer.set_verify_callback(asio::ssl::host_name_verification(host));
  SSL_set_tlsext_host_name(layer.native_handle(), host.c_str());
  return layer;
}

template <class Layer>
std::shared_ptr<Line> StartLine(Socket& socket, const WebAddress& address, Layer layer) {
  const auto line = std::make_shared<LineOver<Layer>>(socket, address, std::move(layer));
  line->Start();
  return line;
}

void Socket::Open() {
  Abort();
  poller.emplace([this] { Poll(); });
}

void Socket::Poll() {
  if (!line) {
    if (pause.IsOver()) Connect();
  } else if (!isOpen && steady_clock::now() > deadline) {
    Broken("the server does not answer");
  }
}

void Socket::Connect() {
  pause.BeginAttempt();
  deadline = steady_clock::now() + RealTime(NetSettings::connectSeconds);
  try {
    const WebAddress address(url, "ws");
    line = address.isSecure ? StartLine(*this, address, Encrypted(address.host))
                            : StartLine(*this, address, beast::tcp_stream(Io()));
  } catch (const std::exception& fault) {
    Broken(fault.what());
  }
}

void Socket::Send(std::string text) {
  if (isOpen) line->Send(std::move(text));
}

void Socket::Close() {
  if (!isOpen) return Abort();
  line->Close();
  Forget();
}

void Socket::Abort() {
  if (line) line->Abort();
  Forget();
}

void Socket::Forget() {
  if (isOpen && Time::Now() - openedAt > steadySeconds) pause.Succeeded();
  isOpen = false;
  poller.reset();
  line.reset();
}

// Each callback may end its socket, and with it the field that it stands in.
template <class Callback, class... Args>
void Call(const Callback callback, const Args&... args) {
  if (callback) CallGuarded([&] { callback(args...); });
}

void Socket::Opened() {
  isOpen = true;
  openedAt = Time::Now();
  Call(onOpen);
}

void Socket::Received(const std::string& text) { Call(onText, text); }

void Socket::ReceivedPart() { Call(onPart); }

void Socket::Closed(int code, const std::string& reason) {
  Abort();
  pause.Failed();
  Call(onClosed, code, reason);
}

void Socket::Broken(const std::string& description) {
  Abort();
  pause.Failed();
  Call(onError, description);
}

}  // namespace

std::unique_ptr<WebSocket> (*WebSocket::Make)(const std::string& url) = [](const std::string& url) {
  return std::unique_ptr<WebSocket>(std::make_unique<Socket>(url));
};

}  // namespace Platform
