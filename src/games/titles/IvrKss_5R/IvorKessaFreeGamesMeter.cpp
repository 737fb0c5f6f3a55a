/*
 * Chooses the roll-up time for added free games from a list of steps, unless the time is set as a
 * duration or the list is empty.
 */
#include "IvorKessaFreeGamesMeter.h"

namespace Games::IvrKss_5R {

static const Registered<IvorKessaFreeGamesMeter> registeredIvorKessaFreeGamesMeter;

void IvorKessaFreeGamesMeter::Describe(Fields& fields) {
  FreeGamesCounter::Describe(fields);
  fields(NAMED(incrementSettings));
}

float IvorKessaFreeGamesMeter::GetVariableRollupTiming() const {
  if (rollupSetting == RollupTimeSettings::Duration || incrementSettings.empty()) return rollupTiming;
  const std::int64_t added = (freeGamesData ? freeGamesData->FreeGamesAwarded : 0) - totalGamesAwardedDisplayed;
  float time = incrementSettings.front().incrementTime;
  // With {10, 0.1} before {5, 0.3}, 7 games take 0.1 and 4 take 0.3, so larger counts must come
  // first. 20 fit nowhere and keep the first time.
  for (const IncrementSetting& each : incrementSettings) {
    if (added <= each.startingGamesCount) time = each.incrementTime;
  }
  return time;
}

}  // namespace Games::IvrKss_5R
