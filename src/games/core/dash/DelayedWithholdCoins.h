#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Keeps coins that a bonus has won out of the shown balance, until the bonus hands them over itself.
class DelayedWithholdCoins : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> coinDataForwarder;
  std::string coinDataName;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
