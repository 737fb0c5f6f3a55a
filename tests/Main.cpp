#include <fcntl.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "Leaks.h"
#include "engine/sprites/DrawnPictures.h"
#include "practice/server/ContentServer.h"

// Each test case is played in a process of its own, so that none has to put anything back. Starting this program takes
// longer than most cases, and the longer the more code there is. So `./test` starts it once, above ctest:
//
//   build/tests ctest --test-dir build
//
// and for each case that ctest asks for (.ci/case.cpp) it makes a copy of itself, in which everything is loaded.

namespace {

class TestHost {
 public:
  // Ends with the command, and with its result.
  int Run(char** command) {
    const std::string name = "casino-tests-" + std::to_string(getpid());
    sockaddr_un address{AF_UNIX, {}};
    name.copy(address.sun_path + 1, sizeof address.sun_path - 2);
    if (bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 || listen(listener, 1024) != 0) {
      std::perror("No socket for the tests");
      return 1;
    }
    std::signal(SIGCHLD, [](int) {});  // only to wake Wait
    const pid_t runner = fork();
    if (runner == 0) {
      setenv("CASINO_TEST_HOST", name.c_str(), 1);
      execvp(command[0], command);
      std::perror(command[0]);
      _exit(1);
    }
    Practice::ContentServer::Of("practice/content").PackAside();  // for all cases that play the app
    __lsan_do_recoverable_leak_check();                           // reads all that the copies will read at their end
    FindHeap();
    for (;;) {
      int status = 0;
      for (pid_t ended; (ended = waitpid(-1, &status, WNOHANG)) > 0;) {
        const int result = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
        if (ended == runner) return result;
        const int connection = cases.extract(ended).mapped();
        send(connection, &result, sizeof result, MSG_NOSIGNAL);
        close(connection);
      }
      if (Wait()) {
        const int connection = accept4(listener, nullptr, nullptr, SOCK_CLOEXEC);
        const pid_t copy = fork();
        if (copy == 0) return Play(connection);
        cases[copy] = connection;
      }
    }
  }

 private:
  // Whether somebody asks for a case. Cases whose asker is gone, after a time limit for example, end here.
  bool Wait() {
    std::vector<pollfd> waiting{{listener, POLLIN, 0}};
    for (const auto& [process, connection] : cases) waiting.push_back({connection, POLLRDHUP, 0});
    if (poll(waiting.data(), waiting.size(), 20) <= 0) return false;
    size_t next = 1;
    for (const auto& [process, connection] : cases) {
      if (waiting[next++].revents != 0) kill(process, SIGKILL);
    }
    return waiting[0].revents != 0;
  }

  // Where the sanitizer keeps what is smaller than a picture.
  void FindHeap() {
    std::ifstream maps("/proc/self/maps");
    for (std::string line; std::getline(maps, line);) {
      std::uintptr_t begin = 0, end = 0;
      char rights[5] = {};
      if (std::sscanf(line.c_str(), "%lx-%lx %4s", &begin, &end, rights) != 3 || rights[1] != 'w') continue;
      if (begin >= 0x600000000000 && end <= 0x640000000000) heap.emplace_back(begin, end - begin);
    }
  }

  int Play(int connection) {
    // The case and the search for leaks write to most of the heap. Page by page, copying it takes longer than a case.
    for (const auto& [begin, size] : heap) madvise(reinterpret_cast<void*>(begin), size, MADV_POPULATE_WRITE);
    std::signal(SIGCHLD, SIG_DFL);
    char request[4096] = {};
    if (recv(connection, request, sizeof request - 1, 0) <= 0) return 1;
    const std::string text = request;
    const size_t space = text.find(' ');
    for (const int output : {STDOUT_FILENO, STDERR_FILENO}) {
      const std::string path = "/proc/" + text.substr(0, space) + "/fd/" + std::to_string(output);
      const int file = open(path.c_str(), O_WRONLY | O_APPEND | O_CLOEXEC);
      if (file < 0 || dup2(file, output) < 0) return 1;
      close(file);
    }
    GTEST_FLAG_SET(filter, text.substr(space + 1));
    const int result = RUN_ALL_TESTS();
    std::fflush(nullptr);
    __lsan_do_leak_check();
    _exit(result);  // putting away what all cases share would take as long as many of them
  }

  const int listener = socket(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0);
  std::map<pid_t, int> cases;  // and who waits for them
  std::vector<std::pair<std::uintptr_t, size_t>> heap;
};

}  // namespace

// What is freed stays out of use for a while, so that a late access is noticed. By default 256 MB of it, which makes
// each case write to fresh memory all the time. A container that finds a fault aborts, and the stack says where.
extern "C" const char* __asan_default_options() {
  return "quarantine_size_mb=32:malloc_context_size=12:handle_abort=1";
}

int main(int count, char** arguments) {
  setenv("TZ", "UTC", 1);  // the days of the practice server begin and end where the player is
  Engine::DrawnPictures::folder = std::filesystem::absolute("build/drawn");  // both builds draw the same
  std::filesystem::create_directories(Engine::DrawnPictures::folder);
  const bool hosts = count > 1 && arguments[1][0] != '-';
  // What tests write lies beside this program, where no other build and no other person comes across it.
  const std::filesystem::path folder = std::filesystem::absolute(arguments[0]).parent_path() / "temporary";
  if (hosts) std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  setenv("TEST_TMPDIR", folder.c_str(), 1);
  setenv("XDG_RUNTIME_DIR", folder.c_str(), 0);  // without a login sound libraries would leave a folder in /tmp
  int own = hosts ? 1 : count;
  testing::InitGoogleTest(&own, arguments);
  if (hosts) return TestHost().Run(arguments + 1);
  const int result = RUN_ALL_TESTS();
  if (result != 0 && testing::UnitTest::GetInstance()->test_to_run_count() > 1) {
    std::puts("Cases put nothing back, and may fail after others: ./test -R plays each in a process of its own.");
  }
  return result;
}
