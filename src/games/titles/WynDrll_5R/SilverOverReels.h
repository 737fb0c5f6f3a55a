#pragma once

#include "games/core/dash/NagController.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/TimedStep.h"

namespace Games::WynDrll_5R {

using namespace Shared;

// The silver that lies over all reels when they are a scratch card. The player rubs it off with a finger, wherever he
// likes. Hens love to scratch: one of them gets impatient while he doesn't, and does it herself.
//
// It is many small pieces beside each other. When most are gone, the others fall down.
class SilverOverReels : public TimedStep {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<SceneObject>> pieces;
  float fingerSize = 66;   // from its middle
  float enough = 0.72f;    // so many of the pieces
  float patience = 3;      // in seconds without a touch
  Ref<NagController> nag;  // what the hen says meanwhile
  DelayObject henBegins;
  Ref<SceneObject> claw;
  glm::vec2 area{850, 528};
  float clawSpeed = 4200;
  Ref<AudioHolder> sound;

 protected:
  void OnEnabled() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  bool FollowFinger();
  void Rub(glm::vec2 from, glm::vec2 to, float size);
  bool IsNearlyOff() const;
  // Whether there is anything left to do for her.
  bool MoveClaw(float distance);
  void LetTheRestFall(float seconds);

  std::vector<glm::vec3> places;  // of the pieces
  std::optional<glm::vec2> lastPoint;
  float clawWay = 0;
};

}  // namespace Games::WynDrll_5R
