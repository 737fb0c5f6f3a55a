#pragma once

#include "EventData.h"
#include "base/ServerCommands.h"

namespace Vorq::Casino {

// The server thinks that this is a good moment to ask the player for a rating.
class RateUsEvent : public EventData {
 public:
  std::string Type() const override { return ServerCommands::TriggerRateUsPopup; }
  float Priority() const override { return 40; }
  bool ConsolidateEvent(const INetworkData&) override { return true; }
};

}  // namespace Vorq::Casino
