#include "StreamAnimation.h"

#include "engine/math/Easing.h"

namespace Vorq::Casino {

static const Registered<StreamAnimation> registeredStreamAnimation;

void StreamAnimation::Describe(Fields& fields) {
  fields(NAMED(streamParticle, delayBetweenParticles, moveDuration));
  fields("StreamStartedAudio", streamStartedAudio.clip);
  fields("StreamEndPointReachedAudio", streamEndPointReachedAudio.clip);
}

void StreamAnimation::OnEnabled() {
  streamStartedAudio.Load();
  streamEndPointReachedAudio.Load();
}

void StreamAnimation::OnDisabled() {
  streamStartedAudio.Unload();
  streamEndPointReachedAudio.Unload();
}

// Without a number of things there are as many as set out in the time.
void StreamAnimation::SetStreamProperties(AnimationOverlayType streamType, const AnimationProperties& wanted) {
  type = streamType;
  properties = wanted;
  count = wanted.ParticleCount > 0 ? wanted.ParticleCount
                                   : std::max(1, static_cast<int>(wanted.EmissionDuration / delayBetweenParticles));
}

float StreamAnimation::TimeRemaining() const {
  if (RemainingParticles() == 0) return 0;
  const float untilLast = static_cast<float>(count - emitted) * delayBetweenParticles;
  return untilLast + moveDuration - (emitted == count ? particles.back().age : 0);
}

void StreamAnimation::SlamAnimation() {
  if (std::exchange(slammed, true)) return;
  if (emitted == 0) Emit();
  count = emitted;
}

void StreamAnimation::Update() {
  const float passed = Clock::FrameTime();
  untilNext -= passed;
  while (emitted < count && untilNext <= 0) {
    if (emitted == 0) streamStartedAudio.Play();
    Emit();
    untilNext += delayBetweenParticles;
  }
  int arrivals = 0;
  for (Particle& particle : particles) {
    particle.age += passed;
    Place(particle);
    if (particle.age < moveDuration) continue;
    particle.object->Destroy();
    particle.object = nullptr;
    ++arrivals;
  }
  if (arrivals == 0) return;
  arrived += arrivals;
  std::erase_if(particles, [](const Particle& particle) { return !particle.object; });
  Arrived();
}

void StreamAnimation::Arrived() {
  if (!std::exchange(firstHasArrived, true)) {
    streamEndPointReachedAudio.Play();
    StreamReachedEndPointEvent(*this);
  }
  if (RemainingParticles() > 0) return;
  SwitchOn(false);
  StreamExhaustedEvent(*this);
  AnimationCompleteEvent(*this);
}

void StreamAnimation::Emit() {
  SceneObject& object = streamParticle->Copy(Owner());
  object.SetActive(true);
  Random& random = Random::Shared();
  particles.push_back({&object, {random.Range(-0.5f, 0.5f), random.Range(-0.5f, 0.5f)}});
  Place(particles.back());
  ++emitted;
}

// Up from where it was won, in an arc to where it is counted.
void StreamAnimation::Place(const Particle& particle) const {
  const float share = std::min(1.0f, particle.age / moveDuration);
  const glm::vec2 from = start.Center() + particle.offset * start.Size();
  const float across = Ease(Easing::InOutSine, share), up = Ease(Easing::OutSine, share);
  const glm::vec2 to = end.Center();
  particle.object->SetWorldPosition({from.x + (to.x - from.x) * across, from.y + (to.y - from.y) * up, 0});
  particle.object->localScale = glm::vec3(share < 0.2f ? 0.4f + 3 * share : 1.0f - 0.4f * (share - 0.2f));
}

}  // namespace Vorq::Casino
