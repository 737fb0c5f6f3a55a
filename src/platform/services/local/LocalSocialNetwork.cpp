#include "LocalSocialNetwork.h"

namespace Platform {

void LocalSocialNetwork::Start(std::function<void()> finished) {
  if (isSilent) return;
  answers.After(0, [this, finished = std::move(finished)] {
    isStarted = true;
    finished();
  });
}

void LocalSocialNetwork::LogIn(const std::vector<std::string>& readPermissions,
                               std::function<void(const LoginResult& result)> finished) {
  permissions = readPermissions;
  answers.After(0, [this, finished = std::move(finished)] {
    token = account;
    finished({.cancelled = !IsLoggedIn()});
  });
}

void LocalSocialNetwork::Send(const AppRequest& newRequest,
                              std::function<void(const AppRequestResult& result)> finished) {
  request = newRequest;
  if (hasFriends) requestResult = {"local", request.to.empty() ? std::vector<std::string>{"juno"} : request.to, {}};
  answers.After(0, [this, finished = std::move(finished)] { finished(requestResult); });
}

void LocalSocialNetwork::ShareLink(const std::string& url, std::function<void()> finished) {
  sharedLink = url;
  answers.After(0, std::move(finished));
}

void LocalSocialNetwork::Pay(const std::string& product, const std::string&, int,
                             std::function<void(const std::string& answer)> finished) {
  paidProduct = product;
  answers.After(0, [this, finished = std::move(finished)] { finished(paymentAnswer); });
}

}  // namespace Platform
