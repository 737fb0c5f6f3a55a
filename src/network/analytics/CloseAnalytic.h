#pragma once

#include "AnalyticsManager.h"

namespace Integration {

// Tells the game server when and why the view on this object closes. The reason counts once.
class CloseAnalytic : public Component {
 public:
  void Describe(Fields& fields) override { fields("uniqueId", parameters.UniqueId); }

  void Send() {
    AnalyticsManager::SendEvent(parameters);
    parameters.ExitCondition.reset();
  }

  AnalyticsManager::CloseParameters parameters;
};

}  // namespace Integration
