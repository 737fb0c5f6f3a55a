#pragma once

#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

using namespace Shared;

// Shows one message after another, over and over, until it is interrupted. The flow goes on meanwhile.
class CycleMessageDelay : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(messagesToCycle, cycleDelayTime)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  std::vector<Ref<SceneObject>> messagesToCycle;
  float cycleDelayTime = 2;  // seconds

 private:
  void ShowOnly(int message);
  Routine Cycle();
};

// A flip-book that a clip leafs through: it moves the frame.
class LegacyAnimator : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(frame, frames)); }

  float frame = 0;
  std::vector<Ref<Sprite>> frames;

 protected:
  void OnStarted() override { renderer = Get<SpriteRenderer>(); }
  void LateUpdate() override;

 private:
  Ref<SpriteRenderer> renderer;
};

}  // namespace Games::WelMarrow
