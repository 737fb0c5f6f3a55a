#pragma once

#include "platform/net/HttpRequest.h"

// The web, as far as a test has made it: answers come when the test says so.
class TestHttp {
 public:
  class Request : public Platform::HttpRequest {
   public:
    explicit Request(std::string url) : url(std::move(url)) {}
    ~Request() override { std::erase(sent, this); }
    void Send() override { sent.push_back(this); }
    void Abort() override { Fail("aborted"); }

    void Answer(std::string body) {
      response.body = std::move(body);
      response.downloadedBytes = response.body.size();
      response.isDone = true;
    }
    void Fail(const std::string& error) {
      response.isNetworkError = response.isDone = true;
      response.error = error;
    }
    void Announce(int size) { response.headers["content-length"] = std::to_string(size); }
    void Receive(std::uint64_t bytes) { response.downloadedBytes = bytes; }

    const std::string url;
  };

  TestHttp() {
    sent.clear();
    Platform::HttpRequest::Make = [](const std::string& url) -> std::unique_ptr<Platform::HttpRequest> {
      return std::make_unique<Request>(url);
    };
  }

  // The requests that nobody has ended yet, in the order in which they were sent.
  static inline std::vector<Request*> sent;
};
