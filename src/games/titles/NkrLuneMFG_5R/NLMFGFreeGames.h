#pragma once

#include "games/bonuses/freegames/FreeGamesCounter.h"
#include "games/bonuses/freegames/FreeGamesScreens.h"
#include "games/core/data/generic/ValueTextSteps.h"
#include "games/core/steps/TimedStep.h"

// What the free games show of themselves.
namespace Games::NkrLuneMFG_5R {

using namespace Shared;

// However many games there are, they are counted in one and a half seconds.
class NLMFGFreeGamesMeterController : public ToldFreeGamesCounter {
 public:
  NLMFGFreeGamesMeterController() { useVariableRollupTimings = true; }

 protected:
  float GetVariableRollupTiming() const override;
};

// Counts the games that are left up by those that were won again.
class NLMFGFreeGamesDelayedMeterRollup : public TimedStep, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const ForwarderData& data) override;

  std::vector<Ref<Label>> valuesToRollup;
  Ref<AudioHolder> incrementAudio;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;
  bool retriggerMeterSetup = false;  // shows only what will be left when the next game has begun
  Ref<Label> gamesRemainingMeter;

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  IFreeGamesParameters Games() const {
    return freeGamesParametersForwarder ? freeGamesParametersForwarder->CurrentData() : told;
  }
  void Write(std::int64_t games) const;

  IFreeGamesParameters told;  // by a generic forwarder
};

// Writes the total as the server calls it.
class NLMFGSummaryScreenController : public Shared::FreeGames::SummaryScreenController {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;

  DelayedSetValues::TextAndValue total;

 protected:
  std::int64_t GetWinAmount() const override;
};

// Writes values of the last reply, and of the games that are left one less: the next one is about to begin.
class NLMFGUpdateGamesRemaining : public Step {
 public:
  class TextAndValue : public DelayedSetValues::TextAndValue {
   public:
    void SetText() const override;
  };

  void Describe(Fields& fields) override { fields(NAMED(textAndValues)); }

  std::vector<TextAndValue> textAndValues;

 protected:
  void Perform() override;
};

}  // namespace Games::NkrLuneMFG_5R
