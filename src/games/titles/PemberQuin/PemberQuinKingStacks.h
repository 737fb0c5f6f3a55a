#pragma once

#include "games/bonuses/kingstacks/KingStackPresentation.h"
#include "games/core/steps/DelayObject.h"

// Reels full of one symbol hang as one picture, in a frame of its colour.
namespace Games::PemberQuin {

using namespace Shared;

// The frame for so many reels, from that one on.
class PemberQuinKingStackFrameComponents : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(stackSize, startingReel, animationComponent, animation)); }

  // Takes the colour with which that clip ends. Tells how many seconds it takes to hang, or -1.
  float Play(const Ref<Clip>& colorAnimation);
  void Stop();

  int stackSize = 0, startingReel = 0;
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> animation;
};

// The pictures of one symbol.
class PemberQuinKingStackAnimationComponent : public Component {
 public:
  struct SymbolStackAnimation {
    int stackSize = 0;  // below 1 it goes with every width
    Ref<ClipPlayer> animationComponent;
    Ref<Clip> animation;
    void Describe(Fields& fields) { fields(NAMED(stackSize, animationComponent, animation)); }
  };

  void Describe(Fields& fields) override;

  // Tells how many seconds it takes, or -1 when there is nothing to be seen.
  float Play(int stackSize, int startingReelIndex);
  void Stop();
  void Cleanup();
  bool IsPlaying() const { return playingStackSize >= 0; }

  std::string symbolName;
  std::vector<SymbolStackAnimation> animations;
  Ref<Clip> frameColorAnimation;
  DelayObject audio;
  std::vector<Ref<PemberQuinKingStackFrameComponents>> frames;

 private:
  std::vector<SymbolStackAnimation> AnimationsFor(int stackSize) const;

  Ref<PemberQuinKingStackFrameComponents> activeFrame;
  int playingStackSize = -1;
};

// Hangs the picture, while the symbols below it make way. It waits for both.
class PemberQuinKingStackAnimations : public KingStackAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<IReelContainer> reelContainer;
  std::vector<Ref<PemberQuinKingStackAnimationComponent>> kingStackAnimations;
  std::vector<Ref<SymbolAnimationHolder>> symbolAnimations;

 protected:
  void PlayKingStack(const KingStackInfo& info) override;
  void StopKingStack() override;

 private:
  void MakeWay(const KingStackInfo& info);
  void SymbolIsAway(ISymbolAnimationPlayer& player, Symbol& symbol);
  Routine Hang(Ref<PemberQuinKingStackAnimationComponent> picture, KingStackInfo info);
  void CheckEnd();

  Ref<PemberQuinKingStackAnimationComponent> activeStackAnimation;
  std::vector<std::pair<Ref<Symbol>, Ref<SymbolAnimationHolder>>> activeSymbolAnimations;
  bool isStarting = false;  // some are over before others have begun
};

// The server's stack begins with the symbol that stands there, instead of before it.
class PemberQuinKingStackedReel : public KingStackReel {
 protected:
  void InsertSymbols(const KingStackInsertionInfo& stack, std::vector<std::string>& kingStackedStrip) const override;
};

}  // namespace Games::PemberQuin
