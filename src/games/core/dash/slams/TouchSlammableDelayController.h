#pragma once

#include "ButtonSlammableDelayController.h"
#include "games/core/steps/ICleanup.h"

namespace Games::Shared {

// The part of the screen in which a tap ends a sequence: the pictures of these cameras.
struct TapArea {
  bool WasTapped() const;

  std::vector<Ref<Camera>> inputCameras;
  std::vector<std::string> StaticInputCameras;  // those of other scenes, by the names of the objects that hold them
};

// Ends with a tap on the game.
class TouchSlammableDelayController : public SlammableDelayController {
 public:
  void Describe(Fields& fields) override;

  TapArea taps;

 protected:
  void Update() override;
};

// Ends with a tap on the game or with a button.
class TouchAndButtonSlammableDelayController : public ButtonSlammableDelayController {
 public:
  void Describe(Fields& fields) override;

  TapArea taps;
  bool delayInputByFrame = false;  // what else the tap does comes first

 protected:
  void Update() override;
  void LateUpdate() override;

 private:
  Routine SlamNextFrame();

  bool slamInputReceived = false;
};

// Being slammed, it also slams what comes later in the same presentation: the player wants to see none of it.
class LinkedSlammableDelayController : public TouchAndButtonSlammableDelayController, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Slam() override;
  // Now, or as soon as it starts.
  void SetPendingSlam();
  void Cleanup() override { pendingSlam = false; }

  std::vector<Ref<LinkedSlammableDelayController>> futureDelaysToSlam;

 private:
  bool pendingSlam = false;
};

}  // namespace Games::Shared
