#pragma once

#include "WinCycleController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/ICabinetManager.h"

// Steps around the win cycle of older games.
namespace Games::Shared {

// Puts away what it shows, before the next spin for instance.
class DelayedInterruptWinCycle : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override {}

  Ref<IPaylineDisplay> paylineContainer;
  Ref<IWinCycle> winCycleController;
  Ref<ISymbolAnimationController> symbolAnimationController;
  bool clearWins = true;  // else they can be shown again

 protected:
  void Perform() override;
};

// Performs another step when certain wins have come.
class WinDelay : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  struct Win {
    std::string winName;
    WinType winType = WinType::Unknown;
    void Describe(Fields& fields) { fields(NAMED(winName, winType)); }
    bool Matches(const IWinData& win) const { return win.WinName == winName && win.WinType == winType; }
  };

  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override { delayElement->InterruptReset(callDelayFinished); }
  void Cleanup() override {}  // each spin has wins of its own

  DelayObject delayElement;
  Ref<WinsForwarder> winsForwarder;
  std::vector<Win> wins;
  Win doNotUse_win;             // the only one of older content
  int numRequiredSymbols = -1;  // of the win; -1 means any

 protected:
  void OnCreated() override;
  virtual bool WinMatch(const IWinData& win) const;

  bool winTriggered = false;  // by the last spin

 private:
  void ProcessWins(const WinList& winList);
};

// Only for the win that is paid so many times: the top award.
class TopAwardDelay : public WinDelay {
 public:
  void Describe(Fields& fields) override;

  int winMultiplier = 0;

 protected:
  bool WinMatch(const IWinData& win) const override {
    return WinDelay::WinMatch(win) && win.PayMultiplier == winMultiplier;
  }
};

// Shows the wins anew until one of them has been shown, once the player may go on playing when that is wanted.
class DelayedWinCycleIteration : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(winCycleController, waitForPopup)); }

  Ref<WinCycleController> winCycleController;
  bool waitForPopup = false;

 protected:
  void Perform() override;
  void Rest() override { UnregisterAll(); }

  virtual void OnEnablingControlEvent(Integration::CabinetInterface::DashButtonType type);
  virtual void OnSingleWinCycleIterationComplete();
  virtual void UnregisterAll();
};

}  // namespace Games::Shared
