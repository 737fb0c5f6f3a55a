#pragma once

#include <deque>

#include "platform/net/WebSocket.h"

// The line to the game server, in the hands of a test: nothing arrives anywhere unless the test says so.
class TestSocket : public Platform::WebSocket {
 public:
  // From now on all sockets are such, and the last one made is the line.
  static void Use() {
    Make = [](const std::string& url) -> std::unique_ptr<WebSocket> {
      auto socket = std::make_unique<TestSocket>();
      socket->url = url;
      line = socket.get();
      ++made;
      return socket;
    };
  }
  ~TestSocket() override {
    if (line == this) line = nullptr;
  }

  void Open() override {}
  bool IsOpen() const override { return isOpen; }
  void Send(std::string text) override { sent.push_back(std::move(text)); }
  void Close() override { isOpen = false; }
  void Abort() override { isOpen = false; }

  // What happens on the line. Each may end it, as with a real one.
  void Connect() {
    isOpen = true;
    Call(onOpen);
  }
  void Receive(const std::string& text) { Call(onText, text); }
  void ReceivePart() { Call(onPart); }
  void Break() {
    isOpen = false;
    Call(onError, "broken");
  }

  std::string url;
  std::deque<std::string> sent;

  static inline TestSocket* line = nullptr;
  static inline int made = 0;

 private:
  template <class Callback, class... Args>
  static void Call(const Callback callback, const Args&... args) {
    callback(args...);
  }

  bool isOpen = false;
};
