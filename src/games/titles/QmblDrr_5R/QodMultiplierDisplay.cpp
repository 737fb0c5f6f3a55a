/*
 * Puts the pictures and the glow of a multiplier on its renderers, and flies such a tag from its
 * symbol to a point in the world. The current value picks the pictures, the starting value the
 * colour. For the flight the overlay is hung under another object, plays its landing clip if it
 * has one, and then runs toColumnAnimation. Arrive or SlamAll ends the flight, and both bring the
 * overlay back through Reset, which relies on the parent, position and scale stored at the start.
 */
#include "QodMultiplierDisplay.h"

#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::QmblDrr_5R {

static const Registered<QodMultiplierSprites> registeredQodMultiplierSprites;
static const Registered<QodMultiplierDisplay> registeredQodMultiplierDisplay;
static const Registered<QodMultiplierOverlay> registeredQodMultiplierOverlay;

const QodMultiplierSprite* QodMultiplierSprites::FindSprites(int value) const {
  const auto found = std::ranges::find(sprites, value, &QodMultiplierSprite::multiplier);
  if (found != sprites.end()) return &*found;
  Platform::Log::Error("Quimble Darro - unable to find a matching multiplier sprite: " + std::to_string(value));
  return nullptr;
}

std::optional<Color> QodMultiplierSprites::FindTierColor(int startingValue) const {
  // Goes from the highest tier down, and the shorter of the two lists sets the limit. With tiers
  // from 2, 5 and 10, a start of 7 fails at 10 and takes the colour of 5; a start of 1 gets none.
  for (size_t tier = std::min(tierByMultiplier.size(), tierColors.size()); tier-- > 0;) {
    if (tierByMultiplier[tier] <= startingValue) return tierColors[tier];
  }
  return {};
}

void QodMultiplierDisplay::SetDisplay(const QodMultiplierSprite& entry, Color glow) {
  if (standard) standard->sprite = entry.multiplierSprite;
  if (innerGlow) innerGlow->sprite = entry.highlightSprite;
  if (anticipation) anticipation->sprite = entry.anticipationSprite;
  for (const auto& each : outerGlows) {
    if (!each) continue;
    each->sprite = entry.outerGlowSprite;
    // Each glow keeps its own alpha; only the colour changes.
    each->color = {glow.r, glow.g, glow.b, each->color.a};
  }
}

bool QodMultiplierDisplay::Show(const QodMultiplierSprites& sprites, int value, int startingValue, bool inGold) {
  const QodMultiplierSprite* const entry = sprites.FindSprites(value);
  const std::optional<Color> glow = sprites.FindTierColor(startingValue);
  // Both are looked up before anything is changed, so the tag never shows half of a new value.
  // Gold, too, needs a tier that fits.
  if (!entry || !glow) return false;
  SetDisplay(*entry, inGold ? sprites.GoldGlow() : *glow);
  return true;
}

// On its way

void QodMultiplierOverlay::Describe(Fields& fields) {
  QodMultiplierDisplay::Describe(fields);
  fields(NAMED(toColumnAnimation, animationPlayer, smartAnimation, smartSound, toReelsAudio));
  fields("InvokeToColumnComplete", &QodMultiplierOverlay::InvokeToColumnComplete);
}

// The reels cut off whatever leaves their window, and the symbol may leave before.
void QodMultiplierOverlay::PlayLandSequence(SceneObject& space, glm::vec3 endPosition) {
  // A flight that still runs is ended first, without telling anyone. Otherwise "space" would be
  // stored as the home, and the overlay would not get back to its symbol.
  if (home) SlamAll(false);
  home = Owner().Parent();
  // Read before SetParent, which keeps the place in the world and so changes the local values.
  resetPosition = Owner().localPosition;
  resetScale = Owner().localScale;
  Owner().SetParent(space, SceneObject::Keep::WorldPlacement);
  Owner().SetActive(true);
  toColumnAnimation->SetObjectToAnimate(&Owner());
  toColumnAnimation->Initialize(Owner().WorldPosition(), endPosition);
  toColumnAnimation->AnimationFinished.AddUnique(this, &QodMultiplierOverlay::Arrive);
  if (smartSound) smartSound->Play();
  StartRoutine(Land());
}

Routine QodMultiplierOverlay::Land() {
  if (animationPlayer && smartAnimation) {
    animationPlayer->Play(smartAnimation->name);
    co_await Seconds(smartAnimation->length);
  }
  if (toReelsAudio) toReelsAudio->Play();
  toColumnAnimation->Play();
}

void QodMultiplierOverlay::Arrive() {
  // The overlay is put back first, so whoever hears the event finds the flight already cleared up.
  Reset();
  OnMultiplierReachedColumn();
}

void QodMultiplierOverlay::SlamAll(bool invokeComplete) {
  AnimationExtensions::SampleAnimationWithoutPlaying(animationPlayer, smartAnimation);
  for (const auto& sound : {smartSound, toReelsAudio}) {
    if (sound) sound->Stop(true);
  }
  // Goes before Stop, so that Arrive can't run and tell the listeners when invokeComplete is
  // false.
  toColumnAnimation->AnimationFinished.Remove(this, &QodMultiplierOverlay::Arrive);
  if (toColumnAnimation->IsAnimating()) toColumnAnimation->Stop();  // several may share it
  Reset();
  if (invokeComplete) OnMultiplierReachedColumn();
}

void QodMultiplierOverlay::Reset() {
  toColumnAnimation->AnimationFinished.Remove(this, &QodMultiplierOverlay::Arrive);
  Owner().SetActive(false);
  const Ref<SceneObject> symbol = std::exchange(home, {});
  // With no home stored there is nowhere to return to, and the object goes. That is also so when
  // SlamAll comes without a flight under way.
  if (!symbol) return Owner().Destroy();
  Owner().SetParent(*symbol);
  Owner().localPosition = resetPosition;
  Owner().localScale = resetScale;
}

}  // namespace Games::QmblDrr_5R
