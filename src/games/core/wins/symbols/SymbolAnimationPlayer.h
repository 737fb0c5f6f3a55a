#pragma once

#include "SymbolAnimationPlayerBase.h"
#include "games/core/media/animation/DelayedAnimationBase.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// Plays a clip on each symbol: it pulses, turns, lights up.
class SymbolAnimationPlayer : public SymbolAnimationPlayerBase {
 public:
  using PlayType = DelayedAnimationBase::PlayType;

  void Describe(Fields& fields) override;

  using SymbolAnimationPlayerBase::PerformAnimation;
  void PerformAnimation(Symbol& symbol) override;
  void BasicStopAnimation(Symbol& symbol) override;

  Ref<Clip> symbolAnimation;
  PlayType symbolPlayType = PlayType::Normal;
  Ref<Clip> resetAnimation;  // when it is stopped; without one it rests at the end of the animation
  PlayType resetPlayType = PlayType::Normal;
  float playbackSpeed = 1;  // below 0 it plays backwards
  bool resetAnimationComponentOnPlay = false;
  bool applyAnimationOffset = false;  // a symbol that moves stands before the others
  float symbolAnimationOffset = 0;    // by that much
  // A symbol that is stopped half-way glides to its place in that time, instead of jumping there.
  float settleDuration = 0;

 protected:
  // What plays the clips on that symbol. Empty when nothing there has them.
  virtual Ref<ClipPlayer> GetAnimationFromSymbol(const Symbol& symbol) const;
  virtual void PlayAnimation(const Ref<ClipPlayer>& component, const Ref<Clip>& clip, PlayType playType);
  std::optional<float> DurationOn(Symbol& symbol) const override;
  // Those that still glide would lie crooked when the player comes back.
  void OnDisabled() override;

 private:
  Routine Settle(Ref<ClipPlayer> component, glm::vec3 scale, glm::quat rotation);

  std::vector<Ref<ClipPlayer>> settling;
};

// All symbols move in step with the one that began.
class SyncedSymbolAnimationPlayer : public SymbolAnimationPlayer, public virtual ICleanup {
 public:
  void BasicStopAnimation(Symbol& symbol) override;
  void Cleanup() override { animationTimeReferences.clear(); }

 protected:
  void PlayAnimation(const Ref<ClipPlayer>& component, const Ref<Clip>& clip, PlayType playType) override;

 private:
  struct TimeReference {
    Ref<ClipPlayer> component;
    Ref<ClipState> state;
  };
  std::vector<TimeReference> animationTimeReferences;  // the first one sets the time
};

}  // namespace Games::Shared
