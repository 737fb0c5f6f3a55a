#pragma once

#include "games/core/wins/symbols/SkeletonSymbolAnimationPlayer.h"

namespace Games::IvrKss_5R {

// Leaves those figures of a symbol alone whose names say that they stand still.
class IvorKessaSpineSymbolAnimationPlayer : public Shared::SkeletonSymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override;

  std::string objectsToIgnore = "<STILL>";

 protected:
  Ref<Clip> GetAnimationOnPlayer(const Skeleton& skeleton) const override;
};

}  // namespace Games::IvrKss_5R
