#pragma once

#include "IDynamicExtensionBuilder.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// A step of an extension in a flow of the game, by the name that the extension gives it. Without the extension it
// finishes at once.
class DynamicExtensionDelay : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(dynamicExtensionBuilder, delayName)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  // Who waits is told in any case: the flow has no other way to learn that the extension has let go.
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  Ref<IDynamicExtensionBuilder> dynamicExtensionBuilder;
  std::string delayName;

 private:
  IDelayElement& ExtensionStep() const;
  void Finish(IDelayElement&);

  DelayCallback waiting;
};

}  // namespace Games::Shared
