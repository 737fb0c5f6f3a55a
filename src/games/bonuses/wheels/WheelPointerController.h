#pragma once

#include "IWheelPointer.h"
#include "engine/bodies/Body.h"
#include "games/core/media/GameLayerAudio.h"

namespace Games::Shared {

// A pointer that hangs on a hinge and ticks at each peg between the wedges. While the wheel is slow, its pegs knock the
// pointer aside. A fast one would throw it about: then the pegs are taken away, and the pointer is flicked and clicks
// in time with the speed.
class WheelPointerController : public Component, public virtual IWheelPointer {
 public:
  // What holds above a speed.
  struct ForceLevels {
    float speedLimit = 0;
    float timeFlickLimit = 0;  // at least so long from one flick to the next
    float timeClickLimit = 0;
    float forceToApply = 0;
    void Describe(Fields& fields) { fields(NAMED(speedLimit, timeFlickLimit, timeClickLimit, forceToApply)); }
  };

  void Describe(Fields& fields) override;

  bool AllowPointerFlick() const override { return allowPointerFlick; }
  void SetAllowPointerFlick(bool allow) override { allowPointerFlick = allow; }
  void UpdatePointerDirection(WheelRotation rotation, float wheelSpeed) override;
  void UpdatePointerLimits(float wheelSpeed) override;
  void AllowPegColliders(bool allow) override;
  void LoadAudio() override;
  void UnloadAudio() override;

  std::vector<Ref<Body>> wheelPointers;  // on hinges whose axes point at the player
  std::vector<Ref<Body>> pegColliders;
  std::vector<ForceLevels> forceLevels;  // the fastest first
  Ref<AudioClip> pointerClickAudio;
  bool loadOnEnable = false;

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual void PlayPointerSound();
  virtual void FlickThePointer(float wheelSpeed);
  virtual void SetPointerLimits(glm::vec2 newLimits);
  virtual void SetPointerToUseLimits(bool useLimits);
  virtual void AddPointerForce(glm::vec3 directionOfForce, float force);

 private:
  struct RestPose {
    glm::vec3 position;
    glm::quat rotation;
  };

  WheelRotation currentRotation = WheelRotation::Clockwise;
  bool allowPointerFlick = false;
  std::optional<bool> pegsAllowed;
  float tempTime = 0;       // since the last flick
  float tempClickTime = 0;  // since the last click
  std::vector<RestPose> wheelPointerDefaultValues;
  int audioLoadIndex = -1;
};

}  // namespace Games::Shared
