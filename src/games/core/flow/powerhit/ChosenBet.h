#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// The bet that the player has chosen, for whatever is another for each of them:
//
//   const Owned<ChosenBet> bet = Make<ChosenBet>();
//
//   bet->Changed.Add(this, &Beetles::ShowBet);
class ChosenBet : public Object {
 public:
  // Its place among the bets of the machine.
  int Stop() const;

  // To another one. The dash tells the first before the game hears of its machine.
  Event<int> Changed;

 protected:
  void OnCreated() override;

 private:
  void BetIndexChanged(int betStop, bool isMaxBet);

  int lastTold = -1;
};

}  // namespace Games::Shared
