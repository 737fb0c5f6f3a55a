#pragma once

#include "SlammableDelayController.h"
#include "games/core/dash/Button.h"
#include "games/core/dash/DashButtonController.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"

namespace Games::Shared {

// The player cuts the sequence short with a button. It belongs to the sequence while that runs.
class ButtonSlammableDelayController : public SlammableDelayController {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // From now on, for flows that hold the button back at first.
  void EnableSlam();

  Ref<TexturedDashButtonController> dashButtonController;
  Ref<ButtonBase> customButton;  // in the scene, when the dash has none for it
  bool enableButtonOnDelayStart = true;
  bool resetButtonEnabledOnInterrupt = true;  // the button becomes as it was before
  bool clearGraphicOnRelease = true;          // else it keeps the game's look

 protected:
  virtual void ButtonPressed(const std::string&) { ButtonPressed(); }
  virtual void ButtonPressed();
  virtual void EnableSlamButton();
  virtual void ClearSlamButton();

  bool slamButtonSetup = false;
  bool slamEnabled = false;
  bool controlWasEnabled = false;

 private:
  void EnableButton(bool enable);
};

// Runs before the reels spin. If the outcome has come meanwhile, the button stays enabled: it can stop the reels.
class PreSpinButtonSlammableDelay : public ButtonSlammableDelayController {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;

  Ref<ISymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnCreated() override;
  void ClearSlamButton() override;

 private:
  void SymbolWindowChanged(const SymbolNames& window, bool stripsChanged) { receivedSpinResult = true; }

  bool receivedSpinResult = false;
};

}  // namespace Games::Shared
