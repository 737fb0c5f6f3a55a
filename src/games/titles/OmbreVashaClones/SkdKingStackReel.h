#pragma once

#include "games/bonuses/kingstacks/KingStackReel.h"

namespace Games::OmbreVashaClones {

// A reel with stacks and orbs. It tells each orb for which place it stands, so that it shows what it is worth.
class SkdKingStackReel : public Shared::KingStackReel {
 protected:
  using KingStackReel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) override;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;
};

}  // namespace Games::OmbreVashaClones
