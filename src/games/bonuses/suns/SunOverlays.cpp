/*
 * Plays the clips over one cell of the reels in two separate parts, a light and a number with its
 * sparks. Methods that return a float start their clip at once and give the seconds to wait, so
 * timing is up to the caller. FinishScatterSequence goes further and leaves a routine running,
 * which SlamScatter and ResetOverlay stop. The grid finds the overlay that belongs to a cell.
 */
#include "SunOverlays.h"

#include "PlayClip.h"

namespace Games::Shared {

static const Registered<QTAOverlay> registeredQTAOverlay;
static const Registered<QTAOverlayGridController> registeredQTAOverlayGridController;

void QTAOverlay::Describe(Fields& fields) {
  fields(NAMED(Column, Row, scatterAnimationObject, multiplierAnimationObject, multiplierValueSpriteRenderer,
               particleSpriteMask));
}

// The light

float QTAOverlay::PlayScatterIntro() {
  Switch(scatterAnimationObject, true);
  return PlayClip(ClipsOf(scatterAnimationObject), "QTA_OGScatter_Intro");
}

float QTAOverlay::PlayScatterLoop() { return PlayClip(ClipsOf(scatterAnimationObject), "QTA_OGScatter_Loop"); }
float QTAOverlay::PlayScatterOutro() { return PlayClip(ClipsOf(scatterAnimationObject), "QTA_OGScatter_Outro"); }
float QTAOverlay::PlayScatterStagger() { return PlayClip(ClipsOf(scatterAnimationObject), "QTA_OGScatter_Stagger"); }

// Gives 0 where there is no clip player or no such clip, so that it adds nothing to a wait.
static float LengthOf(const Ref<SceneObject>& object, const std::string& clip) {
  const Ref<ClipPlayer> clips = ClipsOf(object);
  const Ref<ClipState> state = clips ? clips->State(clip) : nullptr;
  return state ? state->Length() : 0;
}

float QTAOverlay::FinishScatterSequence(const std::string& replacementSymbol, const Ref<AudioHolder>& sound) {
  StartRoutine(LoopAndOutro(replacementSymbol, sound));
  const float loop = replacementSymbol == "B1" ? 0 : LengthOf(scatterAnimationObject, "QTA_OGScatter_Loop");
  return loop + LengthOf(scatterAnimationObject, "QTA_OGScatter_Outro");
}

// Takes copies, since the caller's arguments may be gone while it waits.
Routine QTAOverlay::LoopAndOutro(std::string replacementSymbol, Ref<AudioHolder> sound) {
  if (replacementSymbol != "B1") {
    if (sound) sound->PlayOneShot();
    const float loop = PlayScatterLoop();
    co_await Seconds(loop);
  }
  PlayScatterOutro();
}

void QTAOverlay::SlamScatter() {
  Switch(scatterAnimationObject, true);
  // Otherwise a waiting LoopAndOutro would start the outro a second time.
  StopRoutines();
  PlayScatterOutro();
}

// The number

float QTAOverlay::PlayMultiplierIntro() {
  return PlayClip(ClipsOf(multiplierAnimationObject), "QTA_OGMultiplier_Intro");
}

float QTAOverlay::PlayMultiplierLoop() { return PlayClip(ClipsOf(multiplierAnimationObject), "QTA_OGMultiplier_Loop"); }

void QTAOverlay::SetNumber(const Ref<Sprite>& sprite) {
  if (multiplierValueSpriteRenderer) multiplierValueSpriteRenderer->sprite = sprite;
  if (particleSpriteMask) particleSpriteMask->sprite = sprite;
}

float QTAOverlay::PlayMultiplierSequence(int multiplier, const Ref<Sprite>& sprite) {
  // A multiplier of 1 keeps the number hidden and costs no time, though its sprite is set all the
  // same.
  Switch(multiplierAnimationObject, multiplier > 1);
  SetNumber(sprite);
  const float length = PlayMultiplierIntro();
  return multiplier > 1 ? length : 0;
}

void QTAOverlay::SlamMultiplier(const Ref<Sprite>& sprite) {
  Switch(multiplierAnimationObject, true);
  SetNumber(sprite);
  PlayMultiplierLoop();
}

void QTAOverlay::ResetOverlay() {
  StopRoutines();
  Switch(scatterAnimationObject, false);
  Switch(multiplierAnimationObject, false);
  SetNumber(nullptr);
}

// Null entries are passed over, and of two overlays for one cell the first counts.
Ref<QTAOverlay> QTAOverlayGridController::GetOverlay(int column, int row) const {
  const auto found = std::ranges::find_if(
      overlays, [&](const Ref<QTAOverlay>& each) { return each && each->Column == column && each->Row == row; });
  return found == overlays.end() ? nullptr : *found;
}

}  // namespace Games::Shared
