#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Makes the text beside it smaller while it is too large for its rectangle: a bet of billions, or a long announcement.
class ShrinkToFit : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(alike)); }
  void LateUpdate() override;

  Ref<SceneObject> alike;  // all such texts below it have one size, that of the longest: numbers side by side

 protected:
  void OnRectChanged() override { Fit(); }

 private:
  void Fit();

  std::string fittedText;
  float fullSize = 0;
  float fittingSize = 0;  // 0 until it has been measured
};

}  // namespace Foundation
