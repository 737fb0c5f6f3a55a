#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/TimedStep.h"

namespace Games::CynDrsl_5R {

// A red sock has got into the wash: whatever is white on the reels comes out pink, one reel after another.
class CynDrasilPinkWash : public Shared::TimedStep, public virtual Shared::IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, white, pink, timeBetween, splash, redSock)); }
  void AllDataForwarded(const std::string& command) override;

  Ref<Shared::IReelContainer> reelContainer;
  std::string white;  // symbols, by name
  std::string pink;
  float timeBetween = 0.3f;
  Ref<Shared::IDelayElement> splash;  // for each reel that has some
  Shared::ConditionObject redSock;    // whether the last spin had one, for whoever comes back

 protected:
  Routine DelayForTime() override;
  void Rest() override;

 private:
  bool Dye(int reel);

  int washed = -1;  // reels so far, while it goes on
};

}  // namespace Games::CynDrsl_5R
