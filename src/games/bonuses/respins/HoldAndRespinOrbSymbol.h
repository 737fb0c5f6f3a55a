#pragma once

#include "HeldCells.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

namespace Games::Shared {

// What an orb shows: its coins, or the name of a jackpot. The reels have it on a symbol or lay it over one.
class OrbFace {
 public:
  // Abbreviated as far as there is room: 12.5K.
  void Show(std::int64_t coins, int jackpot) const;
  void ShowNothing() const;

  void Describe(Fields& fields) { fields(NAMED(ValueParentObject, ValueObjects, ProgressiveObjects)); }

  Ref<SceneObject> ValueParentObject;
  std::vector<Ref<Label>> ValueObjects;
  std::vector<Ref<SceneObject>> ProgressiveObjects;  // by jackpot
};

// An orb. It glows while its jackpots can be won with the bet, and is dim while they can't.
class HoldAndRespinOrbSymbol : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void SetSymbolValue(const IHoldAndRespinSymbolData& symbolInfo);
  virtual void TurnOffAllValues() { face.ShowNothing(); }
  void SetDim(bool dim);
  void PlayOrbLoopSpriteSequence();
  void StopOrbLoopSpriteSequence();
  virtual void ResetOrbAniamtion();
  // While its coins are collected.
  virtual void PlayGoldGlowAnimation();
  virtual void ResetGoldGlowAnimation();

  OrbFace face;
  Ref<SpriteSequencePlayer> OrbLoopSpriteSequence;
  Ref<Clip> resetAnimation;
  Ref<ClipPlayer> orbAnimationComponent;
  Ref<Clip> dimOrbAnimation, litOrbAnimation;
  Ref<ConditionalBase> jackpotAvailabilityCondition;
  Ref<Clip> orbGoldGlowAnimation;

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

 private:
  void JackpotAvailabilityConditionChanged(bool passes) { SetDim(!passes); }

  bool checkOrbLoopNextFrame = false;
};

}  // namespace Games::Shared
