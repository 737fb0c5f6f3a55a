#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/data/generic/NumberOf.h"

namespace Games::FernoWhisk_5R {

// Keeps a number as a forwarder last told it: how many bids there were, what a line costs. The forwarder may have heard
// it before anybody listened.
template <class T>
class ForwardedNumber {
 public:
  explicit ForwardedNumber(T initial) : value(initial) {}

  void Listen(Object& listener, const Ref<Shared::GenericDataForwarder>& forwarder, const std::string& name) {
    if (!forwarder) return;
    Take(forwarder->LastData(), name);
    forwarder->onDataReceived.Add({&listener, [this, name](const Shared::ForwarderData& data) { Take(data, name); }});
  }
  operator T() const { return value; }

 private:
  void Take(const Shared::ForwarderData& data, const std::string& name) {
    if (const auto number = Shared::NumberOf(data[name])) value = static_cast<T>(*number);
  }

  T value;
};

}  // namespace Games::FernoWhisk_5R
