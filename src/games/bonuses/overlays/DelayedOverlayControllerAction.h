#pragma once

#include "OverlayController.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// A step that puts all overlays on the reels or takes them off. It doesn't wait for how they come and go.
class DelayedOverlayControllerAction : public Step {
 public:
  enum class Actions {
    RemoveOverlaysFromReels,
    InstantRemoveOverlaysFromReels,
    AddOverlaysToReels,
    InstantAddOverlaysToReels
  };

  void Describe(Fields& fields) override { fields(NAMED(overlayController, action)); }

  Ref<OverlayController> overlayController;
  Actions action = Actions::RemoveOverlaysFromReels;

 protected:
  void Perform() override;
};

}  // namespace Games::Shared
