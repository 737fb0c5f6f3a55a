#pragma once

#include "engine/animation/Skeleton.h"

namespace Games::Shared {

// Lets a picture that fills the screen keep its shape. It stays as wide as it is and shows more or less of its height.
class RawImageAspectRatioAdjuster : public Component {
 public:
  void UpdateResolution();
  void PreserveWidth(float aspectRatio);

  glm::vec2 ScreenAspect{0};  // the screen for which it was adjusted last

 protected:
  void OnEnabled() override { UpdateResolution(); }
  void Update() override { UpdateResolution(); }
};

// Draws as a scene that asks much of the device wants it, for as long as that is there.
class QualitySettingsController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(qualityLevel)); }

  std::string qualityLevel;

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  int defaultLevel = 0;
};

// Lets a figure begin in the first pose of an animation whenever it appears, or as it was set up.
class SkeletonResetOnEnable final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(skeletonAnimation, animationName)); }

  Ref<Skeleton> skeletonAnimation;
  std::string animationName;

 protected:
  void OnEnabled() override;
};

// Follows the pointer over the bodies of a scene, as a coin does that scratches off foil. What it uncovers is drawn
// after it.
class MaskObject final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(ObjMasked)); }

  std::vector<Ref<SceneObject>> ObjMasked;

 protected:
  void OnStarted() override;
  void Update() override;
};

// A note to whoever opens the scene.
class DeveloperComment final : public Component {};

}  // namespace Games::Shared
