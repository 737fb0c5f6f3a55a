/*
 * Plays, poses and measures the clips with which a scene's reels come and go, and tells which
 * transition belongs to a pair of scenes. Each call takes the shape of the screen, and For picks
 * the clip for it. Durations are read from the same clips that are played, so a caller can time
 * itself by them.
 */
#include "WistoSceneConfiguration.h"

#include "games/core/flow/StaticObjectManager.h"

namespace Games::WstVll_5R {

static const Registered<WistoSceneConfiguration> registeredWistoSceneConfiguration;
static const Registered<WistoTransitionConfiguration> registeredWistoTransitionConfiguration;

Ref<Clip> WistoSceneConfiguration::AspectRatioAnimations::For(AspectRatios ratio) const {
  // An unknown shape gives no clip: nothing moves and the duration is 0. Wide and UltraWide share
  // the wide clip, Tall and TallPadded the tall one.
  if (ratio == AspectRatios::Unknown) return {};
  return ratio == AspectRatios::Tall || ratio == AspectRatios::TallPadded ? tallAnimation : wideAnimation;
}

void WistoSceneConfiguration::Describe(Fields& fields) {
  fields(NAMED(featureName, sceneName, reelAnimationPlayerName, reelsResetAnimations, reelsExitAnimations,
               reelsEnterAnimations, reelsHideAnimations, backgroundAnimationPlayer, backgroundResetClip));
}

Ref<ClipPlayer> WistoSceneConfiguration::ReelAnimationPlayer() {
  // Looked up by name at first use and then kept. A lookup that finds nothing is repeated at the
  // next call, so the player may appear later than this component.
  if (!reelAnimationPlayer) {
    reelAnimationPlayer = Shared::StaticObjectManager::GetObject<ClipPlayer>(reelAnimationPlayerName);
  }
  return reelAnimationPlayer;
}

static float Length(const Ref<Clip>& clip) { return clip ? clip->length : 0; }

float WistoSceneConfiguration::GetReelExitDuration(AspectRatios ratio) const {
  return Length(reelsExitAnimations.For(ratio));
}

float WistoSceneConfiguration::GetReelEnterDuration(AspectRatios ratio) const {
  return Length(reelsEnterAnimations.For(ratio));
}

void WistoSceneConfiguration::PlayReelExit(AspectRatios ratio) {
  PlayAnimation(ReelAnimationPlayer(), reelsExitAnimations.For(ratio));
}

void WistoSceneConfiguration::PlayReelEnter(AspectRatios ratio) {
  PlayAnimation(ReelAnimationPlayer(), reelsEnterAnimations.For(ratio));
}

void WistoSceneConfiguration::HideReels(AspectRatios ratio) {
  SnapAnimation(ReelAnimationPlayer(), reelsHideAnimations.For(ratio));
}

void WistoSceneConfiguration::SnapOn(AspectRatios ratio) {
  SnapAnimation(backgroundAnimationPlayer, backgroundResetClip);
  SnapAnimation(ReelAnimationPlayer(), reelsResetAnimations.For(ratio));
}

void WistoSceneConfiguration::SnapAnimation(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  // A missing player or clip is passed over, so a scene may leave out movements it doesn't need.
  if (player && clip) player->Pose(clip->name);
}

void WistoSceneConfiguration::PlayAnimation(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  if (player && clip) player->Play(clip->name);
}

void WistoTransitionConfiguration::Describe(Fields& fields) {
  fields(NAMED(callPresentationComplete, fromScene, toScene, backgroundAnimation, transitionAudio));
}

bool WistoTransitionConfiguration::Matches(const std::string& fromSceneName, const std::string& toSceneName) const {
  // The direction counts: a configuration from A to B doesn't match the way from B to A. Names are
  // compared, not objects, and one without both scenes matches nothing.
  return fromScene && toScene && fromScene->SceneName() == fromSceneName && toScene->SceneName() == toSceneName;
}

}  // namespace Games::WstVll_5R
