/*
 * Lets the player throw two dice by dragging or with a button, has the reply say how they land,
 * and then moves them to their display places; a condition checks the total that they show.
 * Activate opens a round, ThrowDice starts the roll, FLGDDataRecieved sets the sides,
 * DieStoppedHandler waits for both dice and MoveToDisplay sends them off. waitingOnDiceData and
 * isThrown decide which input and which reply count, and diceToMonitor counts the two dice down,
 * first as they stop and then as they arrive.
 */
#include "FLGDDiceThrowController.h"

#include "games/core/dash/ButtonOnDash.h"

namespace Games::Shared {

static const Registered<FLGDDiceThrowController> registeredFLGDDiceThrowController;
static const Registered<FLGDDiceTotalCondition> registeredFLGDDiceTotalCondition;

// Nothing when the reply has no dice.
static std::optional<std::array<int, 2>> ReadDice(const ForwarderData& data) {
  const auto dice = data.FetchData<std::vector<int>>("Dice").value_or(std::vector<int>());
  return dice.size() < 2 ? std::nullopt : std::optional(std::array{dice[0], dice[1]});
}

void FLGDDiceThrowController::Describe(Fields& fields) {
  fields(NAMED(throwCollider, dragRotationAmountMax, dragVelocitySetToMaxRotate, dragRotationMaxPerSecond,
               dragAmountMinimumToThrow, die1, die2, topCollider, bottomCollider, leftCollider, rightCollider,
               diceCombinedHeight, diceCombinedWidth, endingPosition1, endingPosition2, timeBeforeDiceTranslate,
               endingTranslationTime, diceStoppedFlow, diceTumbleAudios, flgdDataForwarder,
               throwDiceButtonInputDetector, slamDiceButtonInputDetector, cameras));
}

void FLGDDiceThrowController::OnCreated() {
  if (flgdDataForwarder) flgdDataForwarder->onDataReceived.Add(this, &FLGDDiceThrowController::FLGDDataRecieved);
}

std::array<int, 2> FLGDDiceThrowController::SavedDice() const {
  constexpr std::array none{-1, -1};
  return flgdDataForwarder ? ReadDice(flgdDataForwarder->LastData()).value_or(none) : none;
}

void FLGDDiceThrowController::ForDice(void (FLGDDie::*what)()) {
  // Unary * binds tighter than .*, so this calls the method on the die itself, not on its Ref.
  // Neither die may be null.
  for (const auto& die : {die1, die2}) (*die.*what)();
}

// The player may throw

void FLGDDiceThrowController::Activate() {
  SetCameraDepths(11);
  waitingOnDiceData = true;
  isThrown = false;
  if (throwCollider) throwCollider->SwitchOn(true);
  for (const auto& die : {die1, die2}) die->EnableCollider(false);
  SetRollButton(true);
  // Chosen already here, so that the clip loaded now is the one that ThrowDice plays.
  diceThrowAudioIndex = Random::Shared().Range(0, static_cast<int>(diceTumbleAudios.size()));
  if (!diceTumbleAudios.empty()) diceTumbleAudios[diceThrowAudioIndex]->Load(false);  // it comes with the throw
}

SceneObject* FLGDDiceThrowController::WhatToTouch() const {
  return ButtonOnDash(Integration::CabinetInterface::DashButtonType::Spin);
}

void FLGDDiceThrowController::ResetController() {
  // A MoveObject still under way would otherwise go on setting the place and rotation of a die
  // after the reset.
  StopRoutines();
  StopTumbleAudio();
  SetRollButton(false);
  SetSlamDiceButton(false);
  SetCameraDepths(5);
  waitingOnDiceData = isThrown = false;
  if (throwCollider) throwCollider->SwitchOn(false);
  for (const auto& die : {die1, die2}) die->DieStopped.Remove(this, &FLGDDiceThrowController::DieStoppedHandler);
  ForDice(&FLGDDie::ResetDie);
  Owner().localPosition = {};
  dragRotationVectorCurrent = {};
  diceDragged = mouseDown = false;
}

static void TakeButton(const Ref<DashButtonSlamInputDetector>& button, bool enable, const Event<>& pressed) {
  if (!button) return;
  // Removing comes first even when enabling, so two calls in a row leave one subscription and one
  // press is handled once.
  button->SlamInputReceived.Remove(pressed);
  button->Cleanup();
  if (!enable) return;
  button->Initialize();
  button->SlamInputReceived.Add(pressed);
  button->Enable(true);
}

void FLGDDiceThrowController::SetRollButton(bool enable) {
  TakeButton(throwDiceButtonInputDetector, enable, {this, &FLGDDiceThrowController::RollButtonHandler});
}

void FLGDDiceThrowController::SetSlamDiceButton(bool enable) {
  TakeButton(slamDiceButtonInputDetector, enable, {this, &FLGDDiceThrowController::SlamButtonHandler});
}

void FLGDDiceThrowController::RollButtonHandler() {
  DiceDragged();
  ThrowDice({});
}

// Whoever presses STOP wants no further spin.
void FLGDDiceThrowController::SlamButtonHandler() {
  Integration::CabinetInterface::ICabinetManager::Instance()->StopAutoPlay();
  SetSlamDiceButton(false);
  for (const auto& die : {die1, die2}) {
    if (die->State() == FLGDDie::DieState::ROLLING) die->SlamDie(false);
  }
}

// With the finger

Ref<Camera> FLGDDiceThrowController::ActiveCamera() {
  const auto isActive = [](const Ref<Camera>& each) { return each && each->Owner().ActiveInScene(); };
  // The saved camera is used until it is no longer active; then the list is searched again, with
  // the main camera as the last resort.
  if (isActive(savedActiveCamera)) return savedActiveCamera;
  const auto found = std::ranges::find_if(cameras, isActive);
  return savedActiveCamera = found == cameras.end() ? Ref<Camera>(Camera::Main()) : *found;
}

glm::vec3 FLGDDiceThrowController::PointOnTable() {
  const glm::vec3 point = Table().ToLocal(ActiveCamera()->ScreenToWorld({pointer, 0}));
  return {point.x, point.y, 0};
}

void FLGDDiceThrowController::OnPointerDown(const PointerEvent& event) {
  if (!waitingOnDiceData || isThrown) return;
  pointer = event.position;
  mouseDown = true;
  lastPosition = PointOnTable();
  diceStartingPosition = Owner().localPosition;
  // Keeps the dice from jumping to the finger: if it touches at x = 2 while they are at 0, the
  // offset is -2, and a finger at 5 puts them at 3.
  mouseOffset = diceStartingPosition - lastPosition;
}

// The finger moves once a frame, however many steps a slow one has.
void FLGDDiceThrowController::FixedUpdate() {
  // A second step in the same frame would find the pointer unmoved and set velocity to 0, and a
  // throw at that moment would lose its speed.
  if (!mouseDown || std::exchange(lastFrame, Clock::Frame()) == Clock::Frame()) return;
  const glm::vec3 point = PointOnTable(), moved = point - lastPosition;
  lastPosition = point;
  const float way = glm::distance(point + mouseOffset, diceStartingPosition);
  if (!diceDragged && moved != glm::vec3(0) && way >= dragAmountMinimumToThrow) BeginDrag();
  // Below the minimum way it remains a click, which OnPointerUp hands to the dice.
  if (!diceDragged) return;
  velocity = moved;
  Lean();
  FollowPointer();
}

void FLGDDiceThrowController::BeginDrag() {
  diceDragged = true;
  ForDice(&FLGDDie::PreThrowActivation);
  SetRollButton(false);
  DiceDragged();
}

void FLGDDiceThrowController::Lean() {
  // The axis lies across the movement: a move to the right, (1, 0), gives (0, -1, 0).
  const glm::vec3 tilt{velocity.y, -velocity.x, 0};
  const float speed = glm::length(tilt);
  const float lean = std::min(speed / dragVelocitySetToMaxRotate, 1.0f) * dragRotationAmountMax;
  const glm::vec3 wanted = speed > 0 ? tilt / speed * lean : glm::vec3(0);
  // A share of the remaining lean is made up at each call: a rate of 5 and a step of 0.02 give a
  // tenth. At 1 or less it cannot overshoot.
  const float share = std::min(dragRotationMaxPerSecond * Body::step, 1.0f);
  dragRotationVectorCurrent += (wanted - dragRotationVectorCurrent) * share;
  for (const auto& die : {die1, die2}) die->ApplyDragRotation(dragRotationVectorCurrent);
}

// The hand stays on the table.
void FLGDDiceThrowController::FollowPointer() {
  glm::vec3 place = lastPosition + mouseOffset;
  const glm::vec2 half{diceCombinedWidth / 2, diceCombinedHeight / 2};
  // A right wall at x = 10 that is 2 wide has its inner edge at 9; dice 4 wide may then go as far
  // as 7. The walls' places must count in the same space as that of the dice.
  const auto innerEdge = [](const Ref<Body>& wall, int axis, int side) {
    return wall->Owner().localPosition[axis] + static_cast<float>(side) * wall->size[axis] / 2;
  };
  if (rightCollider) place.x = std::min(place.x, innerEdge(rightCollider, 0, -1) - half.x);
  // Coming after the right wall, the left one wins where the room is narrower than the dice.
  if (leftCollider) place.x = std::max(place.x, innerEdge(leftCollider, 0, 1) + half.x);
  if (topCollider) place.y = std::min(place.y, innerEdge(topCollider, 1, -1) - half.y);
  if (bottomCollider) place.y = std::max(place.y, innerEdge(bottomCollider, 1, 1) + half.y);
  Owner().localPosition = {place.x, place.y, Owner().localPosition.z};
}

void FLGDDiceThrowController::OnPointerUp(const PointerEvent& event) {
  if (!std::exchange(mouseDown, false)) return;
  if (diceDragged) return ThrowDice({velocity, 0});
  const glm::vec3 point = ActiveCamera()->ScreenToWorld({event.position, 0});
  for (const auto& die : {die1, die2}) die->ProcessMouseClick(point);
}

// Over the table

void FLGDDiceThrowController::ThrowDice(glm::vec3 thrownVelocity) {
  // Finger and button both lead here; the second of them changes nothing.
  if (std::exchange(isThrown, true)) return;
  SetRollButton(false);
  mouseDown = false;
  if (throwCollider) throwCollider->SwitchOn(false);
  diceToMonitor = 2;
  for (const auto& die : {die1, die2}) {
    // Unique, as a die that counted twice would end the roll while the other still moves.
    die->DieStopped.AddUnique(this, &FLGDDiceThrowController::DieStoppedHandler);
    die->ThrowDie(thrownVelocity);
  }
  PlayTumbleAudio();
  DiceThrown();
}

void FLGDDiceThrowController::PlayTumbleAudio() {
  if (diceTumbleAudios.empty()) return;
  // The clip may arrive after the dice have stopped, so isThrown is asked again then.
  diceTumbleAudios[diceThrowAudioIndex]->Load(true, {this, [this](AudioHolder& loaded) {
                                                       if (isThrown) loaded.Play();
                                                     }});
}

void FLGDDiceThrowController::StopTumbleAudio() {
  if (diceThrowAudioIndex >= 0 && !diceTumbleAudios.empty()) diceTumbleAudios[diceThrowAudioIndex]->Stop(true);
}

// An answer that says nothing of the dice must not keep them rolling.
void FLGDDiceThrowController::FLGDDataRecieved(const ForwarderData& data) {
  // A reply before the throw is passed over and the wait goes on; after the first one that counts,
  // later replies change nothing.
  if (!waitingOnDiceData || !isThrown) return;
  waitingOnDiceData = false;
  if (const auto dice = ReadDice(data)) {
    die1->SetLandingIndex(dice->front(), false);
    die2->SetLandingIndex(dice->back(), false);
  } else {
    ForDice(&FLGDDie::LandAsItLies);
  }
  // Stopping is offered only now, as the dice have been told by now how to land.
  SetSlamDiceButton(true);
}

void FLGDDiceThrowController::DieStoppedHandler() {
  if (--diceToMonitor > 0) return;
  SetSlamDiceButton(false);
  for (const auto& die : {die1, die2}) die->DieStopped.Remove(this, &FLGDDiceThrowController::DieStoppedHandler);
  ForDice(&FLGDDie::DisableCollision);
  diceStoppedFlow->PerformDelayAction({});
  isThrown = false;
  StopTumbleAudio();
  MoveToDisplay();
}

// Each to the place that is nearer, as far as both can have that.
void FLGDDiceThrowController::MoveToDisplay() {
  diceToMonitor = 2;
  const auto way = [](const Ref<FLGDDie>& die, const Ref<SceneObject>& to) {
    return glm::distance(die->Owner().WorldPosition(), to->WorldPosition());
  };
  // With ways of 3 and 4 straight but 1 and 5 crossed, 6 is less than 7 and they cross; a tie
  // stays straight.
  const bool isStraight = way(die1, endingPosition1) + way(die2, endingPosition2) <=
                          way(die1, endingPosition2) + way(die2, endingPosition1);
  StartRoutine(MoveObject(die1, isStraight ? endingPosition1 : endingPosition2));
  StartRoutine(MoveObject(die2, isStraight ? endingPosition2 : endingPosition1));
}

// The Refs are taken by value, as the routine runs on after MoveToDisplay has returned.
Routine FLGDDiceThrowController::MoveObject(Ref<FLGDDie> die, Ref<SceneObject> to) {
  co_await Seconds(timeBeforeDiceTranslate);
  SceneObject& object = die->Owner();
  const glm::vec3 from = object.WorldPosition();
  const glm::quat begin = object.WorldRotation(), end = die->GetEndingRotation();
  for (float elapsed = 0; elapsed < endingTranslationTime; elapsed += Clock::FrameTime()) {
    const float share = elapsed / endingTranslationTime;
    object.SetWorldPosition(glm::mix(from, to->WorldPosition(), share));
    object.SetWorldRotation(glm::slerp(begin, end, share));
    co_await NextFrame();
  }
  // The loop ends before the share reaches 1, so the last bit is set here; with a time of 0 the
  // loop is skipped and this is the whole move.
  object.SetWorldPosition(to->WorldPosition());
  object.SetWorldRotation(end);
  DieMoveFinished();
}

void FLGDDiceThrowController::DieMoveFinished() {
  if (--diceToMonitor > 0) return;
  SetCameraDepths(5);
  DiceFinished();
}

void FLGDDiceThrowController::SnapDiceForPowerhitSummary() {
  const auto put = [](FLGDDie& die, int side, const SceneObject& place) {
    // The side comes first, before the die is slammed and its ending rotation is read. Without
    // saved dice it is -1.
    die.SetLandingIndex(side, true);
    die.SlamDie(true);
    die.Owner().SetWorldPosition(place.WorldPosition());
    die.Owner().SetWorldRotation(die.GetEndingRotation());
  };
  const auto dice = SavedDice();
  put(*die1, dice.front(), *endingPosition1);
  put(*die2, dice.back(), *endingPosition2);
}

void FLGDDiceThrowController::SetCameraDepths(float depth) const {
  for (const auto& camera : cameras) {
    if (camera) camera->depth = depth;
  }
}

// What they have shown

// A table that was hidden until now may have them already.
void FLGDDiceTotalCondition::OnStarted() {
  if (!flgdDataForwarder) return;
  flgdDataForwarder->onDataReceived.Add(this, &FLGDDiceTotalCondition::DataHandler);
  DataHandler(flgdDataForwarder->LastData());
}

void FLGDDiceTotalCondition::DataHandler(const ForwarderData& data) {
  const auto dice = ReadDice(data);
  // Without dice the last result stands.
  if (!dice) return;
  const bool isPair = dice->front() == dice->back();
  // For a total of 8, 4 and 4 pass as HARD_WAY, 5 and 3 do not; with ANY both pass.
  const bool isWanted = typeRequirement == DiceType::ANY || isPair == (typeRequirement == DiceType::HARD_WAY);
  SetPasses(dice->front() + dice->back() == totalToPass && isWanted);
}

}  // namespace Games::Shared
