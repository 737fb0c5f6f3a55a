#include "Workers.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "MainThread.h"

namespace Platform {

namespace {

constexpr unsigned mostWorkers = 4;

class Pool {
 public:
  Pool() {
    const unsigned count =
        std::clamp(std::thread::hardware_concurrency() / 2, 1u, mostWorkers);  // the rest draws and plays
    for (unsigned i = 0; i < count; ++i) threads.emplace_back([this](std::stop_token end) { Work(end); });
  }

  void Add(std::function<void()> work, bool isUrgent) {
    const std::lock_guard lock(mutex);
    waiting.insert(isUrgent ? waiting.begin() : waiting.end(), std::move(work));
    arrived.notify_one();
  }

 private:
  void Work(std::stop_token end) {
    std::unique_lock lock(mutex);
    while (arrived.wait(lock, end, [this] { return !waiting.empty(); }) && !end.stop_requested()) {
      const auto work = std::move(waiting.front());
      waiting.pop_front();
      lock.unlock();
      CallGuarded(work);
      lock.lock();
    }
  }

  std::mutex mutex;
  std::condition_variable_any arrived;
  std::deque<std::function<void()>> waiting;
  std::vector<std::jthread> threads;
};

}  // namespace

static void Do(std::function<void()> work, bool isUrgent) {
  if (Workers::isInstant) return CallGuarded(work);
  static Pool pool;
  pool.Add(std::move(work), isUrgent);
}

void Workers::Run(std::function<void()> work) { Do(std::move(work), false); }

// A frame waits for it, so it goes before the sounds that are still to be unpacked. Threads that come too late find no
// part left.
void Workers::Share(int parts, const std::function<void(int part)>& work) {
  struct Progress {
    std::atomic<int> begun = 0, done = 0;
  };
  const auto progress = std::make_shared<Progress>();
  const auto help = [progress, parts, &work] {
    for (int part; (part = progress->begun++) < parts;) {
      CallGuarded([&] { work(part); });
      ++progress->done;
      progress->done.notify_one();
    }
  };
  for (int i = 1; i < parts && i <= static_cast<int>(mostWorkers); ++i) Do(help, true);
  help();
  for (int done; (done = progress->done) < parts;) progress->done.wait(done);
}

}  // namespace Platform
