#include "MainThread.h"

#include <mutex>
#include <thread>
#include <vector>

#include "Log.h"

namespace Platform {

static const std::thread::id mainThread = std::this_thread::get_id();

static std::mutex postedMutex;
static std::vector<std::function<void()>> posted;

// A function, because objects made before main may poll too. One that ends leaves an empty place.
static std::vector<Poller*>& Pollers() {
  static std::vector<Poller*> pollers;
  return pollers;
}

void PostToMainThread(std::function<void()> work) {
  const std::lock_guard lock(postedMutex);
  posted.push_back(std::move(work));
}

bool IsMainThread() { return std::this_thread::get_id() == mainThread; }

Poller::Poller(std::function<void()> poll) : poll(std::move(poll)) { Pollers().push_back(this); }

Poller::~Poller() {
  for (Poller*& poller : Pollers()) {
    if (poller == this) poller = nullptr;
  }
}

void CallGuarded(const std::function<void()>& call) {
  try {
    call();
  } catch (const std::exception& failure) {
    Log::Write(LogLevel::Exception, failure.what());
  }
}

void RunPosted() {
  auto& pollers = Pollers();
  for (size_t i = 0; i < pollers.size(); ++i) {
    if (!pollers[i]) continue;
    const auto poll = pollers[i]->poll;  // it may end its poller
    CallGuarded(poll);
  }
  std::erase(pollers, nullptr);

  std::vector<std::function<void()>> work;
  {
    const std::lock_guard lock(postedMutex);
    work.swap(posted);
  }
  for (const auto& each : work) CallGuarded(each);
}

}  // namespace Platform
