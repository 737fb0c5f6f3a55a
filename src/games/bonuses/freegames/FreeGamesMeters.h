#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/MeterBase.h"
#include "games/core/steps/Step.h"

namespace Games::Shared::FreeGames {

// Shows on meters how the free games stand, after each reply. As a step it goes ahead to the game that begins.
class MetersController : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;
  Ref<MeterBase> currentGameMeter, remainingGamesMeter, totalGamesMeter;
  Ref<MeterBase> baseGameWinMeter, freeGamesWinMeter, totalWinMeter;

 protected:
  void OnCreated() override;
  void Perform() override;

  virtual void DisplayMeters(bool displayNextSpin);
  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters);
  virtual void PrepareNextPlay() { DisplayMeters(true); }

  IFreeGamesParameters freeGamesParameters;
};

}  // namespace Games::Shared::FreeGames

namespace Games::Shared {

// Puts what the free games have won so far on the dash, for a player who comes back to them.
class DelayedInitializeFreeGamesWinMeterValue : public Step,
                                                public virtual IDataForwarder,
                                                public virtual IDataForwarderPathSettings {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& freeGamesParameters) override;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  std::int64_t fgWinAmount = 0;
};

// Counts texts up to the number of games that were won, one by one.
class DelayedBonusValueRollup : public Step {
 public:
  enum class BonusValueType { InitialAward, RetriggerAward, None };

  void Describe(Fields& fields) override;

  std::vector<Ref<Label>> valuesToRollup;
  BonusValueType valueType = BonusValueType::InitialAward;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;
  Ref<AudioHolder> incrementAudio;
  float timeBetweenRollups = 0.2f;
  int valueToBeginRollupAt = 0;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

  std::int64_t finalRollupValue = 0;

 private:
  void ParametersReceived(const IFreeGamesParameters& parameters);
  Routine Count();
  void Write(std::int64_t value) const;
};

}  // namespace Games::Shared
