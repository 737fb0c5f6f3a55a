#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/input/IColliderHandler.h"
#include "games/core/steps/Step.h"

namespace Games::BartoLindle {

using namespace Shared;

// How a thing on the shelf looks: it blinks while it can be picked, and lies deeper under a finger.
class BartoLindlePickButtonPresentation : public Component, public virtual IColliderHandler {
 public:
  void Describe(Fields& fields) override;

  void OnColliderDown() override;
  void OnColliderUp() override;

  // Under a finger it waits until that is gone.
  void HighlightPick(bool highlight);
  void ResetSprite() { Take(resetAnimation); }
  void SetDim() { Take(dimAnimation); }
  void SetPickedSprite() { Take(pickedAnimation); }
  void PlayAnimation(const Ref<Clip>& clip);
  void PlayIdle();
  void StopIdle();

  Ref<ClipPlayer> animationComponent;
  Ref<Clip> resetAnimation, dimAnimation, pickedAnimation;
  Ref<SceneObject> highlightStrokeObject, mouseDownObject;
  float idleFlashDuration = 0.5f;  // seconds

 protected:
  void OnEnabled() override { ResetSprite(); }
  void OnDisabled() override;

 private:
  void Take(const Ref<Clip>& clip);
  Routine Blink();

  bool playingIdle = false;
  bool isMouseDown = false;
  bool highlightOnMouseUp = false;
};

class DelayedBartoLindleButtonPresentation : public Step {
 public:
  enum class DelayType { Reset, Dim, Picked, Idle };

  void Describe(Fields& fields) override { fields(NAMED(button, flowType)); }

  Ref<BartoLindlePickButtonPresentation> button;
  DelayType flowType = DelayType::Reset;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::BartoLindle
