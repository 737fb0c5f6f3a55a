#pragma once

#include "ProgressiveWinDataForwarder.h"
#include "games/core/meters/RollupMeterBase.h"

namespace Games::Shared {

// Shows the levels of a jackpot on the meters of a game.
class ProgressiveController : public Component {
 public:
  struct ProgressiveMeters {
    Ref<MeterBase> meterComponent;
    std::string progressiveLevelName;
    void Describe(Fields& fields) { fields(NAMED(meterComponent, progressiveLevelName)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(progressiveMeters, progressiveSource)); }

  // Levels that grow count on for an hour.
  void ProcessProgressives(const ProgressiveLevels& progressiveData);
  // Shows the last levels at once: what was won, or only what can be won.
  void SnapMeters(bool snapToProgressive);

  std::vector<ProgressiveMeters> progressiveMeters;
  Ref<IDataReceived<ProgressiveLevels>> progressiveSource;

 protected:
  void OnEnabled() override { snapMeter = true; }
  void OnStarted() override;

 private:
  void BetIndexChanged(int betIndex, bool maxBet);
  // Calls once for each meter that stands for one of the last levels.
  template <class Show>
  void ForEachMeter(Show&& show);

  ProgressiveLevels currentProgressiveData;
  bool snapMeter = false;  // the first meter does not count up from nothing
};

}  // namespace Games::Shared
