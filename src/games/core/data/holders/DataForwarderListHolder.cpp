/*
 * Registers the holder of several forwarders and describes its list after the fields of the base.
 */
#include "DataForwarderListHolder.h"

namespace Games::Shared {

static const Registered<DataForwarderListHolder> registeredDataForwarderListHolder;

void DataForwarderListHolder::Describe(Fields& fields) {
  DataForwarderHolderBase::Describe(fields);
  fields(NAMED(dataForwarders));
}

}  // namespace Games::Shared
