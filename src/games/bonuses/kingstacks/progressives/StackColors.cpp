/*
 * Tints particles, lines and sprites in the colour that a jackpot's number picks from a list. One
 * colour value travels through the particle systems and takes on the transparency of each, so the
 * sprites coloured last get that of the last system. The second class adds two groups of particles
 * with colour lists of their own.
 */
#include "StackColors.h"

namespace Games::Shared {

static const Registered<DrvProgProgressiveColorController> registeredDrvProgProgressiveColorController;
static const Registered<JorvaneSafariAnticipationColorController> registeredJorvaneSafariAnticipationColorController;

void DrvProgProgressiveColorController::Describe(Fields& fields) {
  fields(NAMED(progressiveColors, startColorObjects, colorOverLifetimeObjects, lineRenderers, progMeter));
}

const Color* DrvProgProgressiveColorController::ColorOf(const std::vector<Color>& colors, int index) {
  // With 4 colours, 0 to 3 give a colour; -1 and 4 give null, and the callers then leave
  // everything as it is.
  return index >= 0 && index < static_cast<int>(colors.size()) ? &colors[index] : nullptr;
}

void DrvProgProgressiveColorController::UpdateProgressiveColors(int kingStackIndex) {
  if (const Color* const color = ColorOf(progressiveColors, kingStackIndex)) SetColors(*color);
}

Color DrvProgProgressiveColorController::TintStart(ParticleSystem& particles, Color colorToSet) {
  auto& colors = particles.startColors;
  // back() needs an entry, so an empty list gets a default colour first, whose alpha then counts.
  if (colors.empty()) colors.emplace_back();
  colorToSet.a = colors.back().a;
  colors.back() = colorToSet;
  return colorToSet;
}

Color DrvProgProgressiveColorController::Tint(Color colorToSet) const {
  for (const auto& particles : startColorObjects) {
    if (particles) colorToSet = TintStart(*particles, colorToSet);
  }
  for (const auto& particles : colorOverLifetimeObjects) {
    if (!particles) continue;
    // The alpha has to be read before the next line replaces the whole list with one colour. An
    // empty list keeps the alpha carried over from the system before.
    if (!particles->colorOverLife.empty()) colorToSet.a = particles->colorOverLife.front().a;
    particles->colorOverLife = {colorToSet};
  }
  for (const auto& line : lineRenderers) {
    if (!line) continue;
    const float alpha = line->startColor.a;
    line->startColor = line->endColor = {colorToSet.r, colorToSet.g, colorToSet.b, alpha};
  }
  return colorToSet;
}

void DrvProgProgressiveColorController::SetColors(Color colorToSet) {
  const Color tinted = Tint(colorToSet);
  if (progMeter) progMeter->color = tinted;
}

void JorvaneSafariAnticipationColorController::Describe(Fields& fields) {
  DrvProgProgressiveColorController::Describe(fields);
  fields(NAMED(colorChangeObjects, lightningParticleSystems, lightningparticleColor, cloudParticleSystems,
               cloudParticleColor));
  fields("ResetProgressiveColors", &JorvaneSafariAnticipationColorController::ResetProgressiveColors);
}

void JorvaneSafariAnticipationColorController::UpdateProgressiveColors(int kingStackIndex) {
  // SetColors isn't virtual, so the base method would call its own version and miss
  // colorChangeObjects. The three lists are checked separately, as their lengths may differ.
  if (const Color* const color = ColorOf(progressiveColors, kingStackIndex)) SetColors(*color);
  if (const Color* const color = ColorOf(lightningparticleColor, kingStackIndex)) SetParticleColors(*color);
  if (const Color* const color = ColorOf(cloudParticleColor, kingStackIndex)) SetCloudParticleColors(*color);
}

// Unlike the base version, this colours the sprites of its own list and leaves progMeter alone.
void JorvaneSafariAnticipationColorController::SetColors(Color colorToSet) {
  const Color tinted = Tint(colorToSet);
  for (const auto& sprite : colorChangeObjects) {
    if (sprite) sprite->color = tinted;
  }
}

void JorvaneSafariAnticipationColorController::ResetProgressiveColors() {
  SetParticleColors({1, 1, 1});
  SetCloudParticleColors({1, 1, 1});
}

void JorvaneSafariAnticipationColorController::TintAll(const std::vector<Ref<ParticleSystem>>& systems,
                                                       Color colorToSet) {
  for (const auto& particles : systems) {
    // The returned colour is dropped, so no alpha passes from one system to the next here.
    if (particles) TintStart(*particles, colorToSet);
  }
}

}  // namespace Games::Shared
