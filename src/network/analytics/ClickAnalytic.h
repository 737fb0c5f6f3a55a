#pragma once

#include "AnalyticsManager.h"

namespace Integration {

// Tells the game server when the player uses the button on this object.
class ClickAnalytic : public Component {
 public:
  void Describe(Fields& fields) override { fields("uniqueId", parameters.UniqueId); }

  void Send() { AnalyticsManager::SendEvent(parameters); }

  AnalyticsManager::ClickParameters parameters;
};

}  // namespace Integration
