// Has one test case played by the test program that `./test` keeps running (tests/Main.cpp), which is quicker than
// starting it anew. Without one it is started:  case build/tests --gtest_filter=ReelTest.Spins

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>

int main(int, char** arguments) {
  const char* host = std::getenv("CASINO_TEST_HOST");
  const char* filter = arguments[2] ? std::strstr(arguments[2], "--gtest_filter=") : nullptr;
  if (host && filter) {
    sockaddr_un address{AF_UNIX, {}};
    std::strncpy(address.sun_path + 1, host, sizeof address.sun_path - 2);
    const int connection = socket(AF_UNIX, SOCK_SEQPACKET, 0);
    if (connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0) {
      char request[4096];
      const int size =
          std::snprintf(request, sizeof request, "%d %s", getpid(), filter + std::strlen("--gtest_filter="));
      int result = 0;
      if (send(connection, request, size, 0) == size && recv(connection, &result, sizeof result, 0) == sizeof result) {
        return result;
      }
      std::puts("The test program has ended before its case.");
      return 1;
    }
  }
  execv(arguments[1], arguments + 1);
  std::perror(arguments[1]);
  return 1;
}
