/*
 * Gives no clip to a skeleton whose object is marked by its name as still, and leaves the choice
 * for the others to the base class.
 */
#include "IvorKessaSpineSymbolAnimationPlayer.h"

namespace Games::IvrKss_5R {

static const Registered<IvorKessaSpineSymbolAnimationPlayer> registeredIvorKessaSpineSymbolAnimationPlayer;

void IvorKessaSpineSymbolAnimationPlayer::Describe(Fields& fields) {
  SkeletonSymbolAnimationPlayer::Describe(fields);
  fields(NAMED(objectsToIgnore));
}

Ref<Clip> IvorKessaSpineSymbolAnimationPlayer::GetAnimationOnPlayer(const Skeleton& skeleton) const {
  // The text may stand anywhere in the name, but upper and lower case must match.
  const bool isStill = skeleton.Owner().name.find(objectsToIgnore) != std::string::npos;
  return isStill ? nullptr : SkeletonSymbolAnimationPlayer::GetAnimationOnPlayer(skeleton);
}

}  // namespace Games::IvrKss_5R
