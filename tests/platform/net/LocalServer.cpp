/*
 * Runs a TCP or TLS server on the loopback address inside the test process. The constructor takes
 * a port, makes a certificate if a host is given and starts the door thread, which accepts
 * connections and gives each a thread of its own, where Welcome runs the test's talk. The door
 * thread fills the lists of sockets and threads, and the destructor reads them once it has joined
 * that thread. Descriptors stay open until then, even if their talk has long ended.
 */
#include "LocalServer.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <signal.h>
#include <sys/socket.h>
#include <unistd.h>

std::string LocalServer::Visitor::Read(size_t size) {
  std::string bytes(size, '\0');
  size_t read = 0;
  while (read < size) {
    const int wanted = static_cast<int>(size - read);
    const long got = tls ? SSL_read(tls, &bytes[read], wanted) : recv(socket, &bytes[read], wanted, 0);
    if (got <= 0) break;
    read += static_cast<size_t>(got);
  }
  return bytes.substr(0, read);
}

std::string LocalServer::Visitor::ReadHead() {
  std::string head;
  while (!head.ends_with("\r\n\r\n")) {
    // One byte at a time, so that nothing behind the empty line is taken from the next Read.
    const std::string next = Read(1);
    if (next.empty()) break;
    head += next;
  }
  return head;
}

bool LocalServer::Visitor::Send(std::string_view bytes) {
  while (!bytes.empty()) {
    const int size = static_cast<int>(bytes.size());
    const long sent = tls ? SSL_write(tls, bytes.data(), size) : send(socket, bytes.data(), bytes.size(), 0);
    if (sent <= 0) return false;
    bytes.remove_prefix(static_cast<size_t>(sent));
  }
  return true;
}

void LocalServer::Visitor::WaitUntilGone() {
  while (!Read(1).empty()) {
  }
}

LocalServer::LocalServer(Talk talk, const std::string& host) : talk(std::move(talk)) {
  listener = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  bind(listener, reinterpret_cast<sockaddr*>(&address), size);
  listen(listener, 100);
  // The address was bound with port 0, so the system chose a free one, which is asked for here.
  getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
  port = ntohs(address.sin_port);
  // Needs the port for its file name, and must be done before the door opens, because Welcome
  // reads tls without a lock.
  if (!host.empty()) MakeCertificate(host);
  door = std::thread([this] {
    // Ends at the first accept that fails. The destructor relies on this when it shuts the
    // listener down.
    for (int visitor; (visitor = accept(listener, nullptr, nullptr)) >= 0;) {
      const std::lock_guard lock(mutex);
      ++visitorCount;
      sockets.push_back(visitor);
      threads.emplace_back([this, visitor] { Welcome(visitor); });
    }
  });
}

void LocalServer::Welcome(int socket) {
  sigset_t broken;  // a visitor who has left is no reason to end the tests
  sigemptyset(&broken);
  sigaddset(&broken, SIGPIPE);
  // The mask counts for this thread alone. With the signal blocked, writing to a closed connection
  // fails and Send returns false.
  pthread_sigmask(SIG_BLOCK, &broken, nullptr);

  Visitor visitor;
  visitor.socket = socket;
  if (tls) {
    visitor.tls = SSL_new(tls);
    SSL_set_fd(visitor.tls, socket);
  }
  if (!tls || SSL_accept(visitor.tls) == 1) talk(visitor);
  SSL_free(visitor.tls);
  // Not closed yet: the system could give the number to a later connection, and the destructor
  // would then shut down and close the wrong one.
  shutdown(socket, SHUT_RDWR);
}

LocalServer::~LocalServer() {
  shutdown(listener, SHUT_RDWR);
  door.join();
  // Wakes talks that still wait in Read or WaitUntilGone; without it the joins below could wait
  // forever.
  for (const int each : sockets) shutdown(each, SHUT_RDWR);
  for (std::thread& thread : threads) thread.join();
  for (const int each : sockets) close(each);
  close(listener);
  SSL_CTX_free(tls);
}

std::string LocalServer::CertificateFile() const {
  return testing::TempDir() + "certificate" + std::to_string(port) + ".pem";
}

void LocalServer::MakeCertificate(const std::string& host) {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* certificate = X509_new();
  // Versions count from zero, so 2 means version 3, the one that allows extensions.
  X509_set_version(certificate, 2);
  ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
  X509_gmtime_adj(X509_getm_notBefore(certificate), -3600);
  X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
  X509_set_pubkey(certificate, key);
  X509_NAME* name = X509_get_subject_name(certificate);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("Test"), -1, -1, 0);
  // Issuer and subject are the same, so the certificate vouches for itself and its file can serve
  // a client as the root to trust.
  X509_set_issuer_name(certificate, name);
  X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, host.c_str());
  X509_add_ext(certificate, names, -1);
  X509_sign(certificate, key, EVP_sha256());

  tls = SSL_CTX_new(TLS_server_method());
  SSL_CTX_use_certificate(tls, certificate);
  SSL_CTX_use_PrivateKey(tls, key);
  FILE* file = fopen(CertificateFile().c_str(), "w");
  PEM_write_X509(file, certificate);
  fclose(file);
  X509_EXTENSION_free(names);
  X509_free(certificate);
  EVP_PKEY_free(key);
}
