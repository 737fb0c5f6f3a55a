#pragma once

#include "MarkData.h"
#include "games/core/media/animation/AnimationPlayers.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"

namespace Games::Shared {

// Lights up the reels whose marks have won a jackpot, until the next spin.
class JackpotCelebration : public Component {
 public:
  // The light around one reel. It comes with a flip-book, stays with one clip and goes with another.
  class ReelEffect {
   public:
    ReelEffect() = default;
    ReelEffect(Ref<ClipPlayer> animation, std::string idleClipName, std::string outroClipName,
               Ref<SpriteSequencePlayer> introSequence);
    void Describe(Fields& fields);

    void StartCelebration();
    float StopCelebration() const;  // how many seconds it needs to go
    void ResetCelebration();        // it is gone at once
    void ActivateOutline();         // it is there at once
    void OnOutroComplete();
    bool IsActive() const { return animation && animation->Owner().ActiveInScene(); }

    Ref<ClipPlayer> animation;
    std::string idleClipName, outroClipName;
    Ref<SpriteSequencePlayer> introSequence;
    bool Celebrating = false;

   private:
    void Prepare();

    // As the scenes of games list it.
    Ref<AnimationPlayer> animationPlayer;
    Ref<Clip> idleClip, outroClip;
  };

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder, celebrationStartDelay)); }

  virtual void Play();
  virtual float Stop() { return std::exchange(celebrating, false) ? StopCelebration() : Forget(); }
  virtual void StartCelebration();
  virtual float StopCelebration();
  virtual void ResetCelebration();
  // For who comes back to a game that has just paid it. False when it hasn't.
  virtual bool ActivateOutline();

  Ref<JackpotMarkData> dataForwarder;
  float celebrationStartDelay = 0.625f;
  std::vector<ReelEffect> reelEffects;

 protected:
  void OnDisabled() override { ResetCelebration(); }
  virtual Routine StartCelebrationDelay();
  // With each reel that has a light and a mark that counts.
  void ForWinners(void (ReelEffect::*what)());

  bool celebrating = false;

 private:
  float Forget();
  Routine WaitForOutro(float seconds, size_t reel);

  RoutineHandle beginning;
};

}  // namespace Games::Shared
