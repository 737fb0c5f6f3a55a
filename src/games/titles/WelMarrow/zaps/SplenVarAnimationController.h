#pragma once

#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

using namespace Shared;

// The ghost over the reels. It giggles until it is told to zap them, and leaves with a flash.
class SplenVarAnimationController : public Step {
 public:
  void Describe(Fields& fields) override;

  virtual void PlayZap();

  Ref<SpriteSequencePlayer> spriteSequencePlayer;
  Ref<SpriteSequence> loop, zap1, zap2;
  Ref<SceneObject> whiteScreen;
  std::vector<Ref<SpriteSequence>> randomSequences;  // one after another, until it zaps

 protected:
  void OnCreated() override { randomSequences = {loop}; }
  void Perform() override { LoopRandomSequence(); }
  void Rest() override;

  virtual void LoopRandomSequence();
  virtual void ZapOneComplete();
  virtual void FinishSequence() { Finish(); }

 private:
  // A ghost without pictures has nothing to wait for.
  void PlayOrEnd(const Ref<SpriteSequence>& sequence, void (SplenVarAnimationController::*next)());
  Routine Flash();
};

}  // namespace Games::WelMarrow
