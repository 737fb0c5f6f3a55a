#pragma once

#include "SpriteSequencePlayer.h"
#include "games/core/media/animation/DelayedAnimationBase.h"

namespace Games::Shared {

// A step that plays one flip-book of a player.
class DelayedSpriteSequencePlayer : public DelayedAnimationBase {
 public:
  void Describe(Fields& fields) override;

  Ref<SpriteSequencePlayer> spritePlayer;
  Ref<SpriteSequence> spriteSequence;

 protected:
  bool Loop() const override { return spriteSequence->loop; }
  float Duration() const override { return spriteSequence->Duration(); }
  bool IsPlaying() const override { return spritePlayer->IsPlaying(spriteSequence); }
  bool PlayBackwards() const override { return false; }
  bool PlayAnimation() override { return spritePlayer->Play(spriteSequence); }
  void StopAnimation() override { spritePlayer->Stop(); }
  bool EnsureAnimationPresent() override;
  void PlayFirstFrame() override { spritePlayer->HoldFrame(spriteSequence, 0); }
  void PlayLastFrame() override;
};

}  // namespace Games::Shared
