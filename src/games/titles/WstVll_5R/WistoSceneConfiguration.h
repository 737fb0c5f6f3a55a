#pragma once

#include "games/core/media/AudioHolder.h"

namespace Games::WstVll_5R {

enum class AspectRatios { Unknown, Tall, TallPadded, Wide, UltraWide };

// How the reels of one scene come and go before the landscape, and which part of it is seen behind them.
class WistoSceneConfiguration : public Component {
 public:
  // The same movement on screens of two shapes.
  struct AspectRatioAnimations {
    Ref<Clip> wideAnimation, tallAnimation;
    void Describe(Fields& fields) { fields(NAMED(wideAnimation, tallAnimation)); }
    Ref<Clip> For(AspectRatios ratio) const;
  };

  void Describe(Fields& fields) override;

  std::string FeatureName() const { return featureName; }
  std::string SceneName() const { return sceneName; }
  Ref<ClipPlayer> ReelAnimationPlayer();

  float GetReelExitDuration(AspectRatios ratio) const;
  float GetReelEnterDuration(AspectRatios ratio) const;
  void PlayReelExit(AspectRatios ratio);
  void PlayReelEnter(AspectRatios ratio);
  void HideReels(AspectRatios ratio);
  // Everything is where it belongs while the scene is played.
  void SnapOn(AspectRatios ratio);

  static void SnapAnimation(const Ref<ClipPlayer>& player, const Ref<Clip>& clip);
  static void PlayAnimation(const Ref<ClipPlayer>& player, const Ref<Clip>& clip);

  std::string featureName, sceneName;
  std::string reelAnimationPlayerName;  // stands in the scene itself, and is known by this name
  AspectRatioAnimations reelsResetAnimations, reelsExitAnimations, reelsEnterAnimations, reelsHideAnimations;
  Ref<ClipPlayer> backgroundAnimationPlayer;
  Ref<Clip> backgroundResetClip;

 private:
  Ref<ClipPlayer> reelAnimationPlayer;
};

// What the landscape does on the way from one scene to another.
class WistoTransitionConfiguration : public Component {
 public:
  void Describe(Fields& fields) override;

  bool Matches(const std::string& fromSceneName, const std::string& toSceneName) const;
  Ref<Clip> TransitonClip() const { return backgroundAnimation; }

  bool callPresentationComplete = false;  // the way ends when the server has heard that the feature has been seen
  Ref<WistoSceneConfiguration> fromScene, toScene;
  Ref<Clip> backgroundAnimation;
  Ref<Shared::AudioHolder> transitionAudio;
};

}  // namespace Games::WstVll_5R
