#pragma once

#include "DataForwarderHolderBase.h"

namespace Games::Shared {

// For several forwarders that want the same.
class DataForwarderListHolder : public DataForwarderHolderBase {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<IDataForwarder>> dataForwarders;

 protected:
  std::vector<Ref<IDataForwarder>> Forwarders() const override { return dataForwarders; }
};

}  // namespace Games::Shared
