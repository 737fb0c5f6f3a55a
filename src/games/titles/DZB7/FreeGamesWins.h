#pragma once

#include "games/bonuses/freegames/FreeGamesDash.h"
#include "games/core/meters/MeterBase.h"

// How the wins of the bank's free games come to the dash.
namespace Games::DZB7 {

using Shared::INetworkData;

// Tells the dash of a spin as soon as its outcome, its wins and the total are there, in whatever order they come.
class DZB7DashDataUpdater : public Shared::FreeGamesDashDataUpdater {
 public:
  // Whoever comes back finds on the dash what he has won so far.
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override {
    DashDataUpdater::OnPowerHitGameLoaded(featureName, powerhitData, persistentData);
  }

 protected:
  void WinsForwarder_ForwardWins(const Shared::WinList& wins) override;
  void OnWinMeterValue(const Shared::ForwarderData& data) override;
  bool TryUpdateData() override;

 private:
  bool winDataReceived = false;
};

// From this step on the dash counts up to what all free games have paid.
class DZB7FGSummaryMeterUpdater : public Shared::Step, public virtual Shared::IDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(freeGamesParameters, sceneName, withBaseGameWin)); }

  void ForwardData(const INetworkData& resultData) override;

  Ref<Shared::FreeGamesParametersForwarder> freeGamesParameters;
  std::string sceneName;         // only replies for this scene count; none: all
  bool withBaseGameWin = false;  // together with the spin that has led to them, where the dash has it already

 protected:
  void OnStarted() override;
  void Perform() override;

  virtual void FreeGamesParameters_FreeGamesParametersRecieved(const Shared::IFreeGamesParameters& newData);

 private:
  void ParametersHandler(const Shared::IFreeGamesParameters& data) {
    FreeGamesParameters_FreeGamesParametersRecieved(data);
  }

  Integration::CabinetInterface::SpinResult currentSpin;
  std::int64_t baseGameWin = 0, freeGamesWin = 0;
};

// Keeps on a meter of the base game what the last free games have paid.
class FreeGamesTransitionController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(freeGamesTotalWonMeter, freeGamesParametersForwarder)); }

  Ref<Shared::MeterBase> freeGamesTotalWonMeter;
  Ref<Shared::FreeGamesParametersForwarder> freeGamesParametersForwarder;

 protected:
  void OnStarted() override;

 private:
  void FreeGamesParametersRecieved(const Shared::IFreeGamesParameters& parameters);
};

}  // namespace Games::DZB7
