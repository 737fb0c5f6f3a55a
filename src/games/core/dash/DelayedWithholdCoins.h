#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Keeps coins that a bonus has won out of the shown balance, until the bonus hands them over itself.
class DelayedWithholdCoins : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<GenericDataForwarderBase> coinDataForwarder;
  std::string coinDataName;

 private:
  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
