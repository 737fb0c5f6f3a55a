/*
 * Plays a sound while a piñata's prize counts up, chosen by how many bets the prize is worth. The
 * meter starts it when a count goes upwards and stops it when a value is set mid-count or the
 * count is interrupted. The bet comes from the forwarder, subscribed to in OnStarted.
 */
#include "ZBRPinataRollupMeter.h"

namespace Games::ZmBrll_5R {

static const Registered<ZBRPinataRollupAudioController> registeredZBRPinataRollupAudioController;
static const Registered<ZBRPinataRollupMeter> registeredZBRPinataRollupMeter;

void ZBRPinataRollupAudioController::OnStarted() {
  if (betInfoForwarder) {
    betInfoForwarder->ForwardBetInfo.Add(this, &ZBRPinataRollupAudioController::OnBetInfoReceived);
  }
}

void ZBRPinataRollupAudioController::StartRollupAudio(std::int64_t winValue) {
  // Whole bets only, and 0 while no bet is known. With thresholds 20, 5 and 0, a win of 400 at a
  // bet of 50 gives 8 bets, so the entry for 5 is the first that fits.
  const std::int64_t bets = currentBet > 0 ? winValue / currentBet : 0;
  const auto fitting =
      std::ranges::find_if(rollups, [&](const ZBRPinataRollup& each) { return each.winThreshold <= bets; });
  if (fitting == rollups.end()) return;
  currentRollup = *fitting;
  if (currentRollup->rollup) currentRollup->rollup->Play();
}

void ZBRPinataRollupAudioController::StopRollupAudio() {
  // Clearing it first makes a second stop do nothing. The terminator follows only a rollup that is
  // still sounding.
  const auto rollup = std::exchange(currentRollup, std::nullopt);
  if (!rollup || !rollup->rollup || !rollup->rollup->isPlaying) return;
  rollup->rollup->Stop(true);
  if (rollup->terminator) rollup->terminator->Play();
}

void ZBRPinataRollupMeter::Describe(Fields& fields) {
  TextRollupMeter::Describe(fields);
  fields(NAMED(rollupAudioController));
}

Routine ZBRPinataRollupMeter::Rollup(float rollupDuration) {
  if (DeltaRollup() > 0 && rollupAudioController) rollupAudioController->StartRollupAudio(displayEndValue);
  return TextRollupMeter::Rollup(rollupDuration);
}

// All piñatas share their sounds: only the one that counts may end them.
void ZBRPinataRollupMeter::SetValue(std::int64_t value) {
  if (std::exchange(rollingUp, false) && rollupAudioController) rollupAudioController->StopRollupAudio();
  TextRollupMeter::SetValue(value);
}

void ZBRPinataRollupMeter::InterruptReset(bool callDelayFinished) {
  if (rollupAudioController) rollupAudioController->StopRollupAudio();
  TextRollupMeter::InterruptReset(callDelayFinished);
}

}  // namespace Games::ZmBrll_5R
