#pragma once

#include "SymbolAnimationPlayerBase.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/IDelayElement.h"

namespace Games::Shared {

// Plays a flip-book on each symbol.
class SymbolSpriteSequencePlayer : public SymbolAnimationPlayerBase {
 public:
  void Describe(Fields& fields) override;

  using SymbolAnimationPlayerBase::PerformAnimation;
  void PerformAnimation(Symbol& symbol) override { Play(symbol, 0); }
  void BasicStopAnimation(Symbol& symbol) override;

  Ref<SpriteSequence> spriteSequence;
  Ref<Sprite> resetSprite;  // when it is stopped; without one the flip-book's end stays

 protected:
  // The one that has the flip-book, or else any. Empty when the symbol has none.
  virtual Ref<SpriteSequencePlayer> FindSpriteSequencePlayer(const Symbol& symbol) const;
  std::optional<float> DurationOn(Symbol& symbol) const override;
  void Play(const Symbol& symbol, float startTime) const;
};

// All symbols show the picture that a common clock says. As a step of a flow it starts the clock.
class SyncedSymbolSpriteSequencePlayer : public SymbolSpriteSequencePlayer,
                                         public virtual IDelayElement,
                                         public virtual ICleanup {
 public:
  using SymbolAnimationPlayerBase::PerformAnimation;
  void PerformAnimation(Symbol& symbol) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  // Stops the clock.
  void Cleanup() override;

 protected:
  void Update() override;

 private:
  bool updateSynchedTime = false;
  float synchedTime = 0;  // in seconds
  DelayCallback DelayFinished;
};

}  // namespace Games::Shared
