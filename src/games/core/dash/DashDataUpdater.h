#pragma once

#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using Integration::INetworkData;

// Tells the dash what each spin has won, as soon as its reply is complete. The cabinet reads no replies of games itself.
class DashDataUpdater : public Component, public virtual IDataForwarder, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  // Takes the outcome of a spin with its bet.
  void ForwardData(const INetworkData& resultData) override;
  void AllDataForwarded(const std::string& command) override;

  bool fadeOutWinOnNewSpin = false;
  bool incrementWinMeter = false;  // the meter shows the winnings of the whole feature
  bool freePlay = false;           // these spins cost nothing
  bool updateDataIfGameLoaded = true;

 protected:
  void OnEnabled() override;

  virtual double GetSpinWinnings(const INetworkData& resultData) const;
  void SetInstanceValues(bool freePlayOnly);

  Integration::CabinetInterface::SpinResult currentSpin;

 private:
  void GeneralSetup() { SetInstanceValues(true); }
};

}  // namespace Games::Shared
