/*
 * Declares a chip that can shrink under a king stack and fade in again, with the two steps that
 * drive it. Both steps reach the chip through MoveChip and hand it a callback. The chip passes
 * that on to the delay it plays, or calls it at once when there is nothing to play.
 */
#pragma once

#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/bonuses/matchthree/ChipSteps.h"

// Chips make room where low symbols cover all reels, and come back afterwards.
namespace Games::JorvaneSafari_5R {

using namespace Shared;

class JVSMatch3OverlayChip : public Match3OverlayChip {
 public:
  void Describe(Fields& fields) override;
  void OnSpawn(SceneObject& symbol, const std::string& overlayName, bool instant, bool slammed) override;

  void FadeOutKingStack(const DelayCallback& shrinkFinished);
  void FadeInKingStack(const DelayCallback& fadeFinished);

  // The Dim ones play while JackpotAvailable() is false.
  DelayObject kingStackShrinkDelay, kingStackDimShrinkDelay;
  DelayObject kingStackFadeInDelay, kingStackDimFadeInDelay;

 protected:
  void OnDisabled() override;

 private:
  // True from FadeOutKingStack to FadeInKingStack. A new spawn or a disabled chip clears it.
  bool isFaded = false;
};

// The others shrink on wins, as always.
class JVSShrinkOverlayChips : public DelayedShrinkOverlayChips {
 protected:
  void MoveChip(Match3OverlayChip& chip, const SymbolLocation& location, const DelayCallback& done) override;
};

class JVSFadeInOverlayChips : public ChipsOutOfTheWay {
 public:
  JVSFadeInOverlayChips() { waitForAnimation = false; }

 protected:
  bool Concerns(const SymbolLocation& location) const override;
  void MoveChip(Match3OverlayChip& chip, const SymbolLocation&, const DelayCallback& done) override;
};

}  // namespace Games::JorvaneSafari_5R
