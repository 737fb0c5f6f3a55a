#pragma once

#include "engine/Engine.h"

namespace Foundation {

// Makes the text beside it smaller while it is too large for its rectangle: a bet of billions, or a long announcement.
class ShrinkToFit : public Component {
 public:
  void LateUpdate() override;

 protected:
  void OnRectChanged() override { Fit(); }

 private:
  void Fit();

  std::string fittedText;
  float fullSize = 0;
};

}  // namespace Foundation
