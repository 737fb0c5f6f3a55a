#pragma once

#include "games/bonuses/kingstacks/progressives/StackCelebration.h"
#include "games/core/steps/sequences/LoopingDelayElement.h"

namespace Games::JorvaneSafari_5R {

using namespace Shared;

// Here clouds stack as well, the badge goes by how many times the win pays, and a whole herd comes running.
class JVSKingstackAnimationController : public DrvProgKingStackAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<LoopingDelayElement> movieDelayElement;  // the herd, while a stack covers all reels

 protected:
  void PlayKingStack(const KingStackInfo& info) override;
  void StopKingStack() override;
  bool Celebrates(const KingStackInfo&) const override { return true; }
  int BadgeOf(const KingStackInfo& info) const override;
};

// Has one of these animals filled reels?
class JVSKingstackContainsWinConditional : public KingStackWinConditional {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(kingStackController));
    fields("winName", stackSymbols);
  }
};

}  // namespace Games::JorvaneSafari_5R
