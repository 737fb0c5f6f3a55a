#pragma once

#include "games/core/data/IDataReceived.h"
#include "games/core/data/generic/ForwarderData.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "integration/progressives/IProgressiveManager.h"

// What the flows of games do with their jackpots.
namespace Games::Shared {

using namespace Integration::ProgressiveInterface;

// Has a meter follow a jackpot of the game from now on, or no longer.
class DelayedRegisterProgressiveMeter : public Step {
 public:
  void Describe(Fields& fields) override;

  std::string progressiveName;
  ProgressiveTriggerType triggerType = ProgressiveTriggerType::GameTriggered;
  BetLevelType betLevel = BetLevelType::CurrentBet;
  int betStop = -1;  // where the bet level is Fixed
  Ref<IProgressiveMeter> progressiveMeter;
  bool registerMeter = true;

 protected:
  void Perform() override;
};

// The player has seen his jackpot: it starts again.
class DelayedResetProgressive : public Step {
 protected:
  void Perform() override;
};

// Has a meter show a value of the spin's reply, also when it is interrupted.
class DelayedSnapProgressiveMeter : public Step,
                                    public virtual IDataListener<ForwarderData>,
                                    public virtual IDataListener<std::int64_t>,
                                    public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void UpdateData(const ForwarderData& newData) override;
  void UpdateData(std::int64_t newData) override { meterValue = newData; }
  void Cleanup() override { meterValue = 0; }

  Ref<IProgressiveMeter> progressiveMeter;
  std::string dataName;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  std::int64_t meterValue = 0;
};

}  // namespace Games::Shared
