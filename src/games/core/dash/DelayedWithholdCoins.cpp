#include "DelayedWithholdCoins.h"

#include "games/core/steps/FlowUtility.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

static const Registered<DelayedWithholdCoins> registeredDelayedWithholdCoins;

void DelayedWithholdCoins::Describe(Fields& fields) { fields(NAMED(coinDataForwarder, coinDataName)); }

void DelayedWithholdCoins::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  std::int64_t coins = 0;
  if (coinDataForwarder) coins = coinDataForwarder->LastData().FetchData<std::int64_t>(coinDataName).value_or(0);
  Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(coins);
  InterruptReset(true);
}

void DelayedWithholdCoins::InterruptReset(bool callDelayFinished) {
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

}  // namespace Games::Shared
