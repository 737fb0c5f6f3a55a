#pragma once

#include "StreamAnimation.h"
#include "foundation/audio/Sound.h"

namespace Vorq::Casino {

// A stream of many small things that nobody counts, such as coins: it flows for a certain time.
class ParticleSystemStreamAnimation final : public StreamAnimation {
 public:
  void Describe(Fields& fields) override;

  void SetStreamProperties(AnimationOverlayType animationType, const AnimationProperties& properties) override;
  // No more set out. Those under way arrive.
  void SlamAnimation() override;
  // Until the last one is there, in seconds.
  float TimeRemaining() const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void LateUpdate() override;
  Routine Run() override;

 private:
  void Arrive();
  void PlaceTrail(float share) const;

  Ref<ParticleSystem> streamParticleSystem, trailParticleSystem;
  Foundation::Sound streamStartedAudio, streamEndPointReachedAudio;
  std::unordered_map<std::uint32_t, glm::vec2> particleStartingPositions;  // by the particles' seeds
  bool firstParticleReachedEndPoint = false;
};

}  // namespace Vorq::Casino
