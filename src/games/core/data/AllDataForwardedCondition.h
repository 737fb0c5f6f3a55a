#pragma once

#include "IDataForwardedListener.h"
#include "games/core/conditions/SetableCondition.h"

namespace Games::Shared {

// Passes once a reply has been forwarded, until it is reset.
class AllDataForwardedCondition : public SetableCondition, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  void ResetCondition() { SetPasses(false); }

  std::vector<std::string> validCommands;  // none: any
};

}  // namespace Games::Shared
