#pragma once

#include "ConditionalBase.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// A condition that steps and code set: the bonus has been shown, the player has picked.
class SetableCondition : public ConditionalBase, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  bool Passes() const override { return valueSet ? passes : defaultValue; }
  void SetPasses(bool value) override;
  void Cleanup() override { SetPasses(defaultValue); }

  bool defaultValue = false;

 private:
  bool valueSet = false;
};

}  // namespace Games::Shared
