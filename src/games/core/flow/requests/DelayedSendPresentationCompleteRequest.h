#pragma once

#include "base/INetworkData.h"
#include "games/core/data/AllDataForwardedCondition.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Tells the server that the player has seen a feature to its end, and waits until the reply has been forwarded. After a
// refusal the player goes on as well.
class DelayedSendPresentationCompleteRequest : public Step {
 public:
  void Describe(Fields& fields) override;

  bool waitForServerResponse = true;
  Ref<AllDataForwardedCondition> allDataForwardedCondition;  // without one nobody can wait

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void MakeServerRequest();
  void OnConditionChanged(bool passes);
  void OnServerError(const Integration::INetworkData& error);
};

}  // namespace Games::Shared
