/*
 * Registers the holder of one forwarder and describes its field after those of the base.
 */
#include "DataForwarderHolder.h"

namespace Games::Shared {

static const Registered<DataForwarderHolder> registeredDataForwarderHolder;

void DataForwarderHolder::Describe(Fields& fields) {
  DataForwarderHolderBase::Describe(fields);
  fields(NAMED(dataForwarder));
}

}  // namespace Games::Shared
