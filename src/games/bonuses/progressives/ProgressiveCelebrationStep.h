#pragma once

#include "games/core/data/progressives/ProgressiveWinDataForwarder.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Writes what a jackpot has paid into the texts of its celebration.
class DelayedSetProgressiveCelebrationMeterValue : public Step {
 public:
  void Describe(Fields& fields) override;

  // Of the jackpot "Level3", when the level is 3.
  const std::string& ProgressiveLevelName() const { return jackpot.LevelName; }
  std::int64_t ProgressiveAmount() const { return jackpot.WinAmount; }
  bool ProgressiveTriggered() const { return jackpot.Triggered; }
  void ResetProgressiveInfo();

  Ref<ProgressiveWinDataForwarder> progWinForwarder;
  int jackpotLevel = 0;
  std::vector<Ref<Label>> meters;
  bool abbreviate = false;  // 1.2M
  bool format = false;      // 1,234,567

 protected:
  void OnStarted() override;
  void Perform() override;

 private:
  void DataReceivedHandler(const ProgressiveLevels& jackpots);

  IProgressiveData jackpot;
};

}  // namespace Games::Shared
