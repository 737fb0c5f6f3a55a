#pragma once

#include "AnticipateNextReelBase.h"
#include "games/core/effects/SymbolSpawnEffect.h"

namespace Games::Shared {

// Lets the effect of the symbols work on the next reel only.
class SpinByAniticipation : public AnticipateNextReelBase {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  Ref<SymbolSpawnEffect> symbolSpawnEffect;
  bool requireDelayPerform = false;  // the effect begins as a step of some flow

 protected:
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
};

}  // namespace Games::Shared
