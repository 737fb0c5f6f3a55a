#include "VoQReels.h"

namespace Games::Shared {

static const Registered<VoQReel> registeredVoQReel;
static const Registered<VoQReel_Gen2> registeredVoQReel_Gen2;

static const std::string upper = "WX", lower = "WY";

void VoQReel::SetReelSpliceStop(int displayingReelStop) {
  ParticleReel::SetReelSpliceStop(displayingReelStop);
  const int length = static_cast<int>(reelStrip.size());
  if (OnStrip(reelSpliceStop - symbolMountStopIndex) == lower) {
    reelSpliceStop = (displayingReelStop + length - 1) % length;
  }
  if (!splicedReelSymbols.empty() && splicedReelSymbols.back() == upper) {
    splicedReelSymbols.back() = OnStrip(AdjustedReelStop() + 8);
  }
}

void VoQReel_Gen2::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(reelParticles));
}

void VoQReel_Gen2::SpawnSpinningSymbol(MountedSymbol& mount) {
  previousSymbolSpawnReelStripIndex = nextSymbolSpawnReelStripIndex;
  Reel::SpawnSpinningSymbol(mount);
}

void VoQReel_Gen2::StartReelSplice() {
  if (!Is(reelState, ReelState::Spinning) || !reelStopIndexSet) return;
  const int previous = previousSymbolSpawnReelStripIndex, back = Forward() ? -1 : 1;
  const int next = GetSafeReelStripIndex(reelStopIndex + ReelHeight() - 1);
  MountedSymbol* const top = GetSymbolMount(minMountIndex);
  const std::string last = reelStrip[GetSafeReelStripIndex(previous)];
  if (top && reelStrip[next] == upper && last != lower) {
    // Its lower half goes before it.
    MountedSymbol* const below = GetSymbolMount(minMountIndex + 1);
    if (last == upper && below) SpawnSymbol(*below, previous + back);
    previousSymbolSpawnReelStripIndex = GetSafeReelStripIndex(next - back);
    top->symbolReelStripIndex = -1;
    SpawnSymbol(*top, lower);
  } else if (top && last == lower && reelStrip[next] != upper) {
    SpawnSymbol(*top, previous + 2 * back);  // what stands behind both halves
  }
  Reel::StartReelSplice();
}

}  // namespace Games::Shared
