#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// Coins that the player's account has got, or lost, while he has still to see it: a win for which the reels still turn,
// an award in a popup. Whoever shows them later holds a ticket for them, and until it ends the balance on the screen
// goes without them. It ends with its owner, so that no coins stay away because somebody forgot them.
//
//   CoinTicket prize = 5000;  // a member of what presents the prize
//   prize = 0;                // the coins set out to the balance
class CoinTicket {
 public:
  using Count = std::function<std::int64_t()>;

  CoinTicket(std::int64_t coins = 0);
  // For an owner whose coins come and go, such as a queue of awards: it is asked whenever the balance is shown.
  explicit CoinTicket(Count count);

  std::int64_t Coins() const { return count ? (*count)() : 0; }
  // Of all tickets that there are.
  static std::int64_t TotalCoins();

 private:
  std::shared_ptr<const Count> count;
};

}  // namespace Vorq::Casino
