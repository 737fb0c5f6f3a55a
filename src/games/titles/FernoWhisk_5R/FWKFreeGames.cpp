/*
 * Shows what free games are on offer, lets the player spin the wheel for them and reads what they
 * paid. The cards are filled from the offer that matches the number of initiations. The wheel goes
 * from Idle to Held when it is grabbed and to Spinning when it is let go or the button is pressed;
 * it then turns by its own speed until the server's answer names the stop and FWKWheel takes over.
 * A refused spin leads back to Idle, and a finished one goes through the flash before the step
 * ends.
 */
#include "FWKFreeGames.h"

#include "base/commands/play/Machines.h"
#include "engine/input/Collider2D.h"
#include "engine/input/Input.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/INetworkManager.h"

namespace Games::FernoWhisk_5R {

using namespace DataForwarderUtility;

static const Registered<FWKFreeGamesChoiceValueController> registeredFWKFreeGamesChoiceValueController;
static const Registered<FWKDelayedFreeGamesWheelSpin> registeredFWKDelayedFreeGamesWheelSpin;
static const Registered<FWKFreeGamesParametersForwarder> registeredFWKFreeGamesParametersForwarder;

// The cards

void FWKFreeGamesChoiceValueController::Describe(Fields& fields) {
  fields(NAMED(initiationsDataForwarder, bonusChoiceValuesForwarder, firstChoiceTextAreas,
               secondChoiceFreeGamesTextAreas, secondChoiceMultiplierTextAreas, freeGamesChoiceGameObjects,
               multiplierChoiceGameObjects));
}

void FWKFreeGamesChoiceValueController::OnStarted() {
  initiations.Listen(*this, initiationsDataForwarder, "Initiations");
  if (!bonusChoiceValuesForwarder) return;
  // Values that came before this step started are taken at once; later ones arrive through the
  // event.
  TakeValues(bonusChoiceValuesForwarder->LastData());
  bonusChoiceValuesForwarder->onDataReceived.Add(this, &FWKFreeGamesChoiceValueController::TakeValues);
}

void FWKFreeGamesChoiceValueController::TakeValues(const ForwarderData& data) {
  // Data without BonusChoiceData leaves the earlier offers in place.
  if (auto values = data.FetchData<std::vector<INetworkData>>("BonusChoiceData")) {
    bonusChoiceValues = std::move(*values);
  }
}

void FWKFreeGamesChoiceValueController::SetTextAreas() {
  // An offer matches by the first of its InitiatingValues. One with an empty list is passed over,
  // since front() needs an entry.
  const auto offer = std::ranges::find_if(bonusChoiceValues, [this](const INetworkData& each) {
    const INetworkData bids = Find(each, "InitiatingValues", DataType::IntArray);
    const std::vector<int> counts = bids ? bids.GetIntArrayData() : std::vector<int>();
    return !counts.empty() && counts.front() == initiations;
  });
  if (initiations < 1 || offer == bonusChoiceValues.end()) return;
  const INetworkData choices = (*offer)["Choices"];
  // A choice beyond the list or a value that is no int leaves the label as it was. The unit is put
  // behind the number, so a multiplier of 2 is written as "2X".
  const auto write = [&](const std::vector<Ref<Label>>& texts, int choice, const char* what, const char* unit = "") {
    const INetworkData number = choice < choices.ChildCount() ? choices[choice][what] : nullptr;
    if (Is(number, DataType::Int)) WriteInto(texts, FormatNumber(number.GetLongData()) + unit);
  };
  write(firstChoiceTextAreas, 1, "TransitionValue");
  // With one initiation the second choice is not written, and Perform hides its cards by the same
  // limit.
  if (initiations < 2) return;
  write(secondChoiceFreeGamesTextAreas, 2, "TransitionValue");
  write(secondChoiceMultiplierTextAreas, 2, "Multiplier", "X");
}

void FWKFreeGamesChoiceValueController::Perform() {
  SetTextAreas();
  for (const Ref<SceneObject>& card : freeGamesChoiceGameObjects) {
    if (card) card->SetActive(true);
  }
  for (const Ref<SceneObject>& card : multiplierChoiceGameObjects) {
    if (card) card->SetActive(initiations > 1);
  }
  Finish();
}

// The wheel in the player's hand

void FWKDelayedFreeGamesWheelSpin::Describe(Fields& fields) {
  fields(NAMED(wheel, wheelTransform, wheelPointerCollider, cameras, roundsWheelParametersForwarder, wheelSpunDelay,
               wheelFlashAnimationDelay, dashButton));
}

void FWKDelayedFreeGamesWheelSpin::OnStarted() {
  wheel->WheelSpinComplete.Add(this, &FWKDelayedFreeGamesWheelSpin::OnWheelSpinComplete);
  roundsWheelParametersForwarder->DataReceived.Add(this, &FWKDelayedFreeGamesWheelSpin::OnWheelParametersReceived);
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerErrorEvent.Add(this, &FWKDelayedFreeGamesWheelSpin::Refused);
  // The wheel may have no detector; HearPlayer checks for that, and the button can still spin it.
  mouseClickDetector = wheelTransform->Get<MouseClickDetector>();
}

void FWKDelayedFreeGamesWheelSpin::HearButton(void (FWKDelayedFreeGamesWheelSpin::*pressed)(const std::string&),
                                              bool hear) {
  if (!dashButton) return;
  // The handler is removed before it is added, so that switching on twice does not make one press
  // count twice.
  dashButton->ButtonPressed.Remove(this, pressed);
  if (hear) dashButton->ButtonPressed.Add(this, pressed);
  dashButton->SwitchOn(hear);
}

void FWKDelayedFreeGamesWheelSpin::HearPlayer(bool hear) {
  isOffered = hear;
  if (Collider2D* const face = wheelTransform->Get<Collider2D>()) face->SwitchOn(hear);
  if (mouseClickDetector) {
    mouseClickDetector->MouseDownEvent.Remove(this, &FWKDelayedFreeGamesWheelSpin::OnWheelGrabbed);
    mouseClickDetector->MouseUpEvent.Remove(this, &FWKDelayedFreeGamesWheelSpin::OnWheelReleased);
    if (hear) {
      mouseClickDetector->MouseDownEvent.Add(this, &FWKDelayedFreeGamesWheelSpin::OnWheelGrabbed);
      mouseClickDetector->MouseUpEvent.Add(this, &FWKDelayedFreeGamesWheelSpin::OnWheelReleased);
    }
  }
  HearButton(&FWKDelayedFreeGamesWheelSpin::OnSpinButtonPressed, hear);
}

void FWKDelayedFreeGamesWheelSpin::EnableWheel() {
  // Everything left from the last spin is cleared before the player is heard, since a touch is
  // taken only in the Idle state and an old speed would count as a new fling.
  spinButtonTouchState = TouchState::Idle;
  rotationSpeed = 0;
  spinButtonRotating = false;
  handSpeed.Reset();
  HearPlayer(true);
}

void FWKDelayedFreeGamesWheelSpin::DisableWheel() { HearPlayer(false); }

void FWKDelayedFreeGamesWheelSpin::OnWheelGrabbed() {
  if (!GameLoadUtility::GameHasControl()) return;
  if (wheelPointerCollider) wheelPointerCollider->isSolid = true;
  if (spinButtonTouchState != TouchState::Idle) return;
  // The first frame of a new grip must have no earlier direction, or the wheel would jump by the
  // angle between two separate touches.
  toFingerLastFrame.reset();
  spinButtonTouchState = TouchState::Held;
}

// Whoever has only touched it has pressed a button.
void FWKDelayedFreeGamesWheelSpin::OnWheelReleased() {
  // Letting go and pressing the button both end here. Once the wheel is spinning, further calls
  // are dropped, so one offer sends one spin.
  const bool hasSpun = spinButtonTouchState == TouchState::Spinning || spinButtonTouchState == TouchState::Stopped;
  if (hasSpun || !GameLoadUtility::GameHasControl()) return;
  static constexpr float atRest = 1;
  // The remainder brings the angle to between -180 and 180, so 359.5 becomes -0.5 and counts as at
  // rest. A slow wheel that was dragged further than a degree is still treated as flung.
  const float angle = std::remainder(wheelTransform->LocalAngles().z, 360.0f);
  buttonSpin = std::abs(rotationSpeed) < 1 && std::abs(angle) < atRest;
  DisableWheel();
  spinButtonTouchState = TouchState::Spinning;
  releasedRotation = rotationSpeed < 0 ? Shared::WheelRotation::CounterClockwise : Shared::WheelRotation::Clockwise;
  PowerHitFlows::Forget();
  // This is set before the request is sent, because an answer is ignored while it is false.
  awaitsReply = true;
  GameController::Instance()->RequestManager().SendSpin();
  wheelSpunDelay->PerformDelayAction({});
}

void FWKDelayedFreeGamesWheelSpin::FixedUpdate() {
  if (spinButtonTouchState == TouchState::Held) {
    FollowFinger();
  } else {
    toFingerLastFrame.reset();
  }
}

void FWKDelayedFreeGamesWheelSpin::Update() {
  // A wheel that was never dragged stays still here until it lands. One with a speed of 90 turns
  // 1.8 degrees in a frame of 0.02 seconds.
  if (spinButtonTouchState == TouchState::Spinning && spinButtonRotating) Turn(rotationSpeed * Clock::FrameTime());
}

void FWKDelayedFreeGamesWheelSpin::Turn(float degrees) {
  glm::vec3 angles = wheelTransform->LocalAngles();
  // Angles are kept between -180 and 180: 170 and another 20 degrees make -170.
  angles.z = std::remainder(angles.z + degrees, 360.0f);
  wheelTransform->SetLocalAngles(angles);
}

void FWKDelayedFreeGamesWheelSpin::FollowFinger() {
  // The search runs from the back, so the last running camera wins.
  const auto running =
      std::ranges::find_if(cameras.rbegin(), cameras.rend(), [](const auto& each) { return each && each->Running(); });
  const Camera* const camera = running != cameras.rend() ? running->Get() : Camera::Main();
  const glm::vec2 finger = Input::Position();
  // A finger outside the picture is skipped without forgetting the last direction, so the wheel
  // catches up when it returns.
  if (!camera || !camera->PixelRect().Contains(finger)) return;
  const glm::vec2 away = camera->ScreenToWorld({finger, 0}) - wheelTransform->WorldPosition();
  // At the very centre there is no direction, and normalizing a zero vector would give no usable
  // numbers.
  if (away == glm::vec2(0)) return;
  const glm::vec2 toFinger = glm::normalize(away);
  const std::optional<glm::vec2> before = std::exchange(toFingerLastFrame, toFinger);
  if (!before) return;
  // The cross and dot products give the signed angle between the two directions. From (1, 0) to
  // (0, 1) they are 1 and 0, which makes 90 degrees, turned to -90 by the minus sign.
  const float counterclockwise = before->x * toFinger.y - before->y * toFinger.x;
  const float angle = -glm::degrees(std::atan2(counterclockwise, glm::dot(*before, toFinger)));
  rotationSpeed = handSpeed.After(angle);
  spinButtonRotating = true;
  Turn(angle);
}

// It stops

void FWKDelayedFreeGamesWheelSpin::OnWheelParametersReceived(const IWheelBonusParameters& parameters) {
  // The flag is cleared as it is read, so one release takes one answer. Parameters that arrive
  // outside a spin leave it alone.
  if (spinButtonTouchState != TouchState::Spinning || !std::exchange(awaitsReply, false)) return;
  // The first wedge of the first round names the stop; without one the index of the parameters
  // themselves is used.
  const bool hasWedge = !parameters.RoundData.empty() && !parameters.RoundData.front().empty();
  wheelStopIndex = hasWedge ? parameters.RoundData.front().front().WheelStopIndex : parameters.WheelStopIndex;
  // Until the game has control the wheel simply turns on as before.
  GameLoadUtility::RunAfterGameReceivesControl({this, &FWKDelayedFreeGamesWheelSpin::Land});
}

void FWKDelayedFreeGamesWheelSpin::Land() {
  // Update must stop turning the wheel before FWKWheel moves it, or both would change the same
  // angle.
  spinButtonRotating = false;
  if (std::exchange(buttonSpin, false)) {
    wheel->SpinWheel(wheelStopIndex);
  } else {
    // The wheel goes on with the speed and direction of the player's hand, whereas a button spin
    // leaves both to FWKWheel.
    wheel->SpinWheel(rotationSpeed, releasedRotation, wheelStopIndex);
  }
}

// The player may spin again.
void FWKDelayedFreeGamesWheelSpin::Refused(const INetworkData& error) {
  // Errors of other commands, or those that come when no spin is awaited, must not give the player
  // the wheel again.
  if (!awaitsReply || !Integration::IsSpin(TextAt(error, "command"))) return;
  awaitsReply = false;
  wheelSpunDelay->InterruptReset(false);
  EnableWheel();
}

void FWKDelayedFreeGamesWheelSpin::OnWheelSpinComplete() {
  wheelSpunDelay->InterruptReset(true);
  // The same button now cuts the flash short. It is set before the delay begins, so that a delay
  // that ends at once still finds the handler to remove.
  HearButton(&FWKDelayedFreeGamesWheelSpin::OnFlashSlammed, true);
  wheelFlashAnimationDelay->PerformDelayAction({this, &FWKDelayedFreeGamesWheelSpin::OnFlashAnimationComplete});
}

void FWKDelayedFreeGamesWheelSpin::OnFlashAnimationComplete(IDelayElement&) {
  HearButton(&FWKDelayedFreeGamesWheelSpin::OnFlashSlammed, false);
  Finish();
}

// What they pay

bool FWKFreeGamesParametersForwarder::ExtractFreeGamesData(const INetworkData& freeGamesParameters) {
  // If the base class rejects the data, the total is left untouched and the refusal is passed on.
  if (!FreeGamesParametersForwarder::ExtractFreeGamesData(freeGamesParameters)) return false;
  currentData.TotalBonusWin = LongAt(freeGamesParameters, "TotalBonusWin");
  return true;
}

}  // namespace Games::FernoWhisk_5R
