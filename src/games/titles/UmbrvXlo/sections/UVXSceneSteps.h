#pragma once

#include "engine/input/Collider2D.h"
#include "engine/ui/Image.h"
#include "games/core/steps/Step.h"

namespace Games::UmbrvXlo {

using namespace Shared;

// Dresses the scene for the versus feature, or as it usually is.
class UVXBackgroundSwapDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(images, vsBackground, normalBackground, showVSBackground)); }

  std::vector<Ref<Image>> images;
  Ref<Sprite> vsBackground, normalBackground;
  bool showVSBackground = false;

 protected:
  void Perform() override;
};

// Lets the player touch the reels, or not.
class UVXReelColliderEnableChangeDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelColliders, enableColliders)); }

  std::vector<Ref<BoxCollider2D>> reelColliders;
  bool enableColliders = false;

 protected:
  void Perform() override;
};

}  // namespace Games::UmbrvXlo
