#pragma once

#include "AnalyticsManager.h"

namespace Integration {

// Tells the game server when the view on this object opens.
class OpenAnalytic : public Component {
 public:
  void Describe(Fields& fields) override { fields("uniqueId", parameters.UniqueId); }

  void Send() { AnalyticsManager::SendEvent(parameters); }

  AnalyticsManager::OpenParameters parameters;
};

}  // namespace Integration
