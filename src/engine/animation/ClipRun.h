#pragma once

#include <vector>

#include "Clip.h"
#include "ClipTarget.h"

namespace Engine {

// A clip as one object plays it: how far it is, and what it moves there.
class ClipRun {
 public:
  explicit ClipRun(Ref<Clip> clip) : clip(clip), loops(clip && clip->loops) {}

  Ref<Clip> clip;
  bool loops;
  double time = 0;  // grows on while the clip loops

  float Length() const { return clip ? clip->length : 0; }
  // 1 is the end of the clip, 2.5 the middle of its third round.
  float NormalizedTime() const;
  void SetNormalizedTime(float value) { time = double(value) * Length(); }

  // Moves on, or back, and adds the events that are passed. False when that has reached the end.
  struct Passed {
    Ref<Clip> clip;
    ClipEvent event;
  };
  bool Advance(double seconds, std::vector<Passed>& passed);
  // Looks for what is not there yet, and writes everything anew.
  void Begin() {
    target.Renew();
    hasBegun = false;
  }
  void Show(SceneObject& object);
  // Cut off by another clip, it is shown at its end first: whoever drew that one thought of how this one ends, never of
  // its middle. Nothing happens when it loops.
  void GiveWay(const ClipRun& next, SceneObject& object, bool isBackwards = false);

  // Calls the operations of the components beside the player. They may do anything, also end it.
  static void Call(Component& player, const std::vector<Passed>& passed);

 private:
  ClipTarget target;
  bool hasBegun = false;
};

}  // namespace Engine
