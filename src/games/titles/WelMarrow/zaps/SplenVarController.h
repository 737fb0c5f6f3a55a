#pragma once

#include "SplenVarAnimationController.h"
#include "SplenVarData.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/reels/ReelController.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::WelMarrow {

// A spin that is zapped. The reels turn on while a ghost comes and counts how many times the spin pays:
//
//   pre-intro, intro                       the ghost comes
//   post-intro, multiplier, ghost          2x, 3x, 4x
//   post-multiplier, and the ghost zaps    the reels may land
//
// Where the player stops the reels before, all of it ends with them.
class SplenVarController : public Component, public virtual IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Event<bool> splenVarStartPresentationEvent;

  Ref<SplenVarDataForwarder> splenVarDataForwarder;
  Ref<ReelController> reelController;
  Ref<SplenVarAnimationController> animationController;
  float delayTimeToStartFeature = 0;  // seconds after which it counts as begun, at the latest
  DelayObject preIntro, intro, postIntro, multiplier, postMultiplier, onBonusComplete, powerHit;

 protected:
  void OnCreated() override;
  void OnStarted() override;

  virtual void SplenVarParametersReceived(const ISplenVarParameters& parameters);
  virtual void OnIntroFinished(IDelayElement&);
  virtual void OnMultiplierFinished(IDelayElement&);
  virtual void OnGhostAnimationsFinished(IDelayElement&);
  virtual void InvokeStartPresentation() { splenVarStartPresentationEvent(splenVarTriggered); }

 private:
  void OnPreIntroFinished(IDelayElement&);
  void AllReelsStopped();
  Routine StartPresentationLater();
  void HoldReels(bool hold);
  // False when the player has stopped them: the ghost has come in vain.
  bool ReelsStillSpin();

  bool splenVarTriggered = false;
};

// Passes while the reels are being zapped. As a step it says that they have been, until it is cleaned up.
class SplenVarBonusActiveCondition : public Component,
                                     public virtual IConditional,
                                     public virtual IDelayElement,
                                     public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(splenVarController)); }

  bool Passes() const override { return splenVarActive && !splenVarEnded; }
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override { SetSplenVarEnded(false); }

  bool SplenVarActive() const { return splenVarActive; }
  void SetSplenVarActive(bool value);
  bool SplenVarEnded() const { return splenVarEnded; }
  void SetSplenVarEnded(bool value);

  Ref<SplenVarController> splenVarController;

 protected:
  void OnCreated() override;

 private:
  bool splenVarActive = false;
  bool splenVarEnded = false;
};

}  // namespace Games::WelMarrow
