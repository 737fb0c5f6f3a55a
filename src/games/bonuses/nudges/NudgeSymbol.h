#pragma once

#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

// A symbol that does something while its reel slips: it wobbles, or holds on.
class INudgeSymbol {
 public:
  virtual ~INudgeSymbol() = default;
  virtual float PlayNudgeAnimation() = 0;  // for so many seconds
  virtual void SlamNudge() = 0;            // it is over at once
};

// The clip for that. Without one the symbol just comes along.
struct NudgeSymbolContainer {
  void Describe(Fields& fields) { fields(NAMED(nudgeAnimation, animationComponent)); }

  float PlayNudgeAnimation() const;
  void SlamNudge() const;

  Ref<Clip> nudgeAnimation;
  Ref<ClipPlayer> animationComponent;
};

class NudgeSymbol : public Symbol, public virtual INudgeSymbol {
 public:
  void Describe(Fields& fields) override;

  float PlayNudgeAnimation() override { return nudgeSymbol.PlayNudgeAnimation(); }
  void SlamNudge() override { nudgeSymbol.SlamNudge(); }

  NudgeSymbolContainer nudgeSymbol;
};

}  // namespace Games::Shared
