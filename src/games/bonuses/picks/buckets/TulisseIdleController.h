#pragma once

#include "TulisseBucketController.h"

// What Tulisse does while the player has to choose.
namespace Games::Shared {

// She dances, dances and twists, again and again. After three or four moves she points to where he shall touch.
class TulisseIdleController : public Component {
 public:
  void Describe(Fields& fields) override;

  void LoopBasicIdle() { Loop({}); }
  void LoopBucketPickIdle() { Loop(bucketPointDelay); }
  virtual void LoopGrabACrabPickIdle() { Loop(grabACrabPointDelay); }
  void LoopSubBonusPickIdle(BucketSubBonus subBonus);
  virtual void RunGrabACrabSequence();
  // Ends it with the move that she makes. False when she makes none.
  bool StopCurrentIdle();
  // At once. Only her first look at the crabs is followed by something else.
  virtual bool SlamCurrentIdle();
  virtual void ResetNag();

  Event<> IdleSequenceEnded;

  bool skipGrabACrabIntro = false;
  DelayObject danceDelay, twistDelay, bucketPointDelay, grabACrabPointDelay, grabACrabIntroSequence;

 protected:
  void OnDisabled() override { idlePlaying = false; }
  virtual void LoopIdleRecursively();
  virtual void OnDdtItemComplete(IDelayElement&);
  virtual void OnNagItemComplete(IDelayElement&);
  virtual void OnGrabACrabIntroComplete(IDelayElement&);
  virtual void FinishIdleSequence();

 private:
  void Loop(const DelayObject& nag);
  void EndMove();
  Routine GoOn();
  void Play(const DelayObject& move, void (TulisseIdleController::*over)(IDelayElement&));

  int ddtIndex = -1;  // of dance, dance, twist
  int ddtElementsPlayed = 0;
  int ddtElementsBeforeNag = -1;  // not drawn yet
  DelayObject nagDelayElement, currentIdleElement;
  bool idlePlaying = false;
  bool playingGrabACrabIntro = false;
  bool waitingOnIdleAnimationElement = false;
};

// Lets her go on dancing without the bucket, once she has put it down.
class TulisseAnimationController final : public Component, public PresentingPickListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(tulisseBucketController, tulisseIdleController)); }

  Ref<TulisseBucketController> tulisseBucketController;
  Ref<TulisseIdleController> tulisseIdleController;

 protected:
  void OnStarted() override;

 private:
  void BucketDownSubBonus();
  void BucketDownLastToss() { tulisseIdleController->LoopBasicIdle(); }
};

class TulisseIdleStep : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(tulisseIdleController)); }
  Ref<TulisseIdleController> tulisseIdleController;

 protected:
  void Perform() override {
    if (tulisseIdleController) Tell(*tulisseIdleController);
    Finish();
  }
  virtual void Tell(TulisseIdleController& tulisse) = 0;
};

class DelayedStartTulisseIdle final : public TulisseIdleStep {
 public:
  enum class IdleStartType { BucketPick, GrabACrabPick, ShrimpShackPick, BasicIdle };

  void Describe(Fields& fields) override;

  IdleStartType idleStartType = IdleStartType::BucketPick;

 protected:
  void Tell(TulisseIdleController& tulisse) override;
};

// Over when she has made her last move.
class DelayedStopTulisseIdle final : public TulisseIdleStep {
 public:
  void Describe(Fields& fields) override;

  bool slam = false;

 protected:
  void Perform() override;
  void Tell(TulisseIdleController&) override {}
  void Rest() override;

 private:
  void Ended() { Finish(); }
};

class DelayedResetNag final : public TulisseIdleStep {
 protected:
  void Tell(TulisseIdleController& tulisse) override { tulisse.ResetNag(); }
};

class DelayedSetSkipGACIntroIdle final : public TulisseIdleStep {
 public:
  void Describe(Fields& fields) override;

  bool shouldSkip = true;

 protected:
  void Tell(TulisseIdleController& tulisse) override { tulisse.skipGrabACrabIntro = shouldSkip; }
};

}  // namespace Games::Shared
