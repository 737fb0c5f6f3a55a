#pragma once

#include "ISymbolAnimationPlayer.h"
#include "engine/animation/Skeleton.h"

namespace Games::Shared {

// Brings symbols to life that are figures: each skeleton of a symbol plays its animation of that name.
class SkeletonSymbolAnimationPlayer : public Component, public virtual ISymbolAnimationPlayer {
 public:
  enum class LoopMode { UseAnim, Loop, NoLoop };          // the first leaves it to the skeleton
  enum class ResetMode { Empty, FirstFrame, LastFrame };  // how a stopped figure stands; the first as it was set up

  void Describe(Fields& fields) override;

  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override;
  void StopAnimation(Symbol& symbol) override;

  std::string animationStateName = "animation";
  std::string animationObjectName;  // of the only skeleton that plays; empty means all
  LoopMode loopMode = LoopMode::UseAnim;
  ResetMode resetMode = ResetMode::Empty;
  bool toggleSkeletonObjectActive = false;  // the figure is seen only while it plays

 protected:
  virtual Ref<Clip> GetAnimationOnPlayer(const Skeleton& skeleton) const;
  virtual Routine WaitForSkeletonAnimation(Ref<Skeleton> skeleton, Ref<Clip> animation, Ref<Symbol> symbol,
                                           SymbolAnimationCallback complete);

  // What a moving symbol still waits for.
  struct Wait {
    Ref<Symbol> symbol;
    Ref<Skeleton> skeleton;
    RoutineHandle routine;
    SymbolAnimationCallback complete;
  };
  std::vector<Wait> activeWaits;

 private:
  // False when there is nothing to play, or nobody who could wait for its end.
  bool Play(Skeleton& skeleton, Symbol& symbol, const SymbolAnimationCallback& complete);
  void Reset(Skeleton& skeleton) const;
};

}  // namespace Games::Shared
