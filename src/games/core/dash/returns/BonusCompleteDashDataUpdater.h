#pragma once

#include "FeatureReturn.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/flow/scenes/OlderWinPresentations.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// The same for a base game that opens features. As a step of the way back it tells the dash what the spin and its
// feature have won together, and has that shown as soon as the player is back.
class BonusCompleteDashDataUpdater : public DashDataUpdater,
                                     public virtual IDelayElement,
                                     public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void ForwardData(const INetworkData& resultData) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}
  void PreDataForwarded(const std::string& command) override;

  Ref<IWinCycle> winCycleController;
  Ref<WinsForwarder> winsForwarder;
  Ref<TotalWinSenderBase> bonusInitiationTotalWinForwarder;  // what the spin itself has won; else the dash's win counts
  bool startWinCycleAndRollupOnPopupComplete = true;
  std::vector<std::string> bonusWinNames;  // the wins that open a feature; its total is the custom data of that name
  DelayObject onResumeBaseGameDelay;       // follows instead of wins and count

 protected:
  void OnCreated() override;

  virtual double BaseGameWin() const;
  virtual void ReturnFromFeature();
  // The win that has opened the feature, by its name; empty when there is none.
  virtual std::string WonFeature() const { return FeatureAmong(currentWinsData); }
  std::string FeatureAmong(const WinList& wins) const;
  virtual double GetBonusTotalWin(const std::string& bonusWinName) const;
  virtual void OnForwardWins(const WinList& wins) { currentWinsData = wins; }
  // Hands the cabinet what the player comes back with.
  void SetReturnedWin(double spinWinnings, double totalWinnings);
  // Has it shown as soon as the player is back.
  void CheckPerformReturnedWinCycle() { wayBack->Await(); }

  WinList currentWinsData;

 private:
  void ForwardWinsHandler(const WinList& wins) { OnForwardWins(wins); }
  void InitiatingTotalWinHandler(std::int64_t total) { initiatingTotalWin = total; }
  void PlayerIsBackHandler();

  Ref<FeatureReturn> wayBack;
  std::int64_t initiatingTotalWin = 0;
  double spinWin = 0;     // of the one that has opened the feature
  double featureWin = 0;  // by the replies, where a spin may have settled it
};

// The spin that opens the feature may pay a jackpot, too, which is counted on its own.
class JackpotBonusCompleteDashDataUpdater : public BonusCompleteDashDataUpdater {
 public:
  void Describe(Fields& fields) override;

  void PreDataForwarded(const std::string& command) override;

  Ref<WinsForwarder> jackpotWinsForwarder;
  WinType jackpotWinType = WinType::OverlayWin;
  std::string jackpotWinName = "OverlayWin";

 protected:
  void OnStarted() override;
  double BaseGameWin() const override;

 private:
  void JackpotWinsHandler(const WinList& wins);

  std::int64_t jackpotWin = 0;
};

}  // namespace Games::Shared
