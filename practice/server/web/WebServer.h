#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Practice {

// Serves files over HTTP and talks to players over WebSocket, on a free port of this machine. It has no thread:
// everything happens in Poll().
class WebServer {
 public:
  // Tests put another function here.
  static std::unique_ptr<WebServer> (*Make)();
  virtual ~WebServer() = default;

  virtual int Port() const = 0;
  virtual void Poll() = 0;

  // The bytes of a file; nothing when there is no such file. What it throws is a failure of the server.
  std::function<std::shared_ptr<const std::string>(const std::string& path)> onGet;

  using Player = int;  // one connection
  std::function<void(Player player)> onOpen;
  std::function<void(Player player, const std::string& text)> onText;
  std::function<void(Player player)> onClose;

  virtual void Send(Player player, std::string text) = 0;
  // Takes leave of the players, after all that was sent to them.
  virtual void CloseAll() = 0;
  // Breaks the connections to the players.
  virtual void DropAll() = 0;
};

}  // namespace Practice
