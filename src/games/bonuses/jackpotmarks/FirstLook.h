#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// The moments at which a player looks at a game for the first time: when the casino's popups are gone, and when he has
// chosen another bet than the lowest. Each comes once. What he should know of the jackpots is told anew then.
class FirstLook : public Object {
 public:
  void Await();

  Event<> Now;

 private:
  void PopupsHandler();
  void BetHandler(int betIndex, bool isMaxBet);
};

}  // namespace Games::Shared
