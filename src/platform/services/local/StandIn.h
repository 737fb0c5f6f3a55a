#pragma once

#include <functional>
#include <vector>

#include "platform/MainThread.h"

namespace Platform {

// Answers as outside services do: on the main thread and after a while, but never once the service has ended.
class Answers {
 public:
  void After(double seconds, std::function<void()> answer);

 private:
  struct Waiting {
    double asked, due;
    std::function<void()> answer;
  };
  void Poll();

  std::vector<Waiting> waiting;
  Poller poller{[this] { Poll(); }};
};

// Calls back, if anybody has left a callback. It may end the service, and with it the field that it stands in.
template <class... Parameters, class... Arguments>
void Tell(const std::function<void(Parameters...)> callback, const Arguments&... arguments) {
  if (callback) callback(arguments...);
}

// Only a practice server delivers for receipts that nobody has paid for. On any other one the device has no app store,
// no films and no social network until the app names them, and says so.
inline bool standInsServe = true;

// A mock: it serves where an outside service is missing, or must not be disturbed. Tests reach the one that the app
// uses, to see what it was told and to choose how it answers:
//
//   LocalPurchases::InUse().failure = Purchases::Failure::UserCancelled;
template <class T>
class StandIn {
 public:
  static T& InUse() { return static_cast<T&>(*inUse); }

 protected:
  StandIn() { inUse = this; }

  Answers answers;

 private:
  static inline StandIn* inUse = nullptr;
};

}  // namespace Platform
