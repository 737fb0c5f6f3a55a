#pragma once

#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/Step.h"
#include "games/core/summary/SummaryScreenController.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// Sets the win on the dash for a player who comes to the free games. From the versus feature he brings along what he
// has won: the meter stands where it did before, and the next count adds the rest.
class UvxDelayedSetFgIntroWinMeter : public Step {
 public:
  enum class PreviousLocation { Base, Base_VS, FreeGames_VS, FreeGames_VS_LastSpin };

  void Describe(Fields& fields) override;

  double VsAward() const { return ValueOf(vsAwardForwarder, vsAwardName); }
  double TotalBonusWin() const { return ValueOf(totalBonusAwardForwarder, totalBonusAwardName); }

  PreviousLocation previousLocation = PreviousLocation::Base;
  Ref<WinsForwarder> fgWinsForwarder;
  Ref<GenericDataForwarderBase> vsAwardForwarder, totalBonusAwardForwarder;
  std::string vsAwardName, totalBonusAwardName;

 protected:
  void OnStarted() override;
  void Perform() override { Finish(); }
  void Rest() override { SetupWinMeterValues(); }

 private:
  static double ValueOf(const Ref<GenericDataForwarderBase>& forwarder, const std::string& name);
  void OnWinsDataReceived(const WinList& wins);
  void SetupWinMeterValues();
  void SetupRollupValues(double startValue, double endValue);

  double lastFreeGamesSpinWin = 0;
  Integration::CabinetInterface::SpinResult spindata;
};

// Tells what the free games have paid.
class UVXFreeGamesSummaryScreenDelay : public SummaryScreenControllerBase, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void UpdateData(const ForwarderData& data) override;

  std::string totalWinDataName = "TotalWin";
  std::vector<Ref<SceneObject>> objectsToDisable;  // what would be in its way

 protected:
  std::int64_t GetWinAmount() const override { return summaryAmount; }

 private:
  void HideObjects() const;

  std::int64_t summaryAmount = 0;
};

}  // namespace Games::UmbrvXlo
