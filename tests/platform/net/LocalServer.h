#pragma once

#include <openssl/ssl.h>

#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A server on this machine that does to its visitors what a test writes down, faults included:
//
//   LocalServer server([](LocalServer::Visitor& visitor) {
//     visitor.ReadHead();
//     visitor.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\ncut off");
//   });
//
// Each visitor has a thread; the connection ends when the function returns.
class LocalServer {
 public:
  class Visitor {
   public:
    std::string Read(size_t size);  // less at the end of the connection
    std::string ReadHead();         // the lines up to an empty one
    bool Send(std::string_view bytes);
    void WaitUntilGone();

   private:
    friend class LocalServer;
    int socket = -1;
    SSL* tls = nullptr;
  };
  using Talk = std::function<void(Visitor& visitor)>;

  explicit LocalServer(Talk talk) : LocalServer(std::move(talk), "") {}
  // An encrypted one, which says that it is that host. CertificateFile() has its certificate.
  LocalServer(Talk talk, const std::string& host);
  ~LocalServer();

  std::string Address() const { return "127.0.0.1:" + std::to_string(port); }
  int VisitorCount() const { return visitorCount; }
  std::string CertificateFile() const;

 private:
  void MakeCertificate(const std::string& host);
  void Welcome(int socket);

  Talk talk;
  SSL_CTX* tls = nullptr;
  int listener = -1;
  int port = 0;
  std::atomic<int> visitorCount = 0;
  std::mutex mutex;
  std::vector<int> sockets;
  std::vector<std::thread> threads;
  std::thread door;
};
