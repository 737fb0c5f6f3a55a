#include "PrefabParticleStreamAnimation.h"

#include "engine/math/Easing.h"

namespace Vorq::Casino {

static const Registered<PrefabParticleStreamAnimation> registeredPrefabParticleStreamAnimation;

static constexpr float overshoot = 3.40316f;
static constexpr int distanceBetweenParticles = 10;  // in depth

void PrefabParticleStreamAnimation::Describe(Fields& fields) {
  StreamAnimation::Describe(fields);
  fields("StreamParticlePrefab, StreamTrailParticleSystemPrefab", streamParticlePrefab,
         streamTrailParticleSystemPrefab);
  fields("DelayBetweenParticles, MoveDelay, MoveDuration", delayBetweenParticles, moveDelay, moveDuration);
  fields("ScaleUpValue, ScaleUpDuration, ScaleEndValue", scaleUpValue, scaleUpDuration, scaleEndValue);
  fields("AttachTrailStreamToParticle, HideParticleDuringScaleUp, ReferenceSize", attachTrailStreamToParticle,
         hideParticleDuringScaleUp, referenceSize);
  fields("ScaleUpAudio, StreamParticleMoveAudio, StreamParticleEndAudio", scaleUpAudio.clip,
         streamParticleMoveAudio.clip, streamParticleEndAudio.clip);
}

void PrefabParticleStreamAnimation::OnEnabled() {
  for (Foundation::Sound* const sound : {&scaleUpAudio, &streamParticleMoveAudio, &streamParticleEndAudio}) {
    sound->Load();
  }
}

void PrefabParticleStreamAnimation::OnDisabled() {
  for (Foundation::Sound* const sound : {&scaleUpAudio, &streamParticleMoveAudio, &streamParticleEndAudio}) {
    sound->Unload();
  }
}

void PrefabParticleStreamAnimation::SetStreamProperties(AnimationOverlayType animationType,
                                                        const AnimationProperties& properties) {
  StreamAnimation::SetStreamProperties(animationType, properties);
  static constexpr int most = 200;  // each is an object of its own
  remainingParticlesToSpawn = std::min(properties.ParticleCount, most);
}

void PrefabParticleStreamAnimation::AdjustStreamPropertiesForConflictingAnimation(float delayTime, int zPosition) {
  externalDelay = delayTime;
  externalZPosition = zPosition;
}

int PrefabParticleStreamAnimation::RemainingParticles() const {
  const auto flying = std::count_if(managedParticles.begin(), managedParticles.end(),
                                    [](const PrefabParticleData& data) { return !data.endPointReached; });
  return remainingParticlesToSpawn + static_cast<int>(flying);
}

Routine PrefabParticleStreamAnimation::Run() {
  co_await NextFrame();
  if (remainingParticlesToSpawn == 0) co_return;
  const glm::vec2 fit = Screen::Size() / referenceSize;
  scaleReference = std::min(fit.x, fit.y);
  for (int number = 0; remainingParticlesToSpawn > 0; ++number, --remainingParticlesToSpawn) Spawn(number);
  scaleUpAudio.Play();
  co_await Until([this] { return managedParticles.empty(); });
  StreamExhaustedEvent(*this);
  co_await Until([this] { return !endPointParticleSystem || !endPointParticleSystem->IsAlive(); });
  AnimationCompleteEvent(*this);
}

void PrefabParticleStreamAnimation::Spawn(int number) {
  PrefabParticleData data;
  data.delay = externalDelay + moveDelay + delayBetweenParticles * static_cast<float>(number);
  data.particle = &streamParticlePrefab->Copy(Owner());
  data.particle->SetWorldPosition({start.Center(), 0});
  data.particle->localPosition.z = static_cast<float>(externalZPosition + distanceBetweenParticles * number);
  data.particle->localScale = {0, 0, 1};
  data.particle->SetActive(!hideParticleDuringScaleUp);
  data.particle->SetSiblingIndex(0);  // those that fly first lie on top
  if (streamTrailParticleSystemPrefab) AddTrail(data);
  managedParticles.push_back(data);
}

void PrefabParticleStreamAnimation::AddTrail(PrefabParticleData& data) {
  SceneObject& trail = streamTrailParticleSystemPrefab->Copy(attachTrailStreamToParticle ? *data.particle : Owner());
  trail.SetActive(false);
  trail.SetSiblingIndex(0);
  data.trail = trail.Get<ParticleSystem>();
  if (!data.trail) return;
  data.trailRadius = data.trail->radius;
  if (!attachTrailStreamToParticle) data.trail->space = &Owner();
}

void PrefabParticleStreamAnimation::SlamAnimation() {
  bool wasGrowing = false;
  for (PrefabParticleData& data : managedParticles) {
    if (data.lifetime >= scaleUpDuration) continue;
    data.lifetime = scaleUpDuration;
    wasGrowing = true;
  }
  slammed |= !wasGrowing;
}

void PrefabParticleStreamAnimation::Update() {
  const int before = RemainingParticles();
  for (PrefabParticleData& data : managedParticles) {
    if (!data.endPointReached) Advance(data);
  }
  if (RemainingParticles() < before) {
    if (endPointParticleSystem) endPointParticleSystem->Emit(200);
    EndPointReached();
  }
  std::erase_if(managedParticles, [](const PrefabParticleData& data) {
    if (!data.endPointReached || (data.trail && data.trail->IsAlive())) return false;
    if (data.trail) data.trail->Owner().Destroy();
    data.particle->Destroy();
    return true;
  });
}

void PrefabParticleStreamAnimation::Advance(PrefabParticleData& data) {
  if (slammed) return Arrive(data);
  const float flying = data.lifetime - scaleUpDuration - data.delay;
  if (flying >= 0) {
    Fly(data, std::min(1.0f, flying / moveDuration));
  } else {
    const float grown = std::min(1.0f, data.lifetime / scaleUpDuration);
    const float size = EaseOutBack(grown, overshoot) * scaleUpValue * scaleReference;
    data.particle->localScale = {size, size, 1};
  }
  data.lifetime += Clock::FrameTime();
}

// Upwards it swings beyond its end.
void PrefabParticleStreamAnimation::Fly(PrefabParticleData& data, float share) {
  if (!std::exchange(data.hasMoved, true)) {
    data.particle->SetActive(true);
    streamParticleMoveAudio.Play();
  }
  const glm::vec2 from = start.Center(), to = end.Center();
  const float across = Ease(Easing::OutCirc, share), up = to.y >= from.y ? EaseOutBack(share, overshoot) : across;
  const float depth = data.particle->localPosition.z;
  data.particle->SetWorldPosition({std::lerp(from.x, to.x, across), std::lerp(from.y, to.y, up), 0});
  data.particle->localPosition.z = depth;
  const float size = std::lerp(scaleUpValue, scaleEndValue, across) * scaleReference;
  data.particle->localScale = {size, size, 1};
  if (data.trail) MoveTrail(data, across);
  if (share < 0.95f) return;
  streamParticleEndAudio.Play();
  Arrive(data);
}

// It narrows towards the end.
void PrefabParticleStreamAnimation::MoveTrail(const PrefabParticleData& data, float share) const {
  const glm::vec2 place = end.Size();
  data.trail->radius = std::lerp(data.trailRadius, std::min(place.x, place.y) / 4, share);
  SceneObject& trail = data.trail->Owner();
  if (!attachTrailStreamToParticle) trail.SetWorldPosition(data.particle->WorldPosition());
  if (trail.Active()) return;
  trail.SetActive(true);
  data.trail->Play();
}

void PrefabParticleStreamAnimation::Arrive(PrefabParticleData& data) {
  data.endPointReached = true;
  data.particle->SetActive(false);
  if (data.trail) data.trail->Stop();
}

}  // namespace Vorq::Casino
