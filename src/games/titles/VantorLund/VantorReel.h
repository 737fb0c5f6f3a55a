#pragma once

#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/reels/Reel.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

namespace Games::VantorLund {

using namespace Shared;

// A singer, who may have something on him that counts by itself: the hiccups, or a bottle behind a wild.
class VantorSymbol : public Symbol {
 public:
  void Describe(Fields& fields) override;

  // What plays on the overlay, if there is one.
  Ref<SpriteSequencePlayer> SubSymbolSpriteSequencePlayer();

  Ref<SceneObject> SubSymbolOverlay;
  Ref<SymbolAnimationPlayer> SmartAnimationPlayer;

 protected:
  void OnDisabled() override;

 private:
  Ref<SpriteSequencePlayer> subSymbolSpriteSequencePlayer;
};

// A cell of the window, which turns by itself. One that lies over another cell while it sings again begins with that
// one's symbol, and leaves it its own.
class VantorReel : public Reel {
 public:
  void Describe(Fields& fields) override;

  void EnableSubSymbol(bool enable);
  // A bottle stays seen, and counts as both.
  void SetReelToWildSymbol();
  void SetReelToSymbol(const std::string& symbolID) { SpawnSymbol(0, symbolID); }

  Ref<VantorReel> baseSpinReel;  // the one below

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void SymbolSmartAnimationFinished(ISymbolAnimationPlayer&, Symbol&) {}
};

}  // namespace Games::VantorLund
