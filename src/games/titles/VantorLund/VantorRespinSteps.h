#pragma once

#include "VantorRespinReels.h"
#include "games/core/media/steps/ObjectSteps.h"

// What is seen of the hiccups between two spins.
namespace Games::VantorLund {

// Before a respin: lays its cells over the others. Before an ordinary free game all of them go, and leave their symbols
// behind.
class DelayedEnableRespinReels : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(RespinReelContainer, RespinDataForwarder, EnableReels)); }

  Ref<VantorRespinReelContainer> RespinReelContainer;
  Ref<VantorRespinDataForwarder> RespinDataForwarder;
  bool EnableReels = true;

 protected:
  void Perform() override;
};

// Everybody who is marked has the hiccups, also who has caught them from his neighbour and did not sing again.
class VantorEnableRespinOverlays : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, respinReelContainer, respinDataForwarder)); }

  Ref<VantorRespinReelContainer> reelContainer;
  Ref<VantorRespinReelContainer> respinReelContainer;
  Ref<VantorRespinDataForwarder> respinDataForwarder;

 protected:
  void Perform() override;
};

// The arrows of a cell: its children "Up", "Right", "Down" and "Left", unless others are named. They point to the
// neighbours who may be next. A cell that doesn't know its number has it from the object above, "Cell7Anchor".
class VantorReelArrows : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelIndex, UpArrow, RightArrow, DownArrow, LeftArrow)); }

  // Hides those that point to a cell of the list.
  void AdjustAdjacentArrows(const Cells& marked);
  int ReelIndex();

  int reelIndex = -1;
  Ref<SceneObject> UpArrow, RightArrow, DownArrow, LeftArrow;

 private:
  void Reset();

  bool isComplete = false;
};

// Flashes the arrows around all who have the hiccups.
class VantorReelArrowsController : public Step {
 public:
  void Describe(Fields& fields) override;

  // Those of the cell that is seen; empty for a cell without any.
  Ref<VantorReelArrows> GetCorrectReelArrows(int cell) const;

  Ref<VantorRespinDataForwarder> RespinDataForwarder;
  Ref<DelayedObjectFlash> GameObjectFlashDelay;
  std::vector<Ref<VantorReelArrows>> ListOfReelArrows;
  std::vector<Ref<VantorReelArrows>> ListOfRespinReelArrows;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  void OverlayDataRecieved(const Cells& marked) { listOfNextOverlayLocations = marked; }
  void FlashFinished(IDelayElement&) { Finish(); }

  Cells listOfNextOverlayLocations;
};

}  // namespace Games::VantorLund
