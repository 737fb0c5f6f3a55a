#pragma once

#include <set>

#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/reels/ReelController.h"
#include "games/core/reels/SpinMoments.h"
#include "games/core/steps/DelayObject.h"

// They start a step when the reels do something. Nobody waits for it.
namespace Games::Shared {

class ReelSpinTriggerBase : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<ReelController> reelController;
  DelayObject delay;
  bool registerOnStart = true;  // it listens as long as it lives; else only while it is switched on

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

  // Begins to listen, or ends it.
  virtual void Register(ReelContainerBase& reels, bool registering) = 0;
  virtual Ref<ReelController> FindReelController() const { return reelController; }
  void PerformDelay() { delay->PerformDelayAction({}); }

 private:
  void Register(bool registering);
};

// For one that another scene may have made known.
class StaticReelSpinTriggerBase : public ReelSpinTriggerBase {
 public:
  void Describe(Fields& fields) override;

  std::string staticObjectReelControllerName;

 protected:
  Ref<ReelController> FindReelController() const override;
};

// When all reels turn.
class ReelSpinStartDelay : public StaticReelSpinTriggerBase {
 protected:
  void Register(ReelContainerBase& reels, bool registering) override;
};

// When the first one does.
class FirstReelSpinStartDelay : public ReelSpinTriggerBase {
 protected:
  void Register(ReelContainerBase& reels, bool registering) override;
};

// When all turn, until all have stopped.
class ReelSpinStartDelayController : public ReelSpinTriggerBase {
 protected:
  void Register(ReelContainerBase& reels, bool registering) override;

 private:
  void AllReelsStopped() { delay->InterruptReset(false); }
};

// When all have stopped, or already when the first one has.
class ReelSpinStopDelay : public StaticReelSpinTriggerBase {
 public:
  void Describe(Fields& fields) override;

  bool executeOnAnyReelStopped = false;

 protected:
  void Register(ReelContainerBase& reels, bool registering) override;

 private:
  void ReelStopped(int);
  void AllReelsStopped();

  bool anyReelStopped = false;
};

// For what lies over the reels and changes with the spin: a step when that of the last one goes, and one when that of
// the reply comes. Before all reels have started it is time for neither, also when the reply is there.
class SpinMomentsDelay : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, lastSpinEnds, replyIsDue)); }

  void AllDataForwarded(const std::string& command) override;

  Ref<ReelContainerBase> reelContainer;
  DelayObject lastSpinEnds;
  DelayObject replyIsDue;

 protected:
  void OnStarted() override;

 private:
  void LastSpinEnds() { lastSpinEnds->PerformDelayAction({}); }
  void ReplyIsDue() { replyIsDue->PerformDelayAction({}); }

  const Owned<SpinMoments> spin = Make<SpinMoments>();
};

// A step for each thing that reels do, for all of them or only some.
class ReelEventDelay : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<ReelContainerBase> reelContainer;
  DelayObject reelStartedDelay;
  DelayObject reelStoppedDelay;
  DelayObject reelBouncedDelay;
  DelayObject reelSlammedDelay;
  ConditionObject perReelCondition;  // may ask for the reel
  bool fireOnLastReelOnly = false;   // a start counts as the last one only when the reels are listed
  std::vector<int> applicableReels;  // none means all

 protected:
  void OnStarted() override;

 private:
  void FirstReelStarted();
  void ReelStarted(int reel);
  void ReelBounced(int reel);
  void ReelStopped(int reel);
  void ReelSlammed(int reel);
  bool IsApplicable(int reel) const;
  void Fire(const DelayObject& step, bool isLast) const;

  // Of those that count: which have not landed yet, and which are not at rest.
  std::set<int> spinningReels;
  std::set<int> movingReels;
};

}  // namespace Games::Shared
