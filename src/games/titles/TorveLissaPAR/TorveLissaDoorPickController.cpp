/*
 * Runs the pick of a door, puts the room behind it in place, and then hands over to the pick of
 * the blocks in that room. Server data brings the values of the doors and a fresh room, which
 * stays hidden until OnPickSelected mounts it. When the outro of the doors is over the blocks
 * play, and only their completion ends the round; Cleanup then turns to the doors of the current
 * room. The last door and the block layout are recorded, so that an interrupted round can be
 * rebuilt. The delayed animation looks up its player in these rooms each time it runs.
 */
#include "TorveLissaDoorPickController.h"

#include "TorveLissaMultiRoundPickController.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::TorveLissaPAR {

using namespace DataForwarderUtility;
using Integration::IntData;

static const Registered<TorveLissaDoorPickController> registeredTorveLissaDoorPickController;
static const Registered<TorveLissaPickDelayedAnimation> registeredTorveLissaPickDelayedAnimation;

static constexpr int blockLayouts = 4;

static void Set(const Ref<SetableCondition>& condition, bool passes) {
  if (condition) condition->SetPasses(passes);
}

void TorveLissaDoorPickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(NAMED(exteriorPickButtonContainer, exteriorActiveCondition, doorPickedConditions, templePrefabTemplate,
               blockPickController, powerHitRNG, multiplierTextValues, roundHasMultiplierCondition,
               parentPickController, exteriorTempleMountPoints));
}

int TorveLissaDoorPickController::CurrentRound() const {
  return parentPickController ? parentPickController->CurrentRound() : 0;
}

void TorveLissaDoorPickController::Initialize() {
  if (pickButtons) PickControllerWithIdleButtonsBase::Initialize();
  // -1 stands for no door picked, here and in the record.
  lastDoorPickedIndex = -1;
}

// They stay closed until somebody may pick.
void TorveLissaDoorPickController::SetPickButtons(const Ref<IPickButtonContainer>& container) {
  if (pickButtons) {
    // Unhooked first, or the doors of a room that he has left would still report here.
    pickButtons->OnPickSelected.Remove(this, &TorveLissaDoorPickController::OnPickSelected);
    pickButtons->OnPickSelectedFlowComplete.Remove(this, &TorveLissaDoorPickController::OnPickButtonFlowComplete);
  }
  pickButtons = container;
  if (!pickButtons) return;
  pickButtons->EnableAll(false);
  PickControllerWithIdleButtonsBase::Initialize();
}

void TorveLissaDoorPickController::ResetRounds() {
  Set(exteriorActiveCondition, true);
  SetPickButtons(exteriorPickButtonContainer);
  currentPickPrefab = previousPickPrefab = {};
  // The outermost room goes, and a room mounted inside it goes with it.
  if (parentPrefabObject) parentPrefabObject->Destroy();
  parentPrefabObject = {};
  lastDoorPickedIndex = blockPickContainerIndex = -1;
}

// The server

void TorveLissaDoorPickController::HandleServerData(const INetworkData& round) {
  if (!round) return;
  // Without this entry the earlier values stay; with it they are replaced, one for each door.
  if (const INetworkData doors = Find(round, "PickForPicks", DataType::IntArray)) {
    availablePicks.clear();
    for (const std::int64_t picks : doors.GetLongArrayData()) {
      availablePicks.push_back(MakeCounted<BasicPickValue>(picks, false));
    }
  }
  // A missing multiplier counts as 1, for which the condition does not pass; 3 is written as 3X
  // and passes.
  const std::int64_t multiplier = LongAt(round, "Multiplier", 1);
  WriteInto(multiplierTextValues, std::to_string(multiplier) + "X");
  Set(roundHasMultiplierCondition, multiplier > 1);
  blockPickController->HandleServerData(round);
  // The room has to exist before a layout is chosen, since SetBlockPickContainer looks through the
  // setups of the current one.
  SetupPickPrefab();
  // On the way back from an interruption the layout comes from the record, so none is drawn here.
  if (!currentlyPowerHit) SetBlockPickContainer(true);
  PickControllerWithIdleButtonsBase::HandleServerData(round);
}

bool TorveLissaDoorPickController::HasRequiredData() const {
  // There must be at least one value, and no fewer values than doors picked.
  const bool knowsDoors = !availablePicks.empty() && availablePicks.size() >= pickedIndices.size();
  return knowsDoors && (!blockPickController || blockPickController->HasRequiredData());
}

INetworkData TorveLissaDoorPickController::PowerhitData() const {
  // The blocks' own data lies inside this record, and HandlePowerhitData finds it again by their
  // feature name.
  return Integration::ObjectData(featureName, {IntData("PickedIndex", lastDoorPickedIndex),
                                               IntData("PreviousBlockContainerIndex", blockPickContainerIndex),
                                               blockPickController->PowerhitData()});
}

// The rooms

void TorveLissaDoorPickController::SetupPickPrefab() {
  SceneObject& object = templePrefabTemplate->Copy(*templePrefabTemplate->Parent());
  object.SetActive(false);
  // At most two rooms are kept. With A and B standing, a third call moves B to where A hung,
  // destroys A, and leaves B as previous and C as current.
  if (previousPickPrefab) {
    SceneObject& room = currentPickPrefab->Owner();
    // The room moves out before its old parent is destroyed, or it would go as well.
    room.SetParent(*previousPickPrefab->Owner().Parent());
    ResetTransformValues(room);
    previousPickPrefab->Owner().Destroy();
  }
  previousPickPrefab = currentPickPrefab;
  currentPickPrefab = object.Get<TorveLissaRoundPickPrefab>();
  // The outermost room is the previous one if there is one, for the new room will be mounted
  // inside it.
  parentPrefabObject = previousPickPrefab ? &previousPickPrefab->Owner() : &object;
  if (const auto& doors = currentPickPrefab->pickButtonContainer) doors->EnableAll(false);  // behind the blocks
  if (currentPickPrefab->pickValueDisplay) currentPickPrefab->pickValueDisplay->SetPickController(this);
}

static glm::vec3 WorldScale(const SceneObject& object) {
  const glm::mat4 world = object.WorldMatrix();
  // The length of each of the first three columns of the matrix is the scale along that axis.
  return {glm::length(glm::vec3(world[0])), glm::length(glm::vec3(world[1])), glm::length(glm::vec3(world[2]))};
}

// All rooms are as large as the one that they are copied from, however the way there is scaled.
void TorveLissaDoorPickController::ResetTransformValues(SceneObject& room) {
  room.localPosition = glm::vec3(0);
  room.localRotation = glm::quat(1, 0, 0, 0);
  const glm::vec3 wanted = WorldScale(*templePrefabTemplate->Parent()), there = WorldScale(*room.Parent());
  // Under a parent scaled to 0.5, with 1 wanted, the room gets a local scale of 2. A parent scaled
  // to 0 gives 1 instead of a division by zero. The result depends on the parent, so this runs
  // after SetParent.
  for (int axis = 0; axis < 3; ++axis) room.localScale[axis] = there[axis] > 0 ? wanted[axis] / there[axis] : 1;
}

void TorveLissaDoorPickController::Mount(SceneObject& room, const std::vector<Ref<SceneObject>>& places, int door) {
  // No door, as -1, counts as the first place.
  const auto place = static_cast<size_t>(std::max(0, door));
  // Without a matching place the room keeps its parent and is only reset.
  if (place < places.size() && places[place]) room.SetParent(*places[place]);
  ResetTransformValues(room);
}

// Never as in the last room.
void TorveLissaDoorPickController::SetBlockPickContainerIndex() {
  const int drawn = powerHitRNG ? powerHitRNG->GetRandomValue(0, blockLayouts, 0) : blockPickContainerIndex;
  // A repeat moves on by one and wraps around: 3 drawn after 3 becomes 0. Without a generator the
  // old index counts as drawn, so the layouts follow in turn, and the initial -1 leads to 0.
  blockPickContainerIndex = drawn == blockPickContainerIndex ? (drawn + 1) % blockLayouts : drawn;
  // The index is part of the record, so a new one has to be announced, though not while the record
  // is being restored.
  if (!currentlyPowerHit) InvokePowerhitDataChanged();
}

void TorveLissaDoorPickController::SetBlockPickContainer(bool generateNewIndex) {
  if (generateNewIndex) SetBlockPickContainerIndex();
  const auto& setups = currentPickPrefab->pickButtonSetups;
  for (size_t i = 0; i < setups.size(); ++i) {
    // One layout at most is active. An index beyond the setups hides them all and leaves the
    // blocks with the container they had.
    const bool isIt = static_cast<int>(i) == blockPickContainerIndex;
    if (setups[i].ContainerParent) setups[i].ContainerParent->SetActive(isIt);
    if (isIt) blockPickController->SetBlockPickContainer(setups[i].pickButtonContainer);
  }
}

// A door opens

void TorveLissaDoorPickController::OnPickSelected(IPickButton& door) {
  lastDoorPickedIndex = door.PickIndex();
  if (lastDoorPickedIndex < static_cast<int>(doorPickedConditions.size())) {
    Set(doorPickedConditions[static_cast<size_t>(lastDoorPickedIndex)], true);
  }
  // From outside, or with no room before, the new room hangs at the exterior places; otherwise it
  // hangs at those inside the previous room.
  const bool fromOutside = ExteriorActive() || !previousPickPrefab;
  Mount(currentPickPrefab->Owner(),
        fromOutside ? exteriorTempleMountPoints : previousPickPrefab->interiorTempleMountPoints, lastDoorPickedIndex);
  currentPickPrefab->ShowCoinPile(CurrentRound());
  if (previousPickPrefab) previousPickPrefab->HideCoinPiles();
  // Shown only once it is mounted, so that it does not appear in the wrong place.
  currentPickPrefab->Owner().SetActive(true);
  PickControllerWithIdleButtonsBase::OnPickSelected(door);
}

void TorveLissaDoorPickController::HearBlocks(bool hear) {
  const auto& blocks = blockPickController;
  // Removing before adding keeps a repeated call from hearing everything twice.
  blocks->OnPresentationComplete.Remove(this, &TorveLissaDoorPickController::OnBlockPickPresentationComplete);
  blocks->OnPowerhitDataChanged.Remove(this, &TorveLissaDoorPickController::OnBlockPowerHitDataChanged);
  if (!hear) return;
  blocks->OnPresentationComplete.Add(this, &TorveLissaDoorPickController::OnBlockPickPresentationComplete);
  blocks->OnPowerhitDataChanged.Add(this, &TorveLissaDoorPickController::OnBlockPowerHitDataChanged);
}

void TorveLissaDoorPickController::OnOutroComplete() {
  Set(exteriorActiveCondition, false);
  // Subscribed before the blocks play, so that even an immediate completion is heard.
  HearBlocks(true);
  blockPickController->Initialize();
  blockPickController->Play();
}

void TorveLissaDoorPickController::OnBlockPickPresentationComplete(IPickController& blocks) {
  // The door is done with, so a record taken from now on names none.
  lastDoorPickedIndex = -1;
  // The sum is read before the blocks are cleaned up.
  SetTotalPickSum(blocks.TotalPickSum());
  HearBlocks(false);
  blocks.Cleanup();
  InvokePresentationComplete();
}

// The next doors are those of the room that he is in.
void TorveLissaDoorPickController::Cleanup() {
  for (const auto& condition : doorPickedConditions) Set(condition, false);
  // The base cleans up the buttons of this round before they are exchanged for the next.
  if (pickButtons) PickControllerWithIdleButtonsBase::Cleanup();
  if (currentPickPrefab) SetPickButtons(currentPickPrefab->pickButtonContainer);
}

// The player comes back

void TorveLissaDoorPickController::HandlePowerhitData(const INetworkData& record) {
  const int picked = static_cast<int>(LongAt(record, "PickedIndex", -1));
  blockPickContainerIndex = static_cast<int>(LongAt(record, "PreviousBlockContainerIndex", blockPickContainerIndex));
  // No door and round 0 means outside; no door in a later round means inside a room, before its
  // next door; a door means that the blocks behind it are due.
  const bool isOutside = picked < 0 && CurrentRound() == 0;
  Set(exteriorActiveCondition, isOutside);
  // Chosen before SetupPickPrefab may run below, while the current room is still the one he stands
  // in.
  SetPickButtons(isOutside || !currentPickPrefab ? exteriorPickButtonContainer
                                                 : currentPickPrefab->pickButtonContainer);
  // The room comes from the server data, so without that there is nothing to restore yet.
  if (!HasRequiredData() || !currentPickPrefab) return;
  Mount(*parentPrefabObject, exteriorTempleMountPoints, picked);
  pickedIndices.clear();
  if (picked >= 0) pickedIndices = {picked};
  lastDoorPickedIndex = picked;
  currentPickPrefab->Owner().SetActive(!isOutside);
  // Inside a room with no door picked he needs a second room for the next door; this call makes
  // the present one the previous.
  if (!isOutside && picked < 0) SetupPickPrefab();
  // A layout is drawn only if none is known; otherwise the recorded one is shown again.
  SetBlockPickContainer(blockPickContainerIndex < 0);
  blockPickController->HandlePowerhitData(Find(record, blockPickController->FeatureName(), DataType::Object));
  // Lowered after the layout is set, so that drawing one during the return is not announced.
  currentlyPowerHit = false;
  PickControllerWithIdleButtonsBase::HandlePowerhitData(record);
}

void TorveLissaDoorPickController::OnActivePowerhitLoad() {
  // With no door picked, the pick of the doors itself resumes; otherwise the blocks take over.
  if (CurrentDoorPick() < 0) return PickControllerWithIdleButtonsBase::OnActivePowerhitLoad();
  currentPickPrefab->ShowCoinPile(CurrentRound());
  currentPickPrefab->Owner().SetActive(true);
  blockPickController->OnActivePowerhitLoad();
}

void TorveLissaDoorPickController::OnActivePowerhitControl() {
  if (CurrentDoorPick() < 0) return PickControllerWithIdleButtonsBase::OnActivePowerhitControl();
  // The blocks are joined midway, so their completion must be heard here as after the outro of the
  // doors.
  HearBlocks(true);
  blockPickController->OnActivePowerhitControl();
}

// What moves in the rooms

void TorveLissaPickDelayedAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(doorPickController, animationType, doorIndex, usePrevious));
}

void TorveLissaPickDelayedAnimation::SelectAnimation() {
  // Rooms are replaced from round to round, so the player is looked up anew and stays empty if the
  // controller, the room or the door is missing.
  animationComponent = {};
  if (!doorPickController) return;
  const auto room = usePrevious ? doorPickController->PreviousPickPrefab() : doorPickController->CurrentPickPrefab();
  if (!room) return;
  switch (animationType) {
    case TVLAnimationType::Camera:
      animationComponent = room->cameraAnimation;
      break;
    case TVLAnimationType::Door: {
      // A negative index means the door just picked. If there is none, -1 becomes a huge unsigned
      // number, which the check on the next line turns away.
      const auto door = static_cast<size_t>(doorIndex < 0 ? doorPickController->CurrentDoorPick() : doorIndex);
      if (door < room->doorAnimations.size()) animationComponent = room->doorAnimations[door];
      break;
    }
    case TVLAnimationType::Summary:
      animationComponent = room->summaryScreenAnimation;
      break;
    case TVLAnimationType::BlockPickMessage:
      animationComponent = room->blockPickMessagesAnimation;
      // For messages the index selects the text: 0 the credits, 1 the additional key, and any
      // other value hides both.
      if (room->blockPickCreditMessage) room->blockPickCreditMessage->SetActive(doorIndex == 0);
      if (room->blockPickAdditionalKeyMessage) room->blockPickAdditionalKeyMessage->SetActive(doorIndex == 1);
      break;
    case TVLAnimationType::BigDoor:
      animationComponent = room->bigDoorAnimation;
      break;
    case TVLAnimationType::NarrowHallway:
      animationComponent = room->narrowHallwayAnimation;
      break;
    case TVLAnimationType::WideHallway:
      animationComponent = room->wideHallwayAnimation;
      break;
    case TVLAnimationType::DoorPickRoom:
      animationComponent = room->doorPickRoomAnimation;
      break;
    case TVLAnimationType::BlockPickRoom:
      animationComponent = room->blockPickRoomAnimation;
      break;
  }
}

void TorveLissaPickDelayedAnimation::PerformDelayAction(const DelayCallback& delayFinished) {
  SelectAnimation();
  DelayedAnimation::PerformDelayAction(delayFinished);
}

void TorveLissaPickDelayedAnimation::InterruptReset(bool callDelayFinished) {
  SelectAnimation();
  DelayedAnimation::InterruptReset(callDelayFinished);
}

void TorveLissaPickDelayedAnimation::Cleanup() {
  SelectAnimation();
  DelayedAnimation::Cleanup();
  // Dropped at the end, so that no player of a room that may be destroyed is held.
  animationComponent = {};
}

}  // namespace Games::TorveLissaPAR
