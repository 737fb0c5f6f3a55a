#pragma once

#include "DovelCountdownWildController.h"
#include "games/core/anticipation/presentations/SmartAnimationPresentation.h"
#include "games/core/conditions/IConditional.h"

namespace Games::SphrDvl_5R {

// Greets bonus symbols that have landed. Where a wild lies on one, it turns and shows what is beneath. As a condition
// it passes as soon as it has been asked to.
class DovelSmartAnimationPresentation : public SmartAnimationPresentation, public virtual IConditional {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;
  // The wilds stay as they are. Those that the player has not cut short turn back when the bonus fails.
  void InterruptReset(bool callDelayFinished) override;
  bool Passes() const override { return passes; }

  // All come to rest, and the wilds turn back. In how many seconds; -1 when none has turned.
  float PlayBonusFail();

  Ref<DovelCountdownWildController> cdController;

 protected:
  bool AnimateAt(int reel, int row, Symbol& symbol, const Ref<IAnticipationPattern>& pattern) override;

 private:
  std::vector<Ref<DovelCountdownWildSymbol>> smartsBeingPlayed;
  bool wildsStay = false;  // for the next Cleanup
  bool passes = false;
};

}  // namespace Games::SphrDvl_5R
