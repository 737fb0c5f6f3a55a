#pragma once

#include "TorveLissaBlockPickController.h"
#include "TorveLissaRoundPickPrefab.h"
#include "games/core/media/animation/DelayedAnimation.h"

namespace Games::TorveLissaPAR {

class TorveLissaMultiRoundPickController;

// One round in the temple: the player opens a door, and breaks blocks in the room behind it. The doors of the first one
// are outside, and those of all others in the room before. So there are at most two rooms at a time: one whose doors he
// sees, and one behind them.
class TorveLissaDoorPickController : public PickControllerWithIdleButtonsBase<BasicPickValue> {
 public:
  void Describe(Fields& fields) override;

  const Ref<TorveLissaRoundPickPrefab>& CurrentPickPrefab() const { return currentPickPrefab; }
  const Ref<TorveLissaRoundPickPrefab>& PreviousPickPrefab() const { return previousPickPrefab; }
  int CurrentDoorPick() const { return pickedIndices.empty() ? -1 : pickedIndices.front(); }

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override;
  bool FinalPickSelected() const override { return pickedIndices.size() == 1; }
  void Initialize() override;
  void HandleServerData(const INetworkData& round) override;
  void HandlePowerhitData(const INetworkData& record) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  void SetPickButtons(const Ref<IPickButtonContainer>& container);
  // The player stands outside again, and the rooms are gone.
  void ResetRounds();
  // He comes back: the next round finds its blocks as they were.
  void SetCurrentlyPowerHit() { currentlyPowerHit = true; }

  Ref<IPickButtonContainer> exteriorPickButtonContainer;
  Ref<SetableCondition> exteriorActiveCondition;
  std::vector<Ref<SetableCondition>> doorPickedConditions;
  Ref<SceneObject> templePrefabTemplate;
  Ref<TorveLissaBlockPickController> blockPickController;
  Ref<PowerhitRNG> powerHitRNG;
  std::vector<Ref<Label>> multiplierTextValues;
  Ref<SetableCondition> roundHasMultiplierCondition;
  Ref<TorveLissaMultiRoundPickController> parentPickController;
  std::vector<Ref<SceneObject>> exteriorTempleMountPoints;

 protected:
  void OnPickSelected(IPickButton& door) override;
  void OnOutroComplete() override;
  void CalculateWin() override {}  // doors hold no coins

 private:
  bool ExteriorActive() const { return exteriorActiveCondition && exteriorActiveCondition->Passes(); }
  int CurrentRound() const;
  void SetupPickPrefab();
  void Mount(SceneObject& room, const std::vector<Ref<SceneObject>>& places, int door);
  void ResetTransformValues(SceneObject& room);
  void SetBlockPickContainerIndex();
  void SetBlockPickContainer(bool generateNewIndex);
  void HearBlocks(bool hear);
  void OnBlockPowerHitDataChanged(IPickController&) { InvokePowerhitDataChanged(); }
  void OnBlockPickPresentationComplete(IPickController& blocks);

  Ref<TorveLissaRoundPickPrefab> currentPickPrefab, previousPickPrefab;
  Ref<SceneObject> parentPrefabObject;  // the outermost room
  int lastDoorPickedIndex = -1;
  int blockPickContainerIndex = -1;
  bool currentlyPowerHit = false;
};

enum class TVLAnimationType {
  Camera,
  Door,
  Summary,
  BlockPickMessage,
  BigDoor,
  NarrowHallway,
  WideHallway,
  DoorPickRoom,
  BlockPickRoom
};

// Plays a clip of the room in which the player is, or of the one before.
class TorveLissaPickDelayedAnimation : public DelayedAnimation {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;

  Ref<TorveLissaDoorPickController> doorPickController;
  TVLAnimationType animationType = TVLAnimationType::Camera;
  int doorIndex = -1;  // the one that is picked; for messages, 0 is about coins and 1 about more keys
  bool usePrevious = false;

 protected:
  // Each room is another one.
  bool AnimationPresent() override { return EnsureAnimationPresent(); }
  bool IsPlaying() const override { return animationComponent && DelayedAnimation::IsPlaying(); }
  bool PlayAnimation() override { return animationComponent && DelayedAnimation::PlayAnimation(); }

 private:
  void SelectAnimation();
};

}  // namespace Games::TorveLissaPAR
