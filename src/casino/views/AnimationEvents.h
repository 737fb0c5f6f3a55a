#pragma once

#include "engine/Engine.h"

// What clips tell the code around them.
namespace Vorq::Casino {

// An animation that plays once. Popups and spins may have to wait for it.
class SimpleAnimatedComponent : public Component {
 public:
  void Describe(Fields& fields) override;

  void AnimationStart();
  void AnimationComplete();

  Event<> AnimationCompleteEvent;

 protected:
  void OnDisabled() override;

 private:
  void HoldBackPopups(bool hold);

  bool blockPopups = true;
  bool holdsBackPopups = false;
};

// Passes named points of a clip on to the view that goes by them.
class AnimationEventDispatcher : public Component {
 public:
  void Describe(Fields& fields) override { fields("DispatchEvent", &AnimationEventDispatcher::DispatchEvent); }
  void DispatchEvent(const std::string& eventType) { AnimationEvent(eventType); }

  Event<const std::string&> AnimationEvent;
};

}  // namespace Vorq::Casino
