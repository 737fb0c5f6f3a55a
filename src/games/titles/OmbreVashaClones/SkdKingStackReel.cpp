#include "SkdKingStackReel.h"

#include "games/bonuses/respins/wheelorbs/SkdSymbols.h"

namespace Games::OmbreVashaClones {

using Shared::SkdSymbol;

static const Registered<SkdKingStackReel> registeredSkdKingStackReel;

void SkdKingStackReel::SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) {
  KingStackReel::SpawnSymbol(mount, symbolReelStripIndex);
  if (const auto orb = mount.symbol.As<SkdSymbol>()) orb->UpdateReelStopIndex(reelIndex, symbolReelStripIndex);
}

void SkdKingStackReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  KingStackReel::SpawnSymbol(mount, symbolName);
  if (const auto orb = mount.symbol.As<SkdSymbol>()) orb->UpdateLockedSymbol(reelIndex, false);
}

}  // namespace Games::OmbreVashaClones
