#include "WebServer.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

namespace Practice {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;

static constexpr std::size_t longestText = 1 << 20;  // bytes
static constexpr std::size_t mostUnread = 4 << 20;   // beyond what the system keeps for the line

namespace {

// A connection that has become a conversation. It lives as long as something is read from it or written to it.
struct Conversation {
  explicit Conversation(tcp::socket socket) : stream(std::move(socket)) { stream.read_message_max(longestText); }

  websocket::stream<tcp::socket, false> stream;
  std::deque<std::string> texts;  // still to be sent; the first is on its way
  std::size_t unread = 0;         // the bytes in them
  bool isLeaving = false;
};

class ServerOnSockets final : public WebServer {
 public:
  ServerOnSockets() { door.non_blocking(true); }
  int Port() const override { return door.local_endpoint().port(); }
  void Poll() override;
  void Send(Player player, std::string text) override;
  void CloseAll() override;
  void DropAll() override;

 private:
  asio::awaitable<void> Welcome(tcp::socket socket);
  asio::awaitable<void> Answer(tcp::socket& socket, const http::request<http::string_body>& request);
  asio::awaitable<void> Listen(Player player, std::shared_ptr<Conversation> conversation);
  asio::awaitable<void> Write(std::shared_ptr<Conversation> conversation);
  void Start(asio::awaitable<void> task) {
    asio::co_spawn(io, std::move(task), [](std::exception_ptr) {});  // whoever leaves in mid-sentence may do so
  }

  asio::io_context io;
  tcp::acceptor door{io, {asio::ip::address_v4::loopback(), 0}};
  std::map<Player, std::shared_ptr<Conversation>> players;
  Player lastPlayer = 0;
};

void ServerOnSockets::Poll() {
  for (beast::error_code error;;) {
    tcp::socket socket(io);
    door.accept(socket, error);
    if (error) break;
    Start(Welcome(std::move(socket)));
  }
  io.restart();
  io.poll();
}

asio::awaitable<void> ServerOnSockets::Welcome(tcp::socket socket) {
  socket.set_option(tcp::no_delay(true));
  for (beast::flat_buffer buffer;;) {
    http::request<http::string_body> request;
    co_await http::async_read(socket, buffer, request, use_awaitable);
    // Only browsers say where they come from. A page that the player reads there does not play for him.
    const bool isFromPage = request.count(http::field::origin) > 0;
    if (!isFromPage && websocket::is_upgrade(request) && request.target().ends_with("/application/connect")) {
      const auto conversation = std::make_shared<Conversation>(std::move(socket));
      co_await conversation->stream.async_accept(request, use_awaitable);
      co_return co_await Listen(++lastPlayer, conversation);
    }
    co_await Answer(socket, request);
    if (!request.keep_alive()) co_return;
  }
}

asio::awaitable<void> ServerOnSockets::Answer(tcp::socket& socket, const http::request<http::string_body>& request) {
  std::shared_ptr<const std::string> file;
  http::response<http::span_body<const char>> response(http::status::ok, request.version());
  try {
    if (request.method() == http::verb::get) file = onGet(std::string(request.target()));
    if (!file) response.result(http::status::not_found);
  } catch (const std::exception&) {
    response.result(http::status::internal_server_error);
  }
  if (file) response.body() = {file->data(), file->size()};
  response.keep_alive(request.keep_alive());
  response.prepare_payload();
  co_await http::async_write(socket, response, use_awaitable);
}

asio::awaitable<void> ServerOnSockets::Listen(Player player, std::shared_ptr<Conversation> conversation) {
  players[player] = conversation;
  onOpen(player);
  beast::error_code error;
  for (beast::flat_buffer buffer; !error; buffer.clear()) {
    co_await conversation->stream.async_read(buffer, asio::redirect_error(use_awaitable, error));
    if (!error) onText(player, beast::buffers_to_string(buffer.data()));
  }
  players.erase(player);
  onClose(player);
}

asio::awaitable<void> ServerOnSockets::Write(std::shared_ptr<Conversation> conversation) {
  auto& [stream, texts, unread, isLeaving] = *conversation;
  for (; !texts.empty(); texts.pop_front()) {
    co_await stream.async_write(asio::buffer(texts.front()), use_awaitable);
    unread -= texts.front().size();
  }
  if (isLeaving) co_await stream.async_close(websocket::close_code::normal, use_awaitable);
}

void ServerOnSockets::Send(Player player, std::string text) {
  const auto found = players.find(player);
  if (found == players.end() || found->second->isLeaving) return;
  const auto conversation = found->second;
  conversation->unread += text.size();
  conversation->texts.push_back(std::move(text));
  if (conversation->unread > mostUnread) {
    // Whoever asks and asks without ever reading an answer keeps everybody else waiting.
    conversation->isLeaving = true;
    conversation->stream.next_layer().close();
  } else if (conversation->texts.size() == 1) {
    Start(Write(conversation));
  }
}

void ServerOnSockets::CloseAll() {
  for (const auto& [player, conversation] : players) {
    if (std::exchange(conversation->isLeaving, true)) continue;
    if (conversation->texts.empty()) Start(Write(conversation));
  }
}

void ServerOnSockets::DropAll() {
  for (const auto& [player, conversation] : players) conversation->stream.next_layer().close();
}

}  // namespace

std::unique_ptr<WebServer> (*WebServer::Make)() = [] {
  return std::unique_ptr<WebServer>(std::make_unique<ServerOnSockets>());
};

}  // namespace Practice
