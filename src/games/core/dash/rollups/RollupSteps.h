#pragma once

#include "WinFromReply.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps around the win meter of the dash.
namespace Games::Shared {

// Has the meter count the win of the spin, or another amount. The flow may wait for it; cut short, it is counted at
// once.
class DelayedRollup : public Step {
 public:
  void Describe(Fields& fields) override;

  bool waitForRollup = false;
  bool muteRollupAudio = false;
  WinFromReply winToCount;
  bool slamRollupOnInterrupt = true;

 protected:
  void OnDisabled() override;
  void Perform() override;
  void Rest() override;

  virtual void SetRollupAmount() { winToCount.HandOver(); }
  virtual void OnRollupComplete(bool rollupInterrupted);
  void AwaitRollup();
  void ForgetRollup();

 private:
  void RollupCompleteHandler(bool rollupInterrupted) { OnRollupComplete(rollupInterrupted); }

  bool rollingUp = false;
};

// Counts a win once only, whichever flow comes to it first.
class DelayedRollupWithChecks : public DelayedRollup, public virtual ICleanup {
 public:
  void Cleanup() override { ClearRollupComplete(); }

 protected:
  void OnStarted() override;
  void OnDisabled() override;
  void Perform() override;

  virtual void ClearRollupComplete() { winAnimCompletedForPlay = false; }

 private:
  void StartSpinHandler() { ClearRollupComplete(); }
  void RollupStartedHandler(float) { ClearRollupComplete(); }
  void RollupCompletedHandler(bool) { winAnimCompletedForPlay = true; }

  bool winAnimCompletedForPlay = false;
};

// Counts some of the wins.
class DelayedRollupWins : public DelayedRollup {
 public:
  DelayedRollupWins() { slamRollupOnInterrupt = false; }
  void Describe(Fields& fields) override;

  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;

 protected:
  void OnCreated() override;
  void SetRollupAmount() override;

 private:
  void ForwardWinsHandler(const WinList& wins) { currentWins = wins; }

  WinList currentWins;
};

class DelayedClearWinMeter final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(fade)); }

  bool fade = false;

 protected:
  void Perform() override;
};

// Whether wins are counted. Otherwise each is over as soon as it begins.
class DelayedEnableRollup final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableRollup)); }

  bool enableRollup = true;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
