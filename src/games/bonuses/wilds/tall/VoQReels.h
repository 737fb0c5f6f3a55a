#pragma once

#include "games/core/anticipation/legacy/AnticipationReelParticles.h"
#include "games/core/reels/Reel.h"

// Reels with a wild that fills two rows. On the strip its upper half is called "WX" and its lower half "WY", and
// neither is ever seen without the other: also not where the final symbols follow those that were turning.
namespace Games::Shared {

class VoQReel : public ParticleReel {
 protected:
  void SetReelSpliceStop(int location) override;
};

class VoQReel_Gen2 : public Reel, public virtual IParticleReel {
 public:
  void Describe(Fields& fields) override;
  int ParticleReelIndex() const override { return ReelIndex(); }

 protected:
  void SpawnSpinningSymbol(MountedSymbol& mount) override;
  void StartReelSplice() override;

 private:
  int previousSymbolSpawnReelStripIndex = 0;  // of the symbol that came in last
};

}  // namespace Games::Shared
