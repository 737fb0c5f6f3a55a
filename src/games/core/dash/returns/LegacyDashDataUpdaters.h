#pragma once

#include "FeatureReturn.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/locations/FeatureNameDataForwarder.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/rules/GameRulesController.h"

// How older games tell the dash what a spin has won.
namespace Games::Shared {

// Two things have to arrive, in any order: the outcome of the spin, and the total of the feature.
class LegacyDashDataUpdater : public DashDataUpdater {
 public:
  void ForwardData(const INetworkData& resultData) override;
  // These ask nobody else whether a reply is complete.
  void AllDataForwarded(const std::string&) override {}
  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override {}

 protected:
  void OnCreated() override;

  virtual void OnWinMeterValue(const ForwarderData& data);
  virtual double WonInAll() const;
  virtual bool TryUpdateData();
  void WinMeterValueHandler(const ForwarderData& data) { OnWinMeterValue(data); }

  bool normalDataUpdated = false;
  bool currentWinMeterValueUpdated = false;
};

// It knows by the reply that the player comes back from a feature.
class LegacyBonusCompleteDashDataUpdater : public LegacyDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& resultData) override;

  Ref<IWinCycle> winCycleController;
  Ref<WinsForwarder> winsForwarder;
  Ref<GameRulesController> gameRulesController;  // whoever reads the rules has seen enough of the last spin
  Ref<FeatureNameDataForwarder> featureNameDataForwarder;
  std::vector<std::string> bonusWinNames;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnEnabled() override;

  void SetInstanceValues(bool freePlayOnly) override;
  virtual bool TranisitionToBaseGameComplete() const;
  virtual void SaveBonusTotalWin(const std::string& name) { currentBonusTotalWin = CustomTotal(name); }
  virtual void OnBonusInitiation();
  virtual void OnGameRulesOpened();

  bool bonusTriggered = false;

 private:
  void ForwardWinsHandler(const WinList& wins);
  void GameRulesOpenedHandler() { OnGameRulesOpened(); }
  void SetInstanceValuesAfterPowerUp();
  void StartingTransitionHandler(const std::string&) { transitionInProgress = true; }
  void FinishedTransitionHandler(const std::string&) { transitionInProgress = false; }
  const IWinData* BonusWin() const;
  void PlayerIsBackHandler();

  Ref<FeatureReturn> wayBack;
  WinList currentWins;
  double baseGameWin = 0;
  double currentBonusTotalWin = 0;
  bool preventBonusCompleteFlow = false;
  bool transitionInProgress = false;
};

// The win is that of the jackpot which the reply has triggered.
class ProgressiveDashDataUpdater : public LegacyBonusCompleteDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  Ref<GenericDataForwarderBase> dataForwarder;  // "Trigger_P1" and "Amount_P1", to P3

 protected:
  void OnCreated() override;
  void OnWinMeterValue(const ForwarderData& data) override;
  void OnBonusInitiation() override {}
};

}  // namespace Games::Shared
