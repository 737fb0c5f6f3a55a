#pragma once

#include "SymbolMoves.h"
#include "games/core/reels/IReelContainer.h"

namespace Games::Shared {

// Lets certain symbols move as soon as their reel lands. Each plays the first entry that names it.
template <class Player>
class ReelStopMovesBase : public SymbolMovesBase<Player> {
 public:
  void Describe(Fields& fields) override;

  Ref<SceneObject> reelContainer;
  bool smartAnimationWaitsForBounce = false;  // until the reel is at rest

 protected:
  void OnStarted() override;
  virtual void PlaySmartAnimations(int reelIndex);
  // Empty for a symbol that has none.
  virtual std::string MoveOf(const std::string& symbolName) const = 0;

  Ref<IReelContainer> reelContainerInterface;
};

class ReelStopSmartAnimation : public ReelStopMovesBase<ClipPlayer> {
 public:
  struct SmartAnimation {
    std::vector<std::string> applicableSymbols;
    Ref<Clip> animationClip;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  std::vector<SmartAnimation> smartAnimations;

 protected:
  std::string MoveOf(const std::string& symbolName) const override;
};

class ReelSmartSpriteSequence : public ReelStopMovesBase<SpriteSequencePlayer> {
 public:
  struct SmartAnimation {
    std::vector<std::string> applicableSymbols;
    std::string spriteSequenceName;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  std::vector<SmartAnimation> smartAnimations;

 protected:
  std::string MoveOf(const std::string& symbolName) const override;
};

}  // namespace Games::Shared
