/*
 * Remembers what one jackpot has paid and writes it into the labels when the step has its turn.
 * The data has to come before the step, which writes whatever is held then and finishes at once.
 */
#include "ProgressiveCelebrationStep.h"

#include "games/core/WriteInto.h"
#include "games/core/data/ShortCoins.h"

namespace Games::Shared {

static const Registered<DelayedSetProgressiveCelebrationMeterValue> registeredCelebrationStep;

void DelayedSetProgressiveCelebrationMeterValue::Describe(Fields& fields) {
  fields(NAMED(progWinForwarder, jackpotLevel, abbreviate, format));
  fields("Meters", meters);
}

void DelayedSetProgressiveCelebrationMeterValue::ResetProgressiveInfo() {
  jackpot = {};
  jackpot.WinAmount = -1;
}

void DelayedSetProgressiveCelebrationMeterValue::OnStarted() {
  ResetProgressiveInfo();
  if (!progWinForwarder) return;
  progWinForwarder->DataReceived.Add(this, &DelayedSetProgressiveCelebrationMeterValue::DataReceivedHandler);
}

void DelayedSetProgressiveCelebrationMeterValue::DataReceivedHandler(const ProgressiveLevels& jackpots) {
  // Forgets the previous win first. If the level is not among the new data, the amount stays at
  // -1.
  ResetProgressiveInfo();
  const auto found = std::ranges::find(jackpots, "Level" + std::to_string(jackpotLevel), &IProgressiveData::LevelName);
  if (found != jackpots.end()) jackpot = *found;
}

void DelayedSetProgressiveCelebrationMeterValue::Perform() {
  const std::string text =
      abbreviate ? ShortCoins(jackpot.WinAmount) : FormatNumber(jackpot.WinAmount, format ? "N0" : "");
  WriteInto(meters, text);
  Finish();
}

}  // namespace Games::Shared
