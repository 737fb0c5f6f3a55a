#pragma once

#include "RespinController.h"
#include "games/core/media/sounds/DelayedAudio.h"
#include "games/core/steps/CleanupElement.h"
#include "games/core/steps/sequences/DelayController.h"
#include "games/core/steps/sequences/LegacyDynamicDelayController.h"

namespace Games::Shared {

// Several things side by side, in a respin only.
class RespinDelayComponent : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(respinController)); }

  Ref<RespinController> respinController;

 protected:
  void Perform() override;
  void Rest() override;

  virtual bool IsWanted() { return respinController->IsPlaying(); }
  virtual std::vector<DelayObject> Elements() const = 0;

 private:
  void RespinDelayFinished(IDelayElement&) { Finish(); }

  const Owned<DynamicDelayControllerBase> dynamicDelayController = Make<LegacyDynamicDelayController>();
};

// Before the reels turn again. From here on the respin is played.
class RespinIntroController : public RespinDelayComponent {
 public:
  void Describe(Fields& fields) override;

  DelayObject respinSymbolIntroController;
  DelayObject respinReelBezelIntroController;
  DelayObject respinIntroSound;

 protected:
  bool IsWanted() override { return respinController->CheckForRespinTriggered(); }
  std::vector<DelayObject> Elements() const override {
    return {respinSymbolIntroController, respinReelBezelIntroController, respinIntroSound};
  }
};

// While they turn.
class RespinLoopController : public RespinDelayComponent {
 public:
  void Describe(Fields& fields) override;

  DelayObject respinIntroSoundCleanup;
  DelayObject respinSymbolLoopAnimation;
  DelayObject respinBezelLoopAnimation;
  DelayObject respinSpinSound;

 protected:
  std::vector<DelayObject> Elements() const override {
    return {respinIntroSoundCleanup, respinSymbolLoopAnimation, respinBezelLoopAnimation, respinSpinSound};
  }
};

// When they have stopped.
class RespinOutroController : public RespinDelayComponent {
 public:
  void Describe(Fields& fields) override;

  DelayObject respinReelBezelOutroController;
  DelayObject respinSymbolOutroController;

 protected:
  std::vector<DelayObject> Elements() const override {
    return {respinReelBezelOutroController, respinSymbolOutroController};
  }
};

// Brings the symbols that stand out to the front, or back.
class RespinSymbolRepositionComponent : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(respinController, activateReposition)); }

  Ref<RespinController> respinController;
  bool activateReposition = false;  // when there is a respin to come; otherwise they go back

 protected:
  void Perform() override;
};

// Lets them move. What goes round goes on when the step is over.
class DelayedSymbolRespinAnimation : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(animationClip, respinController)); }
  void Cleanup() override;

  Ref<Clip> animationClip;
  Ref<RespinController> respinController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  Routine PlayAnimation();
};

// Also cleans up when the player is in a hurry.
class SlammableCleanupElement : public CleanupElement {
 public:
  void InterruptReset(bool callDelayFinished) override;
};

}  // namespace Games::Shared
