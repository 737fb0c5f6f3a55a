#pragma once

#include "games/bonuses/matchthree/Chip.h"
#include "games/bonuses/respins/BaseGameOrbs.h"

// A guest with a room shows on the first reel what it multiplies. What else lies on the guest makes more room than
// usual.
namespace Games::ZnKra_5R {

using namespace Shared;

class ZenKoraSymbol;

class ZenKoraGvrOverlaySymbol : public HoldAndRespinOverlaySymbol {
 public:
  void Describe(Fields& fields) override;

  bool HasMultiplier() const;

  Ref<Clip> multiplierShrinkAnimation, multiplierGrowAnimation;
  Ref<ZenKoraSymbol> symbol;  // the object's own, when there is none

 protected:
  Ref<Clip> ShrinkClip() const override;
  Ref<Clip> GrowClip() const override;
};

class ZenKoraM3ShrinkController : public Match3MultiplierOverride {
 protected:
  bool Multiplies(const SceneObject& below) const override;
};

}  // namespace Games::ZnKra_5R
