#pragma once

#include "foundation/audio/Sound.h"

namespace Foundation {

// The pointer at the top of a wheel that turns clockwise, whoever turns it. Each peg between two wedges takes the
// pointer's tip along, until it slips off and snaps back with a tick. So a slow wheel is heard to hesitate.
class PegPointer : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> wheel;
  int pegs = 12;       // the first one stands half a wedge clockwise from the top
  float reach = 0.3f;  // how long a peg touches the pointer, as a share of the way to the next one
  float swing = 32;    // how far it takes it along, in degrees
  Sound tick;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { tick.Unload(); }
  void LateUpdate() override;

 private:
  // How many pegs have passed, with a part for the next one.
  float PegsPassed() const;
  void SnapBack(float seconds);

  float passed = 0;  // as it was seen last
  float angle = 0, speed = 0;
  float sinceTick = 0;  // seconds
};

}  // namespace Foundation
