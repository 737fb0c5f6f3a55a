/*
 * Stands in for a social network: it notes requests in fields that a test can read, and answers
 * wait in the queue of StandIn, so that no callback runs inside the call that asked for it. Being
 * logged in means no more than having a token, which Start and LogIn copy from the account and
 * LogOut drops.
 */
#include "LocalSocialNetwork.h"

#include "platform/storage/Settings.h"

namespace Platform {

// Whoever has friends here stays connected from one start of the app to the next.
static constexpr char connected[] = "LocalSocialNetwork";

void LocalSocialNetwork::Start(std::function<void()> finished) {
  if (isSilent) return;
  answers.After(0, [this, finished = std::move(finished)] {
    isStarted = true;
    // Read only when the answer runs, so the settings must be loaded by then.
    if (hasFriends && Settings::Has(connected)) token = account;
    finished();
  });
}

void LocalSocialNetwork::LogIn(const std::vector<std::string>& readPermissions,
                               std::function<void(const LoginResult& result)> finished) {
  permissions = readPermissions;
  if (isDeserted) return;
  answers.After(0, [this, finished = std::move(finished)] {
    token = account;
    if (hasFriends) Settings::Set(connected, 1);
    if (!standInsServe) return finished({.error = "There is no social network on this device"});
    // Without an account the token is still empty after the login, and that counts as giving up.
    finished({.cancelled = !IsLoggedIn()});
  });
}

void LocalSocialNetwork::LogOut() {
  token.reset();
  Settings::Delete(connected);
}

void LocalSocialNetwork::Send(const AppRequest& newRequest,
                              std::function<void(const AppRequestResult& result)> finished) {
  request = newRequest;
  if (hasFriends) requestResult = {"local", request.to.empty() ? std::vector<std::string>{"juno"} : request.to, {}};
  // The result is looked up when the answer runs, so a test may still change it after Send.
  answers.After(0, [this, finished = std::move(finished)] { finished(requestResult); });
}

void LocalSocialNetwork::ShareLink(const std::string& url, std::function<void()> finished) {
  sharedLink = url;
  if (!isDeserted) answers.After(0, std::move(finished));
}

void LocalSocialNetwork::Pay(const std::string& product, const std::string&, int,
                             std::function<void(const std::string& answer)> finished) {
  paidProduct = product;
  answers.After(0, [this, finished = std::move(finished)] { finished(paymentAnswer); });
}

}  // namespace Platform
