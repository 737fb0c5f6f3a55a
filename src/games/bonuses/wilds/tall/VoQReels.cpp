#include "VoQReels.h"

namespace Games::Shared {

static const Registered<VoQReel> registeredVoQReel;
static const Registered<VoQReel_Gen2> registeredVoQReel_Gen2;

static const std::string upper = "WX", lower = "WY";

// The half that comes in second is never seen without the first one. Where the first one has just come in, above or
// below the window, a final symbol takes its place.
void VoQReel::SetReelSpliceStop(int location) {
  ParticleReel::SetReelSpliceStop(location);
  const int length = static_cast<int>(reelStrip.size()), step = Forward() ? 1 : -1;
  const auto& [first, second] = Forward() ? std::tie(lower, upper) : std::tie(upper, lower);
  const int entrance = Forward() ? 0 : MountPoints() - 1;
  if (OnStrip(reelSpliceStop - symbolMountStopIndex + entrance) == first) {
    reelSpliceStop = (location + step + length) % length;
  }
  if (splicedReelSymbols.empty()) return;
  std::string& next = Forward() ? splicedReelSymbols.back() : splicedReelSymbols.front();
  const int other = AdjustedReelStop() - symbolMountStopIndex + 8;
  for (int i = 0; i < length && (next == second || (i > 0 && next == first)); ++i) next = OnStrip(other + i);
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
