/*
 * Subscribes to a generic forwarder and passes on one named number, ignoring data that doesn't
 * hold it as a std::int64_t.
 */
#include "GenericLongSender.h"

namespace Games::Shared {

static const Registered<GenericLongSender> registeredGenericLongSender;

void GenericLongSender::Describe(Fields& fields) { fields(NAMED(genericDataForwarder, dataName)); }

void GenericLongSender::OnCreated() {
  if (genericDataForwarder) genericDataForwarder->onDataReceived.Add(this, &GenericLongSender::OnGenericData);
}

void GenericLongSender::OnGenericData(const ForwarderData& received) {
  const auto value = received.FetchData<std::int64_t>(dataName);
  if (!value) return;
  // Stored first, so that a listener asking Data() gets the new number.
  data = *value;
  DataReceived(*value);
}

}  // namespace Games::Shared
