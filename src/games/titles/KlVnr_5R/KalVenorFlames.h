#pragma once

#include "engine/Engine.h"
#include "games/bonuses/overlays/IOverlayData.h"
#include "games/core/media/AudioHolder.h"

namespace Games::KlVnr_5R {

// Whether a wild lay in a place before the spin, and does after it.
enum WildStatus { None = 0, OldWild = 1, NewWild = 2, BothWild = OldWild | NewWild };
using WildGrid = std::vector<std::vector<int>>;  // [reel][row]

// Flames that run along the edges where a new wild touches another one. Those beside the reels run up and down, the
// others burn between two reels.
class KalVenorFlames : public Component {
 public:
  // The flames of one edge, from the top.
  struct FlameSpawn {
    std::vector<Ref<ClipPlayer>> spawns;
    void Describe(Fields& fields) { fields(NAMED(spawns)); }
  };

  void Describe(Fields& fields) override;

  // Over at once where no wilds touch.
  Routine HandleFlameSpawns(Counted<Shared::IOverlayDataParameters> wilds, WildGrid status);
  void HideFlameSpawns();

  // Both are found below "Vertical" and "Horizontal" when they are not listed.
  std::vector<FlameSpawn> verticalSpawns, horizontalSpawns;
  std::string spawnUpFormat = "{0}_Up", spawnDownFormat = "{0}_Down";
  Ref<Clip> horizontalFadeOutClip;
  Ref<Shared::AudioHolder> flameSpawnSound;

 protected:
  void OnCreated() override;

 private:
  using Flames = std::vector<Ref<ClipPlayer>>;

  void SetupSpawns();
  // Each burns once.
  static Ref<ClipPlayer> GetSpawn(const std::vector<FlameSpawn>& edges, int edge, int place, Flames& used);
  void Run(int reel, int boundary, const std::string& format, Flames& used) const;
};

}  // namespace Games::KlVnr_5R
