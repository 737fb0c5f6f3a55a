#pragma once

#include "engine/drawing/Drawable.h"

namespace Engine {

// Cuts off what leaves its object's rectangle: the rows of a list that scrolls, the symbols of a reel. Nobody can touch
// what is cut off. The cut stays upright: of a tilted object it leaves all that lies between its outermost corners.
class ClipRect final : public Drawable {
 public:
  bool Enter(Scope& scope) const override;
};

}  // namespace Engine
