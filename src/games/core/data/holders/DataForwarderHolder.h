/*
 * Adapts a single forwarder to the base class, which does the forwarding and works on lists.
 */
#pragma once

#include "DataForwarderHolderBase.h"

namespace Games::Shared {

// For a single forwarder.
class DataForwarderHolder : public DataForwarderHolderBase {
 public:
  void Describe(Fields& fields) override;

  Ref<IDataForwarder> dataForwarder;

 protected:
  // A list of one, so that the base needs no case of its own for a single forwarder.
  std::vector<Ref<IDataForwarder>> Forwarders() const override { return {dataForwarder}; }
};

}  // namespace Games::Shared
