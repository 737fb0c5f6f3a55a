#pragma once

#include "Renderer.h"

namespace Engine {

// Draws its object and all below it in one go, so that nothing else comes between them: a symbol with its frame and its
// glow.
class SortingGroup final : public Renderer {
 public:
  bool Enter(Scope& scope) const override;
  bool Appear(const Scope&, DrawOrder&) const override { return false; }
};

}  // namespace Engine
