#pragma once

#include "QVXAudioPlayer.h"
#include "games/bonuses/wheels/WheelSpinButton.h"

namespace Games::SharedBonuses::QVX {

// Reminds a player who hesitates, by a message that flashes.
class QVXNagController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(preNagDelay, nagMessage, flashAnimation)); }

  // After a pause. One that runs is not begun anew.
  virtual void StartNag();
  virtual void StopNag();

  float preNagDelay = 0;  // in seconds
  Ref<ClipPlayer> nagMessage;
  Ref<Clip> flashAnimation;

 private:
  Routine PlayNag();

  bool playing = false;
};

// Tells of presses on the small rings.
class QVXMouseClickDetector : public MouseClickDetector {};

// A small copy of the three rings. The player taps or throws it, and the great ones turn.
class QVXSpinButton : public WheelSpinButton, public virtual IQVXAudioUser {
 public:
  void Describe(Fields& fields) override;
  // Also while the rings swing back.
  void OnSpinButtonPressed() override;

  Ref<SceneObject> dummyWheelMiddlePivot, dummyWheelOuterPivot;
  Ref<QVXNagController> nagController;

 protected:
  void OnStarted() override;
  void OnButtonPressed() override;

 private:
  void Rotated(float angle);
  void Grabbed();
  void LetGo();

  std::vector<glm::vec3> anglesAtRest;  // of the inner, the middle and the outer ring
};

// Offers the small rings to the player, and takes them back.
class QVXSpinScreenController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(spinButton)); }

  // Who does not touch them has them spin by themselves after a while.
  virtual void ActivateSpinButton();
  virtual void DeactivateSpinPanel();

  Ref<QVXSpinButton> spinButton;
};

}  // namespace Games::SharedBonuses::QVX
