#pragma once

#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/core/anticipation/presentations/ExtendedReelSpinPresentation.h"
#include "games/core/anticipation/presentations/SmartAnimationPresentation.h"
#include "games/core/conditions/ConditionObject.h"

namespace Games::QuintAral {

using namespace Shared;

// Counts the free games that are added: the fewer they are, the more slowly.
class QTAFreeGamesCounter : public FreeGamesCounter {
 public:
  struct RollupSpeedByGamesAwarded {
    std::int64_t gamesAwarded = 0;  // for no more games than that
    float timeBetweenIncrements = 0;
    void Describe(Fields& fields) { fields(NAMED(gamesAwarded, timeBetweenIncrements)); }
  };

  void Describe(Fields& fields) override;

  std::vector<RollupSpeedByGamesAwarded> rollupSpeeds;  // the first one that fits holds

 protected:
  Routine PerformTotalGamesTextRollup(float timeIncrement) override;
};

// The first free game begins with the stops that the game wants to show.
class QTASetFirstFreeGameReelStops : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(freeGamesDataForwarder, setReelStopsDelay)); }

  Ref<FreeGamesParametersForwarder> freeGamesDataForwarder;
  DelayObject setReelStopsDelay;

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void OnFreeGamesDataReceived(const IFreeGamesParameters& parameters) { freeGamesData = parameters; }

  std::optional<IFreeGamesParameters> freeGamesData;
};

// In the base game nobody waits for the third reel.
class QTAExtendedReelSpinPresentation : public ExtendedReelSpinPresentation {
 public:
  void Describe(Fields& fields) override;

  ConditionObject BaseGameCondition;

 protected:
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
};

// Only free games wait until what has landed has come to rest.
class QTASmartAnimationPresentation : public SmartAnimationPresentation {
 protected:
  void SymbolAnimationComplete(ISymbolAnimationPlayer& symbolAnimationPlayer, Symbol& symbol) override;
};

}  // namespace Games::QuintAral
