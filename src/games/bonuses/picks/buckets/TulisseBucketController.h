#pragma once

#include "BucketContents.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Tulisse dances with the bucket on her head, and tosses out what is in it.
namespace Games::Shared {

// Knows what she does next. Each of her movements is a step of the scene. She bends down for the first bucket, dances
// until something shall come out, and puts the last one down, or one that holds no coins.
class TulisseBucketController : public Component, public PresentingPickListener, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  virtual void TossContents();
  // Whatever she has to show is shown. She stands as if she had done it.
  virtual void Slam();
  virtual void SignalHasControl() { hasControl = true; }
  void Cleanup() override;

  Event<> TossAnimationStart;
  Event<> BucketDownSubBonus;
  Event<> BucketDownLastToss;

  DelayObject bendDownDelay, pickBucketDelay, danceBucketDelay;
  DelayObject tossKeepBucketDelay;    // the next thing comes out of the same bucket
  DelayObject tossSwitchBucketDelay;  // or out of another one
  DelayObject tossPutBucketDownDelay;
  DelayObject tossSneakOffDelay;  // she goes fishing

 protected:
  void OnDisabled() override;

  int CurrentBucketIndex() const { return CurrentPick() ? CurrentPick()->holder : -1; }
  int NextBucketIndex() const { return PickAt(currentPick + 1) ? PickAt(currentPick + 1)->holder : -1; }
  bool LastToss() const { return !presentingPicks.empty() && currentPick + 1 == std::ssize(presentingPicks); }
  bool SubBonusTriggered() const { return CurrentPick() && CurrentPick()->SubBonusData; }

  virtual void IdleWithBucket();
  virtual void OnIdleInterationComplete(IDelayElement&);
  virtual void OnBendDownComplete(IDelayElement&);
  virtual void OnPickBucketComplete(IDelayElement&);
  virtual void OnTossKeepComplete(IDelayElement&);
  virtual void OnTossPutBucketDownComplete(IDelayElement&);
  virtual void PerformDelay(const DelayObject& delay, const DelayCallback& finished);
  virtual void RelinquishControl();

 private:
  void PutDown();
  Routine DanceOn();

  bool shouldTossContents = false;
  bool hasBucket = false;
  bool idlingWithBucket = false;
  bool isTossing = false;
  bool hasControl = false;
  DelayObject currentDelay;
};

// The next thing comes out of its bucket. Over as soon as that can be seen.
class DelayedTossBucketContents final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(tulisseBucketController)); }
  Ref<TulisseBucketController> tulisseBucketController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Tossed() { Finish(); }
};

// Steps that only tell her something.
template <void (TulisseBucketController::*Operation)()>
class TulisseBucketStep : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(tulisseBucketController)); }
  Ref<TulisseBucketController> tulisseBucketController;

 protected:
  void Perform() override {
    if (tulisseBucketController) ((*tulisseBucketController).*Operation)();
    Finish();
  }
};
class DelayedSlamTulisseToss final : public TulisseBucketStep<&TulisseBucketController::Slam> {};
class DelayedBucketHasControl final : public TulisseBucketStep<&TulisseBucketController::SignalHasControl> {};
class DelayedCleanupTulisseBucket final : public TulisseBucketStep<&TulisseBucketController::Cleanup> {};

}  // namespace Games::Shared
