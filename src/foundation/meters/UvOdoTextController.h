#pragma once

#include "engine/Engine.h"

namespace Integration::ProgressiveInterface {

// Where the numerals stand in the picture from which a UvOdoRollupMeter draws its wheels: one below the other, the 0 at
// the top.
class UvOdoTextController : public Component {
 public:
  void Describe(Fields& fields) override;

  // The part of the picture that shows a numeral on its way to the next one, in shares of its size.
  Rect Window(int numeral, float turned) const;
  float MaxWidth() const { return maxWidth; }
  float MaxHeight() const { return maxHeight; }

 private:
  glm::vec2 textureAtlasDimensions{256, 1024};  // in pixels
  float textureAtlasVerticalPadding = 4;        // below the last numeral
  int numeralCount = 10;
  float uvLeft = 0.085f, uvRight = 0.41f, uvTop = 1;
  float topUvCrop = 0, bottomUvCrop = 0;  // what is cut off from every numeral
  float maxWidth = 83, maxHeight = 102;   // of a wheel in its natural size
};

}  // namespace Integration::ProgressiveInterface
