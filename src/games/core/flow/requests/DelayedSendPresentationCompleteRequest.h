#pragma once

#include "games/core/data/AllDataForwardedCondition.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Tells the server that the player has seen a feature to its end, and waits until the reply has been forwarded.
class DelayedSendPresentationCompleteRequest : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  bool waitForServerResponse = true;
  Ref<AllDataForwardedCondition> allDataForwardedCondition;  // without one nobody can wait

 private:
  void MakeServerRequest();
  void OnConditionChanged(bool passes);

  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
