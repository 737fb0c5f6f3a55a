#pragma once

#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/DashButtonType.h"
#include "integration/casino/ICasinoManager.h"

// What flows ask of the casino around the game, and what they wait for there.
namespace Games::Shared {

using Integration::GameLocation;
using Integration::ProgressivePanelType;

class DelayedPauseTournamentPanels final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pause)); }

  bool pause = true;

 protected:
  void Perform() override;
};

// The jackpots beside the game explain what they pay in this part of it, until the clean-up.
class DelayedSetProgressiveTooltip final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(tooltip)); }
  void Cleanup() override;

  GameLocation tooltip = GameLocation::Base;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

class DelayedShowProgressivePanel final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(panelType, resetPanel)); }

  ProgressivePanelType panelType = ProgressivePanelType::GameSpecific;
  bool resetPanel = false;  // back to what it usually shows

 protected:
  void Perform() override;
};

class DelayedEnableTopHud final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enable)); }

  bool enable = false;

 protected:
  void Perform() override;
};

class DelayedEnablePanelWidgets final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enable)); }

  bool enable = true;

 protected:
  void Perform() override;
};

// Whether the balance counts up what the game has won.
class DelayedEnableCoinMeterRollup final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableRollup, executeInInterrupt)); }

  bool enableRollup = true;
  bool executeInInterrupt = true;  // also when the flow passes over this step

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Apply() const;
};

// Lets popups come, or holds them back, as soon as the game has control.
class DelayedEnablePopups final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enablePopups, markCasinoSpinComplete)); }

  bool enablePopups = false;
  bool markCasinoSpinComplete = false;

 protected:
  void Perform() override;

 private:
  void EnablePopupFunction();
};

// Waits until the popups that are there have been closed.
class DelayedWaitForPopup final : public Step {
 protected:
  void Perform() override;
  void Rest() override;

 private:
  void WaitForPopupFunction();
  void WaitForControl();
  void EnablingControlHandler(Integration::CabinetInterface::DashButtonType) { Finish(); }
};

// Waits until the coins that fly to the balance have arrived.
class DelayedWaitForCoinStream final : public Step {
 protected:
  void Perform() override;
  void Rest() override;

 private:
  void EndPointReachedHandler() { Finish(); }
};

// Runs steps when popups open over the game and when the last one has closed.
class PopupOpenedDelayController : public Component {
 public:
  void Describe(Fields& fields) override;

  DelayObject popupDelay;
  DelayObject popupQueueFinishedDelay;  // only together with firstPopupOnly
  bool firstPopupOnly = true;           // of those that follow each other

 protected:
  void OnCreated() override;

 private:
  void PopupOpenedHandler();
  void PopupQueueFinishedHandler();

  bool canExecuteDelay = true;
};

}  // namespace Games::Shared
