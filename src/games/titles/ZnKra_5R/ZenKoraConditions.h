#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"

namespace Games::ZnKra_5R {

using namespace Shared;

// Passes from the end of a count on the win meter to the beginning of the next.
class CabinetRollupCompleteCondition : public ConditionalBase {
 protected:
  void OnStarted() override;

 private:
  void OnCabinetRollupStarted(float) { SetPasses(false); }
  void OnCabinetRollupComplete(bool) { SetPasses(true); }
};

// Passes when the wheel has stopped on a wedge of that kind.
class WedgeTypeCondition : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wedgeTypeToCheck)); }
  void UpdateWedgeType(int wedgeType) { SetPasses(wedgeType == wedgeTypeToCheck); }

  int wedgeTypeToCheck = -1;
};

// Reads the kind from the replies.
class WedgeTypeForwarder : public Component, public virtual IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(wedgeTypeConditions)); }
  void ForwardData(const INetworkData& node) override;

  std::vector<Ref<WedgeTypeCondition>> wedgeTypeConditions;
};

}  // namespace Games::ZnKra_5R
