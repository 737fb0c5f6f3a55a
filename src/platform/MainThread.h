#pragma once

#include <functional>

// All program logic runs on the main thread. What happens elsewhere comes to it here, between two frames.
namespace Platform {

// Has the main thread do this at the start of its next frame. Any thread may ask for it.
void PostToMainThread(std::function<void()> work);
bool IsMainThread();

// Looks after something once in every frame, such as a socket, for as long as this object lives.
class Poller {
 public:
  explicit Poller(std::function<void()> poll);
  ~Poller();
  Poller(const Poller&) = delete;
  Poller& operator=(const Poller&) = delete;

 private:
  friend void RunPosted();
  std::function<void()> poll;
};

// The start of a frame: all pollers have their turn, then what was posted before, in its order.
void RunPosted();

// Calls back to the floors above. What they throw is logged and goes no further.
void CallGuarded(const std::function<void()>& call);

}  // namespace Platform
