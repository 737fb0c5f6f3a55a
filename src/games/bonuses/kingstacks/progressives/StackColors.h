#pragma once

#include "engine/particles/ParticleSystem.h"

namespace Games::Shared {

// Gives everything that announces a king stack the colour of its jackpot.
class DrvProgProgressiveColorController : public Component {
 public:
  void Describe(Fields& fields) override;

  // By the number of the jackpot, from 0 on. Others change nothing.
  virtual void UpdateProgressiveColors(int kingStackIndex);
  void SetColors(Color colorToSet);
  void ResetProgressiveColors() { SetColors({1, 1, 1}); }

  std::vector<Color> progressiveColors;
  std::vector<Ref<ParticleSystem>> startColorObjects;
  std::vector<Ref<ParticleSystem>> colorOverLifetimeObjects;
  std::vector<Ref<LineRenderer>> lineRenderers;
  Ref<SpriteRenderer> progMeter;

 protected:
  // Colours particles and lines. They stay as transparent as they are, and what comes after them is as transparent as
  // the last of the particles.
  Color Tint(Color colorToSet) const;
  // Those that fly in two colours keep the first one.
  static Color TintStart(ParticleSystem& particles, Color colorToSet);
  static const Color* ColorOf(const std::vector<Color>& colors, int index);
};

// Lightning and clouds have colours of their own. They keep them until the next king stack.
class JorvaneSafariAnticipationColorController : public DrvProgProgressiveColorController {
 public:
  void Describe(Fields& fields) override;

  void UpdateProgressiveColors(int kingStackIndex) override;
  void SetColors(Color colorToSet);
  void SetParticleColors(Color colorToSet) { TintAll(lightningParticleSystems, colorToSet); }
  void SetCloudParticleColors(Color colorToSet) { TintAll(cloudParticleSystems, colorToSet); }
  void ResetProgressiveColors();

  std::vector<Ref<SpriteRenderer>> colorChangeObjects;
  std::vector<Ref<ParticleSystem>> lightningParticleSystems;
  std::vector<Color> lightningparticleColor;
  std::vector<Ref<ParticleSystem>> cloudParticleSystems;
  std::vector<Color> cloudParticleColor;

 private:
  static void TintAll(const std::vector<Ref<ParticleSystem>>& systems, Color colorToSet);
};

}  // namespace Games::Shared
