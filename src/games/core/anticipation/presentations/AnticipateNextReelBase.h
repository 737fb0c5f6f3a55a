#pragma once

#include "games/core/anticipation/IAnticipationPattern.h"
#include "games/core/anticipation/IAnticipationPresentation.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Teases the player with the next reel that is to land, as long as it may bring a win that is near enough. A subclass
// says how.
class AnticipateNextReelBase : public Component, public virtual IAnticipationPresentation {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;

  Ref<ReelContainerBase> reelContainer;
  int anticipateXHitsAway = 1;
  std::vector<Ref<IAnticipationPattern>> applicablePatterns;
  bool performOnAllReelsSlammed = false;

 protected:
  // Whether every pattern that is near enough counts, or only the first.
  virtual bool PerformPerPattern() const { return true; }
  virtual void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) = 0;
  // One of the steps that there are for each reel.
  static DelayObject StepOf(int reel, const std::vector<DelayObject>& delayPerReel);
  int NextReel() const;  // -1 when none spins
};

}  // namespace Games::Shared
