#pragma once

#include "GrizzelThrummController.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Fennoway_5R {

// The first flip-book below an object, also where that is switched off.
Ref<SpriteSequencePlayer> PlayerBelow(const SceneObject& object);
// All pictures look to the right.
void LookLeft(const Ref<SpriteSequencePlayer>& player, bool left);

// The two cows take a step from their cells to the next ones, one after the other, while all cells turn. Who leaves the
// barn, or comes home, has a step of its own for it. Each cell has a cow that can walk away from there. She is seen
// from the start of her cell until the new one has landed.
class GrizzelThrummMoveDelay : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override { ResetThrumms(); }

  Ref<GrizzelThrummController> grizzelThrummController;
  Ref<Clip> moveLeftClip, moveRightClip, moveUpClip, moveDownClip;
  Ref<Clip> moveLeftDownClip, moveLeftUpClip, moveRightDownClip, moveRightUpClip;
  Ref<SpriteSequence> leftSequence, rightSequence, upSequence, downSequence;
  DelayObject introDelay, outroDelay, movementAudioDelay;
  std::vector<Ref<ClipPlayer>> grizzelThrummReels;  // the cow of each cell

 protected:
  void OnStarted() override;
  void Perform() override { PlayMovement(true); }
  void Rest() override;

 private:
  struct Movement {
    Ref<Clip> clip;
    Ref<SpriteSequence> sequence;
    bool isToTheLeft = false;
  };
  Movement MovementTo(GrizzelDirection direction) const;

  void PlayMovement(bool isWx);
  void PlayWyMovement() { PlayMovement(false); }
  void PlayMovementClip(int reel, GrizzelDirection direction, const Event<>& callback, bool playAudio);
  Routine WaitForAnimation(float duration, Ref<SpriteSequencePlayer> player, Event<> callback);
  void Run(const DelayObject& step, const Event<>& callback);

  void EndMovement(int reel, GrizzelDirection direction, bool isOutro);
  void SnapMovementToEnd(int reel, GrizzelDirection direction);
  void OnReelSpinStarted(int reel);
  void ResetThrumm(int thrummIndex);
  void ResetThrumms();
  bool Has(int reel) const { return reel >= 0 && reel < static_cast<int>(grizzelThrummReels.size()); }

  std::vector<Ref<SpriteSequencePlayer>> grizzelThrummPlayers;
  DelayObject subDelay;
  bool animationComplete = false;
  bool audioComplete = false;
};

}  // namespace Games::Fennoway_5R
