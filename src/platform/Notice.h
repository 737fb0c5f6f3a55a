#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "MainThread.h"

namespace Platform {

// Something that this floor tells whoever listens, on the main thread. A listener hears it for as long as it lives:
//
//   Notice<>::Listener hearsLowMemory{Device::LowMemory, [this] { ReleaseUnusedAssets(); }};
template <class... Args>
class Notice {
 public:
  using Handler = std::function<void(Args...)>;

  class Listener {
   public:
    Listener(Notice& notice, Handler handler) : notice(notice), handler(std::move(handler)) {
      notice.listeners.push_back(this);
    }
    ~Listener() {
      std::replace(notice.listeners.begin(), notice.listeners.end(), this, static_cast<Listener*>(nullptr));
    }
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

   private:
    friend class Notice;
    Notice& notice;
    Handler handler;
  };

  void operator()(Args... args) {
    ++depth;
    for (size_t i = 0; i < listeners.size(); ++i) {
      if (!listeners[i]) continue;
      const Handler handler = listeners[i]->handler;  // it may end its listener
      CallGuarded([&] { handler(args...); });
    }
    if (--depth == 0) std::erase(listeners, nullptr);
  }

 private:
  std::vector<Listener*> listeners;  // one that ends leaves an empty place
  int depth = 0;                     // a listener may raise the notice again
};

}  // namespace Platform
