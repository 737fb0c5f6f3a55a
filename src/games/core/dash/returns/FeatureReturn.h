#pragma once

#include "games/core/dash/RollupStepBase.h"

namespace Games::Shared {

// The way back from a feature. The player is back when no popup is open or waits and the game and its scene have
// control; then the win is counted. Auto-play goes on after that, unless the player takes over.
class FeatureReturn final : public RollupStepBase {
 public:
  // Raises PlayerIsBack once, now or as soon as it is so.
  void Await();
  void Cancel() { isAwaited = false; }
  Event<> PlayerIsBack;

  // Counts the win that the cabinet has been told.
  void PerformDelayAction(const DelayCallback& delayFinished) override;

 protected:
  void OnStarted() override;
  void OnSpinButtonPressed() override;
  void OnRollupComplete(bool interrupted) override;

 private:
  void Check();
  void PopupOpenedHandler() { popupDisplaying = true; }
  void PopupQueueFinishedHandler();
  void SceneControlChangedHandler(bool hasControl);
  void TakingControlHandler(const std::string&, bool initialLoad);
  Routine SpinOn();
  void GiveDashBack();

  bool isAwaited = false;
  bool popupDisplaying = false;
};

}  // namespace Games::Shared
