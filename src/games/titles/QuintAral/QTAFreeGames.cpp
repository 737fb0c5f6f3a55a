/*
 * Adapts four shared pieces of the free games flow to this game: how fast added games are counted
 * up, the reel stops of the first free game, the anticipation of one reel, and the end of a symbol
 * animation. Each override makes one decision and then hands over to its base class. The step for
 * the first stops instead keeps the latest data from its forwarder and reads it when it is
 * performed.
 */
#include "QTAFreeGames.h"

#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::QuintAral {

static const Registered<QTAFreeGamesCounter> registeredQTAFreeGamesCounter;
static const Registered<QTASetFirstFreeGameReelStops> registeredQTASetFirstFreeGameReelStops;
static const Registered<QTAExtendedReelSpinPresentation> registeredQTAExtendedReelSpinPresentation;
static const Registered<QTASmartAnimationPresentation> registeredQTASmartAnimationPresentation;

void QTAFreeGamesCounter::Describe(Fields& fields) {
  FreeGamesCounter::Describe(fields);
  fields(NAMED(rollupSpeeds));
}

Routine QTAFreeGamesCounter::PerformTotalGamesTextRollup(float timeIncrement) {
  const std::int64_t missing = freeGamesData ? freeGamesData->FreeGamesAwarded - totalGamesAwardedDisplayed : 0;
  // The first entry that is large enough wins, so the list has to go from small to large. With
  // entries for 5 and 10, 7 missing games take the second one, and 12 fit none and keep the
  // caller's timeIncrement.
  const auto fits = [&](const RollupSpeedByGamesAwarded& each) { return each.gamesAwarded >= missing; };
  const auto speed = std::ranges::find_if(rollupSpeeds, fits);
  return FreeGamesCounter::PerformTotalGamesTextRollup(speed == rollupSpeeds.end() ? timeIncrement
                                                                                   : speed->timeBetweenIncrements);
}

void QTASetFirstFreeGameReelStops::OnStarted() {
  if (!freeGamesDataForwarder) return;
  freeGamesDataForwarder->DataReceived.Add(this, &QTASetFirstFreeGameReelStops::OnFreeGamesDataReceived);
}

void QTASetFirstFreeGameReelStops::Perform() {
  // Only before the first free game is used. The step finishes at once either way and doesn't wait
  // for the delay.
  if (freeGamesData && freeGamesData->FreeGamesUsed == 0) setReelStopsDelay->PerformDelayAction({});
  Finish();
}

void QTAExtendedReelSpinPresentation::Describe(Fields& fields) {
  ExtendedReelSpinPresentation::Describe(fields);
  fields(NAMED(BaseGameCondition));
}

void QTAExtendedReelSpinPresentation::PerformNextReelAnticipation(int reelToAnticipate,
                                                                  const Ref<IAnticipationPattern>& pattern) {
  // Reels count from 0.
  static constexpr int third = 2;
  if (reelToAnticipate == third && BaseGameCondition.Passes()) return;
  ExtendedReelSpinPresentation::PerformNextReelAnticipation(reelToAnticipate, pattern);
}

void QTASmartAnimationPresentation::SymbolAnimationComplete(ISymbolAnimationPlayer& player, Symbol& symbol) {
  const auto locations = GameLocationManager::Instance();
  // Without a location manager or its data this counts as the base game.
  const bool isFreeGame = locations && locations->Data() && locations->Data()->CurrentLocation == "FreeGames";
  if (isFreeGame) SmartAnimationPresentation::SymbolAnimationComplete(player, symbol);
}

}  // namespace Games::QuintAral
