#pragma once

#include "MassiveWaysSymbol.h"
#include "games/core/wins/symbols/SkeletonSymbolAnimationPlayer.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

// How symbols move whose size changes with the height of their reel: a small one has to leap more to be seen.
namespace Games::Shared {

class MassiveWaysSymbolAnimationPlayer : public SymbolAnimationPlayer {
 public:
  void Describe(Fields& fields) override;

  using SymbolAnimationPlayer::PerformAnimation;
  void PerformAnimation(Symbol& symbol) override;
  void BasicStopAnimation(Symbol& symbol) override;

  // On a reel with one row, with two, and so on.
  std::vector<Ref<Clip>> massiveWaysSymbolAnimations;
  std::vector<Ref<Clip>> massiveWaysResetAnimations;

 private:
  void ChooseClipsFor(const Symbol& symbol);
};

// The name of the animation has "{0}" where the height stands: "Jump{0}" is "Jump5" on a reel with five rows.
class MassiveWaysSpineSymbolAnimationPlayer : public SkeletonSymbolAnimationPlayer {
 public:
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

 protected:
  Ref<Clip> GetAnimationOnPlayer(const Skeleton& skeleton) const override {
    return GetAnimationOnPlayer(skeleton, reelHeight);
  }
  virtual Ref<Clip> GetAnimationOnPlayer(const Skeleton& skeleton, int reelHeight) const;

 private:
  // False for a symbol of another kind.
  bool TakeHeightOf(const Symbol& symbol);

  int reelHeight = 0;  // of the symbol that is asked for
};

}  // namespace Games::Shared
