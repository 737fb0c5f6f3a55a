#pragma once

#include "engine/Engine.h"
#include "integration/games/GameLocation.h"

namespace Vorq::Casino {

// Shows what fits where in the game the player is.
class GameLocationContextualComponent : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(gameLocationStrings, gameLocationAssets)); }

  // A place for which there is nothing changes nothing.
  void ConfigureForGameLocation(Integration::GameLocation location);

 private:
  std::vector<std::string> gameLocationStrings;  // "FreeGames", in the order of their views
  std::vector<Ref<SceneObject>> gameLocationAssets;
};

}  // namespace Vorq::Casino
