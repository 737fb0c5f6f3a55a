#include "DelayedWithholdCoins.h"

#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<DelayedWithholdCoins> registeredDelayedWithholdCoins;

void DelayedWithholdCoins::Describe(Fields& fields) { fields(NAMED(coinDataForwarder, coinDataName)); }

void DelayedWithholdCoins::Perform() {
  std::int64_t coins = 0;
  if (coinDataForwarder) coins = coinDataForwarder->LastData().FetchData<std::int64_t>(coinDataName).value_or(0);
  Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(coins);
  Finish();
}

}  // namespace Games::Shared
