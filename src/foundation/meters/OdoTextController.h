#pragma once

#include "engine/Engine.h"
#include "engine/animation/ClipRun.h"

namespace Integration::ProgressiveInterface {

// One wheel of an OdoRollupMeter. Three texts are its faces: the numeral that shows, the next one and the one before.
// A clip turns the wheel by one face in a second, and moves "Digit0", "Digit1" and "Digit2" for that.
class OdoTextController : public Component {
 public:
  void Describe(Fields& fields) override;

  void Show(int numeral, float turned);

  Ref<Clip> rollupClip;
  Ref<SceneObject> faces;
  std::vector<Ref<Label>> textObjects;  // of the faces
  float maxParentWidth = 0;             // of the widest numeral

 private:
  std::optional<ClipRun> run;
  int currentValue = -1;
};

}  // namespace Integration::ProgressiveInterface
