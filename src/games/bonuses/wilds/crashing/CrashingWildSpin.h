#pragma once

#include "CrashingWilds.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/reels/SpinMoments.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Holds the reels until the run is over. It begins with each reply, whether anybody runs or not, and whoever stops the
// reels sees at once how it ends. A game's own step derives from it.
class QRLCrashingWildReelSpinDelay : public Step {
 public:
  void Describe(Fields& fields) override;

  // Nobody runs any more, and the wilds that were left are gone.
  void UnregisterAndDeactivateBuffaloReels();

  Ref<ReelContainer> reelContainer;
  DelayObject noCollidingWildsSetReelStop, postBuffaloRunSetReelStops;  // before the reels are let go
  Ref<QRLCollidingWildObjectContainer> container;
  float secondsUntilCollision = 0.8f;
  float secondsBeforeCollisionToPlayCrashAssets = 0.5f;
  float wildMoveDuration = 1.2f;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void Perform() override { spin->TakeReply(); }

  virtual void BeginSingleWildPresentation();
  virtual void StartBuffaloRun();
  virtual void AwaitCrash() { StartRoutine(WaitToPlayCrash(secondsUntilCollision)); }
  virtual void StartCrashAssets() { StartEnergyBall(false); }
  virtual void PlayCrash(bool snapCrash);
  virtual void AllReelsStarted();
  virtual void WildMoveFinished(bool isCrash, bool isSlam) {}
  // The finishing location is that after the crash; empty without one.
  virtual void IndividualReelSlammed(int reelIndex, const Ref<SceneObject>& finishingLocation);
  virtual void AllReelsSlammed(const Ref<SceneObject>& finishingLocation);

  void OnBuffaloRunFinished();
  Routine WaitToPlayCrash(float timeToWait);
  Routine MoveWild(glm::vec3 from, glm::vec3 to, bool isCrash);
  void StartEnergyBall(bool slammed);
  glm::vec3 WildPosition() const { return container->parentAnimationComponent->Owner().WorldPosition(); }
  const ICrashingWildParameters& Parameters() const { return container->crashingWildParameters; }

 private:
  void SpinBegins();
  void ReelsStopped() { reelsTurn = false; }
  void Slammed(int reelIndex);
  void Begin();
  void Release(IDelayElement&);
  void SnapRun(int introReel);
  Routine RunAfter(float seconds);
  Routine LightBall();

  const Owned<SpinMoments> spin = Make<SpinMoments>();
  bool reelsTurn = false;    // all of them, so that they can be held
  bool replyIsHere = false;  // of this spin
  bool landsAtOnce = false;  // the player has stopped the reels before that, or sees nobody run
};

// In free games the single wild stays from one to the next, and walks to its new place.
class QRLFGCrashingWildReelSpinDelay : public QRLCrashingWildReelSpinDelay, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;
  void SetWildPosition(int reel, int column) { currentSingleWildLocation = {reel, column}; }

  float timeUntilFGMessageIntro = 0.09f, timeUntilFGMessageIntro_Tall = 1;
  Ref<ConditionalBase> cameraTallActive;

 protected:
  void BeginSingleWildPresentation() override;
  void StartBuffaloRun() override;
  void PlayCrash(bool snapCrash) override;
  void AwaitCrash() override;
  void WildMoveFinished(bool isCrash, bool isSlam) override;
  Routine WaitToPlayFGMessage();
  bool CameraIsTall() const { return cameraTallActive && cameraTallActive->Passes(); }

  SymbolLocation currentSingleWildLocation = start;

 private:
  static constexpr SymbolLocation start{2, 1};
};

}  // namespace Games::Shared
