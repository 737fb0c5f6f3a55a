#pragma once

#include "UVXOverlay.h"
#include "games/bonuses/overlays/OverlaySymbol.h"

namespace Games::UmbrvXlo {

// The part of a symbol that carries coins. It also knows how the symbol looks when a wild that has jumped there scrolls
// away with the reel.
class UVXOverlaySymbol : public OverlaySymbol {
 public:
  void Describe(Fields& fields) override;

  void OnSpawn() override;
  // Shows the symbol that a jumped wild has hidden, in the wild's colours.
  void SpinOff();
  void SwapToGoldSprite();

  int Reel() const { return reel; }
  int Row() const { return row; }
  void SetPosition(int newReel, int newRow) { reel = newReel, row = newRow; }
  bool IsAt(int atReel, int atRow) const { return reel == atReel && row == atRow; }
  Ref<UVXOverlay> GetOverlayObject() const { return OverlayObject().As<UVXOverlay>(); }

  Ref<SpriteRenderer> spriteRenderer;
  Ref<Sprite> originalSymbolSprite, jumpingWildSpinOffSprite;

 private:
  int reel = -1;
  int row = -1;
};

}  // namespace Games::UmbrvXlo
