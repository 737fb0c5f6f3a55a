#pragma once

#include "casino/features/Feature.h"
#include "casino/model/features/IMysteryBonusModel.h"

namespace Vorq::Casino {

// Counts the day's spins with the server, and reminds a player who has stopped halfway.
class MysteryBonusModel : public DataUpdateModel, public virtual IMysteryBonusModel {
 public:
  void UpdateData(const INetworkData& message) override;

  MysteryBonusState CurrentState() const override { return currentState; }
  int SpinCount() const override { return spinCount; }
  int SpinTarget() const override { return spinTarget; }
  int MultiplierCurrent() const override { return multiplierCurrent; }
  int MultiplierNext() const override { return multiplierNext; }
  int MultiplierMaximum() const override { return 30; }
  bool StreakActive() const override { return multiplierCurrent > 1; }
  void RemoveWidgetToolTipFromQueue() override;

 protected:
  void OnStarted() override;

 private:
  void TakeProgress(const INetworkData& data);
  void RestartReminder();
  Routine Remind(float delay);
  void GameLoadedHandler(const std::string&) { RestartReminder(); }
  void GameUnloadedHandler(const std::string&);

  MysteryBonusState currentState = MysteryBonusState::Active;
  int spinCount = 0, spinTarget = 0, multiplierCurrent = 0, multiplierNext = 0;
  RoutineHandle reminder;
  bool preventFurtherTooltips = false;
};

}  // namespace Vorq::Casino
