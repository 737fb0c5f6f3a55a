#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Passes now and then: a presentation that is not shown with every spin. Each reply draws anew, before anybody hears of
// it, or afterwards where the scene has the condition told only then. So does the condition when it is used as a step.
class RandomChanceCondition : public Step,
                              public virtual IConditional,
                              public virtual IPreDataForwardedListener,
                              public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  bool Passes() const override { return passes; }
  void UpdatePasses();
  void PreDataForwarded(const std::string& command) override;
  void AllDataForwarded(const std::string& command) override;

  float frequency = 0;  // 0 is nearly never, 1 always

 protected:
  void Perform() override;

 private:
  bool passes = false;
  bool drawnBefore = false;
};

}  // namespace Games::Shared
