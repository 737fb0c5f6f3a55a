#pragma once

#include "DovelCountdownWildController.h"
#include "games/core/anticipation/presentations/SmartAnimationPresentation.h"

namespace Games::SphrDvl_5R {

// Greets bonus symbols that have landed. Where a wild lies on one, it turns and shows what is beneath.
class DovelSmartAnimationPresentation : public SmartAnimationPresentation {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { PlayBonusFail(); }

  // All come to rest, and the wilds turn back. In how many seconds; -1 when none has turned.
  float PlayBonusFail();

  Ref<DovelCountdownWildController> cdController;

 protected:
  bool AnimateAt(int reel, int row, Symbol& symbol, const Ref<IAnticipationPattern>& pattern) override;

 private:
  std::vector<Ref<DovelCountdownWildSymbol>> smartsBeingPlayed;
};

}  // namespace Games::SphrDvl_5R
