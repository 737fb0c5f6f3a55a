#pragma once

#include "casino/model/IAnimationOverlayController.h"

namespace Vorq::Casino {

// Things that fly from where they were won to where they are counted. The overlay makes one for each award, starts it,
// and takes it away when it is complete.
class StreamAnimation : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void SetStreamProperties(AnimationOverlayType animationType, const AnimationProperties& properties);
  // In the world. They may move while the stream is under way.
  void UpdateStartRect(const Rect& rect, IAnimationOverlayController::EndPoint id);
  void UpdateEndRect(const Rect& rect, IAnimationOverlayController::EndPoint id);

  // Begins with the next frame.
  void StartAnimation() { StartRoutine(Run()); }
  // Brings it to its end soon, because the player is in a hurry.
  virtual void SlamAnimation() = 0;

  AnimationOverlayType AnimationType() const { return type; }
  IAnimationOverlayController::EndPoint StartPointIdentifier() const { return startIdentifier; }
  IAnimationOverlayController::EndPoint EndPointIdentifier() const { return endIdentifier; }
  bool Slammed() const { return slammed; }
  // The coins that are not counted yet.
  std::int64_t StreamValue() const { return streamValue; }

  Event<StreamAnimation&> StreamReachedEndPointEvent;
  Event<StreamAnimation&> StreamExhaustedEvent;  // nothing flies any more
  Event<StreamAnimation&> AnimationCompleteEvent;

 protected:
  virtual Routine Run() = 0;
  void EndPointReached();

  Rect start, end;
  Ref<SceneObject> startPoint, endPoint;       // what lies around the two ends goes along with them
  Ref<ParticleSystem> endPointParticleSystem;  // sparks where things arrive
  std::int64_t streamValue = 0;
  bool slammed = false;

 private:
  AnimationOverlayType type = AnimationOverlayType::CoinStream;
  IAnimationOverlayController::EndPoint startIdentifier, endIdentifier;
};

}  // namespace Vorq::Casino
