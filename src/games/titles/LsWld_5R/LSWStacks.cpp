/*
 * Plays what belongs to a stacked symbol and to the multiplier of a show. The stack controller
 * looks up a delay object by symbol name to start or stop it, and the multiplier controller
 * chooses a sound by the amount awarded.
 */
#include "LSWStacks.h"

namespace Games::LsWld_5R {

// The names are plain strings, so renaming a class doesn't change them.
static const Registered<LSWKingStackAnimationController> registeredLSWKingStackAnimationController{
    "Games.LsWld_5R.Shared_BG_FG.Control.LSWKingStackAnimationController"};
static const Registered<LSWSymbolMultiplierController> registeredLSWSymbolMultiplierController{
    "LSWSymbolMultiplierController"};

void LSWKingStackAnimationController::Describe(Fields& fields) {
  VMRKingStackAnimationController::Describe(fields);
  fields(NAMED(F5SecondaryDelay, F6SecondaryDelay, F7SecondaryDelay, F8SecondaryDelay, F9SecondaryDelay,
               M1SecondaryDelay, M2SecondaryDelay, M3SecondaryDelay, M4SecondaryDelay, stopAllSecondaryDelays));
}

DelayObject LSWKingStackAnimationController::GetDelay(const std::string& symbolName) const {
  // The pairs hold references, so building the table copies no delay object; only the one found is
  // copied on return.
  const std::pair<const char*, const DelayObject&> shows[] = {
      {"F5", F5SecondaryDelay}, {"F6", F6SecondaryDelay}, {"F7", F7SecondaryDelay},
      {"F8", F8SecondaryDelay}, {"F9", F9SecondaryDelay}, {"M1", M1SecondaryDelay},
      {"M2", M2SecondaryDelay}, {"M3", M3SecondaryDelay}, {"M4", M4SecondaryDelay}};
  for (const auto& [symbol, show] : shows) {
    if (symbol == symbolName) return show;
  }
  return {};
}

void LSWKingStackAnimationController::StopSecondaryAssets(const std::string& symbolName) {
  // The symbol's own show is interrupted first, and then the common stop is played.
  GetDelay(symbolName)->InterruptReset(true);
  stopAllSecondaryDelays->PerformDelayAction({});
}

void LSWSymbolMultiplierController::Describe(Fields& fields) {
  VMRSymbolMultiplierController::Describe(fields);
  fields(NAMED(multiplierInAudio, multiplierMessageAudio, multiplier3xAudio, multiplier5xAudio, multiplier10xAudio));
}

// Exactly 3, 5 and 10 have a sound: 5 plays multiplier5xAudio alone, 4 plays none.
void LSWSymbolMultiplierController::AwardShown(std::int64_t multiplier) {
  if (multiplier == 3) multiplier3xAudio->PerformDelayAction({});
  if (multiplier == 5) multiplier5xAudio->PerformDelayAction({});
  if (multiplier == 10) multiplier10xAudio->PerformDelayAction({});
}

}  // namespace Games::LsWld_5R
