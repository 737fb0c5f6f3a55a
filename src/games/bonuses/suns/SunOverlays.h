#pragma once

#include "games/core/data/wins/IWinData.h"
#include "games/core/media/AudioHolder.h"

namespace Games::Shared {

// What lies over one cell of the reels while the suns change the arrow there: a light, and by how much it multiplies.
class QTAOverlay : public Component {
 public:
  void Describe(Fields& fields) override;

  // These return how many seconds they take.
  float PlayScatterIntro();
  float PlayScatterLoop();
  float PlayScatterOutro();
  float PlayScatterStagger();
  float PlayMultiplierIntro();
  float PlayMultiplierLoop();
  float PlayMultiplierSequence(int multiplier, const Ref<Sprite>& sprite);
  float FinishScatterSequence(const std::string& replacementSymbol, const Ref<AudioHolder>& sound);

  // The same for who is in a hurry.
  void SlamScatter();
  void SlamMultiplier(const Ref<Sprite>& sprite);
  void ResetOverlay();

  int Column = 0;
  int Row = 0;
  Ref<SceneObject> scatterAnimationObject, multiplierAnimationObject;
  Ref<SpriteRenderer> multiplierValueSpriteRenderer;
  Ref<SpriteMask> particleSpriteMask;  // sparks within the number

 private:
  Routine LoopAndOutro(std::string replacementSymbol, Ref<AudioHolder> sound);
  void SetNumber(const Ref<Sprite>& sprite);
};

class QTAOverlayGridController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(overlays)); }

  // Empty for a cell that has none.
  Ref<QTAOverlay> GetOverlay(int column, int row) const;
  Ref<QTAOverlay> GetOverlay(const SymbolLocation& place) const { return GetOverlay(place.reel, place.row); }

  std::vector<Ref<QTAOverlay>> overlays;
};

}  // namespace Games::Shared
