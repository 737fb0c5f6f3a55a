#pragma once

#include "games/bonuses/kingstacks/progressives/StackCelebration.h"
#include "games/core/steps/sequences/LoopingDelayElement.h"

namespace Games::JorvaneSafari_5R {

using namespace Shared;

// Here clouds stack as well, the badge says how many times the win pays, and a whole herd comes running.
class JVSKingstackAnimationController : public DrvProgKingStackAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<LoopingDelayElement> movieDelayElement;  // the herd, while a stack covers all reels
  Ref<WinsForwarder> winData;

 protected:
  void OnCreated() override;
  void PlayKingStack(const KingStackInfo& info) override;
  void StopKingStack() override;
  bool Celebrates(const KingStackInfo&) const override { return true; }
  int BadgeOf(const KingStackInfo& info) const override;

 private:
  void ProcessWins(const WinList& wins);

  std::int64_t multiplier = 0;  // the largest one among the wins of the spin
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
