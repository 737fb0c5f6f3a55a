#pragma once

#include "engine/Engine.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/media/animation/ProgramaticAnimation.h"

namespace Games::QmblDrr_5R {

using namespace Shared;

// What a multiplier of that value looks like.
struct QodMultiplierSprite {
  void Describe(Fields& fields) {
    fields(NAMED(multiplier, multiplierSprite, anticipationSprite, outerGlowSprite, highlightSprite));
  }

  int multiplier = 0;
  Ref<Sprite> multiplierSprite, anticipationSprite, outerGlowSprite, highlightSprite;
};

// The pictures of all multipliers. Those that have begun higher glow in another colour.
class QodMultiplierSprites final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(sprites, tierByMultiplier, tierColors, gold)); }

  // Nullptr, and a line in the log, when nobody has drawn it.
  const QodMultiplierSprite* FindSprites(int value) const;
  // Nothing below the lowest of them.
  std::optional<Color> FindTierColor(int startingValue) const;
  Color GoldGlow() const { return gold; }

  std::vector<QodMultiplierSprite> sprites;
  std::vector<int> tierByMultiplier;  // from which value on, the lowest first
  std::vector<Color> tierColors;
  Color gold;
};

// A price tag with a multiplier on it: beside the reels, on a symbol, in what the crier says.
class QodMultiplierDisplay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(standard, innerGlow, anticipation, outerGlows)); }

  void SetDisplay(const QodMultiplierSprite& entry, Color glow);
  // False where there is no such picture. It stays as it is then.
  bool Show(const QodMultiplierSprites& sprites, int value, int startingValue, bool inGold = false);

  Ref<SpriteRenderer> standard, innerGlow, anticipation;
  std::vector<Ref<SpriteRenderer>> outerGlows;
};

// A new multiplier that has landed on a symbol, and flies from there to the others beside the reels.
class QodMultiplierOverlay final : public QodMultiplierDisplay {
 public:
  void Describe(Fields& fields) override;

  // To a place in the world, and meanwhile in front of all that belongs to "space".
  void PlayLandSequence(SceneObject& space, glm::vec3 endPosition);
  // It is there at once.
  void SlamAll(bool invokeComplete);
  void InvokeToColumnComplete() { OnMultiplierReachedColumn(); }

  Event<> OnMultiplierReachedColumn;

  Ref<ProgramaticAnimation> toColumnAnimation;
  Ref<ClipPlayer> animationPlayer;
  Ref<Clip> smartAnimation;
  Ref<AudioHolder> smartSound, toReelsAudio;

 private:
  Routine Land();
  void Arrive();
  void Reset();

  Ref<SceneObject> home;  // the symbol, while it is away from there
  glm::vec3 resetPosition{}, resetScale{1};
};

}  // namespace Games::QmblDrr_5R
