#include "ParticleSystemStreamAnimation.h"

#include "engine/math/Random.h"

namespace Vorq::Casino {

static const Registered<ParticleSystemStreamAnimation> registeredParticleSystemStreamAnimation;

static constexpr float arrival = 0.9f;  // of its way; the rest it spends at the end point

void ParticleSystemStreamAnimation::Describe(Fields& fields) {
  StreamAnimation::Describe(fields);
  fields("StreamParticleSystem, TrailParticleSystem", streamParticleSystem, trailParticleSystem);
  fields("StreamStartedAudio, StreamEndPointReachedAudio", streamStartedAudio.clip, streamEndPointReachedAudio.clip);
}

void ParticleSystemStreamAnimation::OnEnabled() {
  streamStartedAudio.Load();
  streamEndPointReachedAudio.Load();
}

void ParticleSystemStreamAnimation::OnDisabled() {
  streamStartedAudio.Unload();
  streamEndPointReachedAudio.Unload();
}

void ParticleSystemStreamAnimation::SetStreamProperties(AnimationOverlayType animationType,
                                                        const AnimationProperties& properties) {
  StreamAnimation::SetStreamProperties(animationType, properties);
  streamParticleSystem->duration = properties.EmissionDuration;
  if (trailParticleSystem) {
    trailParticleSystem->duration = properties.EmissionDuration + trailParticleSystem->lifetime.x;
  }
}

Routine ParticleSystemStreamAnimation::Run() {
  co_await NextFrame();
  if (!slammed) streamParticleSystem->Play(false);
  streamParticleSystem->Emit(1);  // one sets out in any case: with it the balance is counted
  if (trailParticleSystem && !slammed) {
    PlaceTrail(0);
    trailParticleSystem->Play();
  }
  streamStartedAudio.Play();
  co_await Until([this] { return !streamParticleSystem->IsAlive(false); });
  Arrive();  // on a slow phone the last coin may be gone before anybody has seen it there
  StreamExhaustedEvent(*this);
  if (endPointParticleSystem) endPointParticleSystem->Stop();
  co_await Until([this] {
    return !(endPointParticleSystem && endPointParticleSystem->IsAlive()) &&
           !(trailParticleSystem && trailParticleSystem->IsAlive());
  });
  AnimationCompleteEvent(*this);
}

void ParticleSystemStreamAnimation::SlamAnimation() {
  if (std::exchange(slammed, true)) return;
  streamParticleSystem->Stop(false);
}

float ParticleSystemStreamAnimation::TimeRemaining() const {
  if (streamParticleSystem->IsEmitting()) {
    return streamParticleSystem->duration + streamParticleSystem->lifetime.y - streamParticleSystem->Time();
  }
  float longest = 0;
  for (const Particle& particle : streamParticleSystem->Particles()) {
    longest = std::max(longest, particle.remainingLifetime);
  }
  return longest;
}

// Each begins somewhere in the start rectangle, and all meet in the middle of the end.
void ParticleSystemStreamAnimation::LateUpdate() {
  const SceneObject& space = streamParticleSystem->Owner();
  bool hasArrived = false;
  for (Particle& particle : streamParticleSystem->Particles()) {
    const auto [known, isNew] = particleStartingPositions.try_emplace(particle.randomSeed);
    if (isNew) {
      Random& random = Random::Shared();
      known->second = start.At({random.Range(0.0f, 1.0f), random.Range(0.0f, 1.0f)});
    }
    const float share = 1 - particle.remainingLifetime / particle.startLifetime;
    const glm::vec2 place = glm::mix(known->second, end.Center(), std::clamp(share, 0.0f, 1.0f));
    particle.position = space.ToLocal({place, 0});
    hasArrived |= share > arrival;
  }
  if (trailParticleSystem && trailParticleSystem->IsEmitting()) {
    const float share = trailParticleSystem->Time() / trailParticleSystem->duration;
    PlaceTrail(share);
    if (share >= arrival) trailParticleSystem->Stop();
  }
  if (hasArrived) Arrive();
}

void ParticleSystemStreamAnimation::Arrive() {
  if (std::exchange(firstParticleReachedEndPoint, true)) return;
  if (endPointParticleSystem && !endPointParticleSystem->IsPlaying()) endPointParticleSystem->Play();
  streamEndPointReachedAudio.Play();
  EndPointReached();
}

void ParticleSystemStreamAnimation::PlaceTrail(float share) const {
  trailParticleSystem->Owner().SetWorldPosition({glm::mix(start.Center(), end.Center(), std::min(share, 1.0f)), 0});
  const glm::vec2 from = start.Size(), to = end.Size();
  trailParticleSystem->radius = std::lerp(std::max(from.x, from.y) / 2, std::min(to.x, to.y) / 2, share);
}

}  // namespace Vorq::Casino
