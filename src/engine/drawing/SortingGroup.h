#pragma once

#include "Renderer.h"
#include "SpriteMask.h"

namespace Engine {

// Draws its object and all below it in one go, so that nothing else comes between them: a symbol with its frame and its
// glow. With a mask only what lies within the mask's picture is seen.
class SortingGroup final : public Renderer {
 public:
  void Describe(Fields& fields) override;

  Ref<SpriteMask> mask;

  bool Enter(Scope& scope) const override;
  bool Appear(const Scope&, DrawOrder&) const override { return false; }
};

}  // namespace Engine
