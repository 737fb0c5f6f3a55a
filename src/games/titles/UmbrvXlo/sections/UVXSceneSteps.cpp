/*
 * Two steps that each apply one setting to a list of scene objects, a sprite to images or a switch
 * to colliders, and finish within the same call. Empty entries are skipped.
 */
#include "UVXSceneSteps.h"

namespace Games::UmbrvXlo {

static const Registered<UVXBackgroundSwapDelay> registeredUVXBackgroundSwapDelay;
static const Registered<UVXReelColliderEnableChangeDelay> registeredUVXReelColliderEnableChangeDelay;

void UVXBackgroundSwapDelay::Perform() {
  for (const Ref<Image>& image : images) {
    if (image) image->sprite = showVSBackground ? vsBackground : normalBackground;
  }
  Finish();
}

void UVXReelColliderEnableChangeDelay::Perform() {
  for (const Ref<BoxCollider2D>& collider : reelColliders) {
    if (collider) collider->SwitchOn(enableColliders);
  }
  Finish();
}

}  // namespace Games::UmbrvXlo
