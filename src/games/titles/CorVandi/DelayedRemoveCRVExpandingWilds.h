#pragma once

#include "CRVWildOverlayHolder.h"
#include "games/core/steps/Step.h"

namespace Games::CorVandi {

// A step that takes the wilds off again that have spread over whole reels: they shrink towards the donkeys from which
// they came.
class DelayedRemoveCRVExpandingWilds : public Shared::Step {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<SceneObject>> expandingWildsReelObjects;  // a child for each row, and the cell is below that
  std::vector<Ref<Clip>> wildCollapsingAnimations;          // by the row towards which they shrink
  std::vector<Ref<SceneObject>> movingWilds;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  struct Slots {
    std::vector<SceneObject*> pieces;  // by row; empty where there is none
    bool HoldsWild() const;
    int CollapsePosition() const;
  };
  Slots SlotsOf(size_t reel) const;
  Routine CompressWilds(std::vector<int> expandingReels, std::vector<int> collapsePositions);
  static void HideMultiplier(const SceneObject& wild, bool instant);
};

}  // namespace Games::CorVandi
