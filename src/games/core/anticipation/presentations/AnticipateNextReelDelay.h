#pragma once

#include "AnticipateNextReelBase.h"

namespace Games::Shared {

// Ends what it has begun on a reel when that reel lands.
class AnticipateNextReelCleanupBase : public AnticipateNextReelBase {
 public:
  enum class OutroPerformTime { Bounce, Stop };

  void Describe(Fields& fields) override;
  void Cleanup() override { performedItems.clear(); }

  OutroPerformTime outroPerformTime = OutroPerformTime::Bounce;

 protected:
  void OnStarted() override;
  virtual void ReelContainer_AllReelsStarted() { performedItems.clear(); }
  virtual void ReelContainer_ReelStopped(int reelIndex);
  // A subclass calls this first.
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
  virtual void PerformNextReelAnticipationCleanup(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) = 0;

  std::vector<std::pair<int, Ref<IAnticipationPattern>>> performedItems;
};

// Runs steps: one while the reel spins, and one when it lands, by whether it has brought what was hoped for.
class AnticipateNextReelDelay : public AnticipateNextReelCleanupBase {
 public:
  void Describe(Fields& fields) override;

  // One for each reel.
  std::vector<DelayObject> anticipateDelayPerReel;
  std::vector<DelayObject> hitOutroDelayPerReel;
  std::vector<DelayObject> missOutroDelayPerReel;

 protected:
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
  void PerformNextReelAnticipationCleanup(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;
};

// Runs one step, whichever reel it is, until the flow of the scene cleans up.
class AnyAnticipateNextReelDelay : public AnticipateNextReelBase {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;

  DelayObject delayToPerform;
  DelayObject cleanupDelay;

 protected:
  bool PerformPerPattern() const override { return false; }
  void PerformNextReelAnticipation(int reelToAnticipate, const Ref<IAnticipationPattern>& pattern) override;

 private:
  bool playedDelay = false;
};

}  // namespace Games::Shared
