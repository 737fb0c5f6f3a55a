#pragma once

#include "games/bonuses/kingstacks/KingStackShow.h"
#include "games/core/steps/DelayObject.h"

namespace Games::NmbrFrGms {

using namespace Shared;

// Frogs that stand on each other. Letters and bonus symbols have a movie, all others come alive themselves.
class NembraFGKingStackController : public KingStackShow {
 public:
  struct KingStackSpineObject {
    std::string symbolName;
    Ref<SceneObject> stackParentObject;  // seen meanwhile
    DelayObject symbolAnimationDelay;    // makes the stacked symbols move
    Ref<Clip> animationClip;
    void Describe(Fields& fields) { fields(NAMED(symbolName, stackParentObject, symbolAnimationDelay, animationClip)); }
  };

  void Describe(Fields& fields) override;

  std::vector<KingStackSpineObject> kingStackSpineObjects;

 protected:
  float ShowSymbol(const std::string& symbol) override;
};

}  // namespace Games::NmbrFrGms
