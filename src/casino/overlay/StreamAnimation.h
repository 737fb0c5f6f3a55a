#pragma once

#include "IAnimationOverlayController.h"
#include "foundation/audio/Sound.h"

namespace Vorq::Casino {

// Coins, diamonds or balls that fly one after another from where they were won to where they are counted.
class StreamAnimation : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetStreamProperties(AnimationOverlayType type, const AnimationProperties& properties);
  // In the world. They may move while the stream is under way.
  void UpdateStartRect(const Rect& rect) { start = rect; }
  void UpdateEndRect(const Rect& rect) { end = rect; }
  // No more set out. Those under way arrive.
  void SlamAnimation();

  AnimationOverlayType AnimationType() const { return type; }
  const AnimationProperties& Properties() const { return properties; }
  bool Slammed() const { return slammed; }
  std::int64_t StreamValue() const { return firstHasArrived ? 0 : properties.StreamValue; }
  int RemainingParticles() const { return count - arrived; }
  float TimeRemaining() const;

  Event<StreamAnimation&> StreamReachedEndPointEvent;  // by the first of it
  Event<StreamAnimation&> StreamExhaustedEvent;
  Event<StreamAnimation&> AnimationCompleteEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

 private:
  struct Particle {
    Ref<SceneObject> object;
    glm::vec2 offset;  // from the middle of the start, as a share of its size
    float age = 0;     // seconds
  };
  void Emit();
  void Place(const Particle& particle) const;
  void Arrived();

  Ref<SceneObject> streamParticle;
  float delayBetweenParticles = 0.07f, moveDuration = 0.7f;  // seconds
  Foundation::Sound streamStartedAudio, streamEndPointReachedAudio;

  AnimationOverlayType type = AnimationOverlayType::CoinStream;
  AnimationProperties properties;
  Rect start, end;
  std::vector<Particle> particles;  // under way
  int count = 0, emitted = 0, arrived = 0;
  float untilNext = 0;
  bool slammed = false, firstHasArrived = false;
};

}  // namespace Vorq::Casino
