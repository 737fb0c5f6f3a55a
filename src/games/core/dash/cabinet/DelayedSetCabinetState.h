#pragma once

#include "games/core/dash/rollups/WinFromReply.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/GamePanel.h"

namespace Games::Shared {

// Which parts of the casino and of the dash make room for the game, and how.
struct DisplayModeChange {
  using DisplayModeFlag = Integration::CabinetInterface::GamePanelDisplayMode;
  // The flags as content names them, in their order.
  enum class Name {
    Default,
    HideTopHud,
    HideBottomHud,
    HideLeftHud,
    HideRightHud,
    MinimalTopHud,
    MinimalBottomHud,
    InvisibleTopHud,
    InvisibleBottomHud,
    MinimalTopHudLeft,
    MinimalTopHudRight,
    InvisibleLeftHud,
    InvisibleRightHud,
    MinimalTopHudFlushLeft,
    MinimalTopHudFlushRight
  };

  void Describe(Fields& fields);
  DisplayModeFlag DisplayMode() const;
  // Returns how many seconds to wait for it.
  float Apply() const;

  bool alwaysShowFauxBackground = false;
  bool waitForAnimation = false;
  Integration::CabinetInterface::DisplayModeChangeBehavior displayChangeBehavior = {};
  std::vector<Name> displayModes;
};

class DelayedChangeDisplayMode : public Step {
 public:
  void Describe(Fields& fields) override { change.Describe(fields); }

  DisplayModeChange change;

 protected:
  void Perform() override;
  void Rest() override { StopRoutines(); }

 private:
  Routine Wait(float seconds);
};

// Brings the cabinet and the casino around it into the state that a part of the game wants: room for the free games, no
// popups during a bonus, and at its end the win counted and everything back. What is left out stays as it is.
class DelayedSetCabinetState : public Step {
 public:
  enum class SetState { NoAction, Enabled, Disabled };

  void Describe(Fields& fields) override;

  SetState displayMode = SetState::NoAction;
  DisplayModeChange displayModeChange;
  SetState dashState = SetState::NoAction;
  bool allowSpinStart = true;
  SetState casinoHud = SetState::NoAction;
  SetState coinMeterRollup = SetState::NoAction;
  bool executeCoinMeterRollupInInterrupt = true;  // when the step ends, however it does
  SetState popups = SetState::NoAction;
  bool markCasinoSpinComplete = false;
  SetState autoPlay = SetState::NoAction;
  SetState progressivePanel = SetState::NoAction;
  SetState rollupState = SetState::NoAction;  // the win is counted, or a count is brought to its end
  bool waitForRollup = false;
  bool muteRollupAudio = false;
  WinFromReply winToCount;

 protected:
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

  virtual void SetRollupAmount() { winToCount.HandOver(); }
  virtual void OnRollupComplete(bool rollupInterrupted);

 private:
  void ChangeDisplayMode();
  Routine WaitForDisplayMode(float seconds);
  void DisplayModeChanged();
  void SetCasino() const;
  void CountWin();
  void SetCoinMeterRollup() const;
  void RollupCompleteHandler(bool rollupInterrupted) { OnRollupComplete(rollupInterrupted); }
  void ForgetRollup();
  void FinishWhenDone();

  bool displayModeChangeComplete = false;
  bool rollupComplete = false;
  bool rollingUp = false;
};

}  // namespace Games::Shared
