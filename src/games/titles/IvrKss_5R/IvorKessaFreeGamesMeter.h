#pragma once

#include "games/bonuses/freegames/FreeGamesCounter.h"

namespace Games::IvrKss_5R {

// Counts the free games that are added: the fewer they are, the more slowly.
class IvorKessaFreeGamesMeter : public Shared::FreeGamesCounter {
 public:
  struct IncrementSetting {
    int startingGamesCount = 0;  // for no more games than that
    float incrementTime = 0;     // seconds for each
    void Describe(Fields& fields) { fields(NAMED(startingGamesCount, incrementTime)); }
  };

  void Describe(Fields& fields) override;

  std::vector<IncrementSetting> incrementSettings;  // the last one that fits holds

 protected:
  void OnCreated() override { useVariableRollupTimings = true; }  // its own list counts, whatever content says
  float GetVariableRollupTiming() const override;
};

}  // namespace Games::IvrKss_5R
