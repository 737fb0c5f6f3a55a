#pragma once

#include "StaticObjectConditions.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Runs a step of another scene. Finishes at once when that one isn't there.
class StaticObjectDelay : public Step, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(staticDelayName, alwaysCallInterrupt)); }
  std::vector<std::string> GetUsedObjectNames() const override { return {staticDelayName}; }

  std::string staticDelayName;
  bool alwaysCallInterrupt = false;  // also while this one has not started it, and when it has finished

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void StaticDelayFinished(IDelayElement&);

  Ref<IDelayElement> staticDelay;
};

}  // namespace Games::Shared
