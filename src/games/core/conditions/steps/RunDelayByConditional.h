#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Starts a step whenever a condition turns true, and another when it turns false. Nobody waits for them.
class RunDelayByConditional : public Component {
 public:
  void Describe(Fields& fields) override;

  ConditionObject condition;
  DelayObject passDelay;
  DelayObject failDelay;

 protected:
  void OnStarted() override;

 private:
  void ConditionChanged(bool passes);
};

}  // namespace Games::Shared
