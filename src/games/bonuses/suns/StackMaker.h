#pragma once

#include "StackSymbols.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Puts stacks together anew when arrows have become something else, or when a player comes back.
class QTAPostSpinStackMaker : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { StopRoutines(); }

  Ref<QTASpinByStackHelper> stackHelper;
  Ref<ReelContainerBase> reelContainer;
  bool bonusCompleteStackMaker = false;  // from a bonus
  bool powerHitStackMaker = false;       // the next day
  Ref<SymbolWindowForwarder> trueSymbolWindowForwarder, bonusCompleteSymbolWindowForwarder;
  bool makeStacks = true;

 protected:
  void Perform() override;
  virtual void Enable(QTAStackSymbol& symbol, const QTAStack& stack, int reel) const;

 private:
  QTASpinByStackHelper::Stacks Stacks() const;
};

}  // namespace Games::Shared
