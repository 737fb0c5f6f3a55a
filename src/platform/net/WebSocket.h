#pragma once

#include <functional>
#include <memory>
#include <string>

namespace Platform {

// The line to the game server: texts both ways. It runs without a thread; all callbacks come between two frames.
//
// Servers that fail are left in peace for a while (see RetryPause), so whoever loses the line may open it again at
// once.
class WebSocket {
 public:
  // A socket for an address that begins with "wss://", or with "ws://" on this machine. Tests put another function
  // here.
  static std::unique_ptr<WebSocket> (*Make)(const std::string& url);

  // Closes it. No callback comes afterwards.
  virtual ~WebSocket() = default;

  std::function<void()> onOpen;
  std::function<void(const std::string& text)> onText;
  // More of a text has come, but not all of it: on a slow line there is nothing else to hear for a while.
  std::function<void()> onPart;
  // The line is dead, or never came about. One of the two tells it, once, when IsOpen() is false already; neither does
  // after Close() or Abort().
  std::function<void(const std::string& description)> onError;
  std::function<void(int code, const std::string& reason)> onClosed;

  virtual void Open() = 0;
  virtual bool IsOpen() const = 0;
  // Does nothing while the socket is not open.
  virtual void Send(std::string text) = 0;
  // Takes leave of the server, once all texts have been sent.
  virtual void Close() = 0;
  // Drops the line at once, for one on which nothing arrives any more.
  virtual void Abort() = 0;
};

}  // namespace Platform
