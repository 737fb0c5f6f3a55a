#pragma once

#include "StreamAnimation.h"
#include "foundation/audio/Sound.h"

namespace Vorq::Casino {

// A stream of things that the player counts, such as bingo balls. Each grows where it was won, waits for its turn and
// flies.
class PrefabParticleStreamAnimation final : public StreamAnimation {
 public:
  void Describe(Fields& fields) override;

  void SetStreamProperties(AnimationOverlayType animationType, const AnimationProperties& properties) override;
  // Balls of other streams are on their way: these follow later, and lie behind them.
  void AdjustStreamPropertiesForConflictingAnimation(float delayTime, int zPosition);
  // The first time everything is at once as large as it gets. After that it is there at once.
  void SlamAnimation() override;

  int RemainingParticles() const;
  // How long those take to set out that are not there yet.
  float RemainingParticleDelayTime() const {
    return delayBetweenParticles * static_cast<float>(remainingParticlesToSpawn);
  }

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;
  Routine Run() override;

 private:
  struct PrefabParticleData {
    Ref<SceneObject> particle;
    Ref<ParticleSystem> trail;
    float trailRadius = 0;  // when it sets out
    float delay = 0;        // seconds between growing and flying
    float lifetime = 0;
    bool hasMoved = false;
    bool endPointReached = false;
  };

  void Spawn(int number);
  void AddTrail(PrefabParticleData& data);
  void Advance(PrefabParticleData& data);
  void Fly(PrefabParticleData& data, float share);
  void MoveTrail(const PrefabParticleData& data, float share) const;
  static void Arrive(PrefabParticleData& data);

  Ref<SceneObject> streamParticlePrefab, streamTrailParticleSystemPrefab;
  float delayBetweenParticles = 0.2f, moveDelay = 0.2f, moveDuration = 0.7f, scaleUpDuration = 0.4f;  // seconds
  float scaleUpValue = 1, scaleEndValue = 0.5f;
  bool attachTrailStreamToParticle = true;  // then the trail goes with it; otherwise it stays to burn out
  bool hideParticleDuringScaleUp = false;
  glm::vec2 referenceSize{1920, 1080};  // of the screen for which the sizes are made
  Foundation::Sound scaleUpAudio, streamParticleMoveAudio, streamParticleEndAudio;

  std::vector<PrefabParticleData> managedParticles;
  int remainingParticlesToSpawn = 0;
  float externalDelay = 0;
  int externalZPosition = 0;
  float scaleReference = 1;
};

}  // namespace Vorq::Casino
