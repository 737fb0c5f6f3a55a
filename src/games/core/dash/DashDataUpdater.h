#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

// Tells the dash what each spin has won, as soon as its reply is complete. The cabinet reads no replies of games
// itself. Whoever listens to it learns what is about to be counted, which may be more than the list of wins says.
class DashDataUpdater : public Component,
                        public virtual IDataForwarder,
                        public virtual IDataReceived<std::int64_t>,
                        public virtual IAllDataForwardedListener,
                        public virtual IPowerhitListener {
 public:
  // A sum of values that a generic forwarder has picked out of the reply.
  struct GenericDataOrganizer {
    std::string name;
    Ref<GenericDataForwarderBase> customData;
    std::vector<std::string> itemValueNames;  // those that are missing count nothing

    void Describe(Fields& fields) { fields(NAMED(name, customData, itemValueNames)); }
    double GetDoubleTotal() const;
  };

  void Describe(Fields& fields) override;

  // Takes the outcome of a spin with its bet.
  void ForwardData(const INetworkData& resultData) override;
  void AllDataForwarded(const std::string& command) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  std::vector<GenericDataOrganizer> customDataList;  // "CurrentWinMeterValue" is the total of a feature so far
  bool fadeOutWinOnNewSpin = false;
  bool incrementWinMeter = false;  // the meter goes on from the total before the spin
  bool freePlay = false;           // these spins cost nothing
  bool updateDataIfGameLoaded = true;
  Ref<IDataExtractor> spinWinExtractor;  // computes the win of a spin, where the server's total won't do
  // What the spin has won in a bonus that the player has yet to see. The meter leaves it out, and so does the balance.
  std::vector<std::string> settledWinPaths;

 protected:
  void OnEnabled() override;

  virtual double GetSpinWinnings(const INetworkData& resultData) const;
  void TakeSpinWinnings(const INetworkData& resultData);
  void HoldBackSettledWins(const INetworkData& resultData);
  virtual void SetInstanceValues(bool freePlayOnly);
  virtual void GeneralSetup() { SetInstanceValues(true); }
  const GenericDataOrganizer* CustomData(const std::string& name) const;  // nullptr when there is none of that name
  double CustomTotal(const std::string& name) const;                      // 0 then
  bool CanUpdate() const;
  // What the last reply has won, if it was one of the bonus in which the game opens.
  double PaidIn(const std::string& place) const { return place == lastPlace ? lastWin : 0; }

  Integration::CabinetInterface::SpinResult currentSpin;
  int previousBetStop = -1;
  std::int64_t settledWin = 0;  // by the last spin
  double wonBefore = 0;         // the bonus in which the game opens

 private:
  std::string lastPlace;  // before the game has opened
  double lastWin = 0;
};

// Sets the bet to that of the last spin when a game opens, so that an unfinished feature goes on at its own.
class PowerhitBetIndexUpdater : public Component,
                                public virtual IDataForwarder,
                                public virtual IDataForwarderPathSettings,
                                public virtual IPowerhitListener {
 public:
  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& data) override;
  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

 private:
  int powerhitBetIndex = -1;
};

}  // namespace Games::Shared
