#pragma once

#include "FullscreenTransition.h"
#include "ParticleSystemStreamAnimation.h"
#include "PrefabParticleStreamAnimation.h"
#include "casino/panels/CasinoCabinetPanelController.h"

namespace Vorq::Casino {

class AnimationOverlayController : public CasinoCabinetPanelController, public virtual IAnimationOverlayController {
 public:
  void CreateAndPlayStreamAnimation(AnimationOverlayType type, const AnimationProperties& properties) override;
  bool IsAnimationPlaying(const Types& types) const override;
  bool IsAnimationSlammed(const Types& types) const override;
  void SlamActiveStreamAnimation(const Types& types) override;
  void SlamAllActiveStreamAnimations() override;
  std::int64_t GetActiveStreamsValue(AnimationOverlayType type) const override;
  float GetRemainingParticleSystemStreamTime(AnimationOverlayType type) const override;
  int GetRemainingPrefabStreamParticles(AnimationOverlayType type) const override;
  void RegisterUiAnimationPoint(UIAnimationPoint point, const Rect& bounds) override;
  bool FullScreenTransitionPlaying() const override { return bool(fullscreenTransition); }
  void PlayFullScreenTransitionAnimation(FullScreenTransitionType type) override;

 protected:
  const char* PanelId() const override { return "Fullscreen_FrontOfPopups"; }
  void InitializeController() override;
  void PanelActive() override {}

 private:
  std::optional<Rect> BoundsOf(const std::optional<Rect>& bounds, EndPoint point) const;
  void Queue(PrefabParticleStreamAnimation& stream) const;
  void ReachedEndPointHandler(StreamAnimation& stream);
  void ExhaustedHandler(StreamAnimation& stream);
  void CompleteHandler(StreamAnimation& stream);
  void ScreenObscuredHandler() { ScreenObscuredEvent(); }
  void TransitionHiddenHandler(Foundation::IVisualComponent&);

  std::vector<Ref<StreamAnimation>> activeStreamAnimations;
  std::map<UIAnimationPoint, Rect> animationPoints;
  Ref<FullscreenTransition> fullscreenTransition;
  Ref<SceneObject> fullscreenTransitionContainer;
};

}  // namespace Vorq::Casino
