#include "TouchSlammableDelayController.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "games/core/TellEach.h"
#include "games/core/flow/StaticObjectManager.h"

namespace Games::Shared {

static const Registered<TouchSlammableDelayController> registeredTouchSlammableDelayController;
static const Registered<TouchAndButtonSlammableDelayController> registeredTouchAndButtonSlammableDelayController;
static const Registered<LinkedSlammableDelayController> registeredLinkedSlammableDelayController;

bool TapArea::WasTapped() const {
  if (!Input::Pressed()) return false;
  const auto shows = [](const Camera* camera) {
    return camera && camera->Running() && camera->PixelRect().Contains(Input::Position());
  };
  return std::any_of(inputCameras.begin(), inputCameras.end(), [&](const auto& each) { return shows(each.Get()); }) ||
         std::any_of(StaticInputCameras.begin(), StaticInputCameras.end(), [&](const std::string& name) {
           const Ref<SceneObject> holder = StaticObjectManager::GetObject(name);
           return holder && shows(holder->GetBelow<Camera>());
         });
}

void TouchSlammableDelayController::Describe(Fields& fields) {
  SlammableDelayController::Describe(fields);
  fields("inputCameras", taps.inputCameras);
  fields("StaticInputCameras", taps.StaticInputCameras);
}

void TouchSlammableDelayController::Update() {
  if (taps.WasTapped()) Slam();
}

void TouchAndButtonSlammableDelayController::Describe(Fields& fields) {
  ButtonSlammableDelayController::Describe(fields);
  fields("inputCameras", taps.inputCameras);
  fields("StaticInputCameras", taps.StaticInputCameras);
  fields(NAMED(delayInputByFrame));
}

void TouchAndButtonSlammableDelayController::Update() {
  slamInputReceived |= slamButtonSetup && slamEnabled && taps.WasTapped();
}

void TouchAndButtonSlammableDelayController::LateUpdate() {
  if (!std::exchange(slamInputReceived, false)) return;
  if (delayInputByFrame) {
    StartRoutine(SlamNextFrame());
  } else {
    Slam();
  }
}

Routine TouchAndButtonSlammableDelayController::SlamNextFrame() {
  co_await NextFrame();
  Slam();
}

void LinkedSlammableDelayController::Describe(Fields& fields) {
  TouchAndButtonSlammableDelayController::Describe(fields);
  fields(NAMED(futureDelaysToSlam));
}

void LinkedSlammableDelayController::SetPendingSlam() {
  if (SequenceRunning()) {
    Slam();
  } else {
    pendingSlam = true;
  }
}

void LinkedSlammableDelayController::Slam() {
  pendingSlam = false;
  TellEach(futureDelaysToSlam, "Slam", [](LinkedSlammableDelayController& later) { later.SetPendingSlam(); });
  TouchAndButtonSlammableDelayController::Slam();
}

void LinkedSlammableDelayController::PerformDelayAction(const DelayCallback& delayFinished) {
  TouchAndButtonSlammableDelayController::PerformDelayAction(delayFinished);
  if (pendingSlam) Slam();
}

void LinkedSlammableDelayController::InterruptReset(bool callDelayFinished) {
  pendingSlam = false;
  TouchAndButtonSlammableDelayController::InterruptReset(callDelayFinished);
}

}  // namespace Games::Shared
