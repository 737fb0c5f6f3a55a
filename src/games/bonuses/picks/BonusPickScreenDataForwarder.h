#pragma once

#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// What lies behind the buttons of a pick screen: their names, or what they are worth.
class BonusPickScreenDataForwarder : public Component, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;

  Event<const std::vector<std::string>&> OnPickNamesReceived;
  Event<const std::vector<std::int64_t>&> OnPickValuesReceived;

  std::vector<std::string> PickNames;
  std::vector<std::int64_t> PickValues;
};

}  // namespace Games::Shared
