#pragma once

#include "GenericDataForwarder.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::Shared {

// Tells on one number of a generic forwarder, for those who want nothing but a number. The forwarder has to read it
// with 64 bits.
class GenericLongSender : public Component,
                          public virtual IDataContainer<std::int64_t>,
                          public virtual IDataReceived<std::int64_t>,
                          public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  std::int64_t Data() const override { return data; }
  void PreDataForwarded(const std::string& command) override { data = 0; }

  Ref<GenericDataForwarderBase> genericDataForwarder;
  std::string dataName;

 protected:
  void OnCreated() override;

 private:
  void OnGenericData(const ForwarderData& received);

  std::int64_t data = 0;
};

}  // namespace Games::Shared
