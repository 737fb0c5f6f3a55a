#pragma once

#include "StaticObjectConditions.h"
#include "games/core/media/animation/DelayedAnimation.h"

namespace Games::Shared {

// Plays a clip of an object that another scene has made known.
class DelayedStaticObjectAnimation : public DelayedAnimation, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override;
  std::vector<std::string> GetUsedObjectNames() const override { return {staticObjectAnimatorName}; }

  std::string staticObjectAnimatorName;
  std::string staticObjectAnimationClipName;

 protected:
  bool EnsureAnimationPresent() override;
};

// Sparkles that follow the finger while the game may be played. They fly where the first camera below it sees the
// finger; cameras of other scenes are found by their names.
class TouchParticlePlayer : public Component, public virtual IStaticObjectUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(particles, touchCameras, staticTouchCameras)); }
  std::vector<std::string> GetUsedObjectNames() const override { return staticTouchCameras; }

  Ref<ParticleSystem> particles;
  std::vector<Ref<Camera>> touchCameras;
  std::vector<std::string> staticTouchCameras;  // that are not there yet

 protected:
  void OnStarted() override;
  void OnEnabled() override;
  void Update() override;

 private:
  void ObjectAdded(const std::string& name, SceneObject& object);
  void GameReceivedControl(const std::string& game, bool firstControlled);
  void GameReleasedControl(const std::string& game) { particles->Stop(); }
  void PlaceParticles();
};

}  // namespace Games::Shared
