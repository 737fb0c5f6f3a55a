#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwardedListener.h"

namespace Games::BZB7 {

// Asks for the spin of the bonus, in such a way that the server remembers it. Passes for a player who left after that
// spin and has come back: he doesn't see it again.
class BZB7BonusPowerHitController : public Shared::ConditionalBase {
 public:
  virtual void UpdateCondition(bool powerHit) { SetPasses(powerHit); }
  // What is saved of the spin is forgotten by whoever opens the next scene.
  virtual void ClearPowerhitData() {}
  virtual void RequestPowerhitTolerantSpin();
};

// Passes from the moment in which the game opens until the server says something else: the player has just come back.
class BZB7BonusPowerhitCondition : public Shared::ConditionalBase, public virtual Shared::IAllDataForwardedListener {
 public:
  void AllDataForwarded(const std::string& command) override;
};

}  // namespace Games::BZB7
