/*
 * Steps that show the state of the respins between spins: they lay cells over the grid or take
 * them away, switch the overlays of marked cells, and flash arrows around these. Overlays and
 * arrows go to whichever of the two layers is active at a cell, so DelayedEnableRespinReels has to
 * run before the other two. The marks come from the forwarder, and the arrows use a copy kept from
 * its last event.
 */
#include "VantorRespinSteps.h"

namespace Games::VantorLund {

static const Registered<DelayedEnableRespinReels> registeredDelayedEnableRespinReels;
static const Registered<VantorEnableRespinOverlays> registeredVantorEnableRespinOverlays;
static const Registered<VantorReelArrows> registeredVantorReelArrows;
static const Registered<VantorReelArrowsController> registeredVantorReelArrowsController;

void DelayedEnableRespinReels::Perform() {
  if (EnableReels) {
    for (const int cell : Cells(RespinDataForwarder->ReelsToSpin)) RespinReelContainer->EnableReelParent(cell, true);
  } else {
    // Hiding goes over all cells, because ReelsToSpin doesn't tell which ones were laid over the
    // grid earlier.
    for (int cell = 0; cell < RespinReelContainer->ReelCount(); ++cell) {
      RespinReelContainer->EnableReelParent(cell, false);
    }
  }
  Finish();
}

void VantorEnableRespinOverlays::Perform() {
  for (int cell = 0; cell < reelContainer->ReelCount(); ++cell) {
    const bool isMarked = Contains(respinDataForwarder->OverlayLocations, cell);
    const auto below = reelContainer->reels[cell].As<VantorReel>();
    const auto above = respinReelContainer->Reel(cell).As<VantorReel>();
    const bool singsAgain = above && above->Owner().ActiveInScene();
    if (singsAgain) above->EnableSubSymbol(isMarked);
    // A marked cell shows its overlay on one layer only: if cell 4 is active above, the grid's
    // cell 4 is switched off, and otherwise it alone is switched on.
    if (below) below->EnableSubSymbol(isMarked && !singsAgain);
  }
  Finish();
}

// Arrows

void VantorReelArrows::Reset() {
  // The search is done once, at the first use; a change of the parent's name after that has no
  // effect.
  if (std::exchange(isComplete, true)) return;
  const auto find = [this](Ref<SceneObject>& arrow, const char* name) {
    if (!arrow) arrow = Owner().Child(name);
  };
  find(UpArrow, "Up");
  find(RightArrow, "Right");
  find(DownArrow, "Down");
  find(LeftArrow, "Left");
  const SceneObject* const cell = Owner().Parent();
  // The first four characters are skipped and the number ends at the first character that is no
  // digit, so "Cell12Anchor" gives 12. A shorter name leaves the index at -1.
  if (reelIndex < 0 && cell && cell->name.size() > 4) reelIndex = std::atoi(cell->name.c_str() + 4);
}

int VantorReelArrows::ReelIndex() {
  Reset();
  return reelIndex;
}

void VantorReelArrows::AdjustAdjacentArrows(const Cells& marked) {
  Reset();
  const auto adjust = [&](const Ref<SceneObject>& arrow, int neighbour) {
    if (arrow) arrow->SetActive(!Contains(marked, neighbour));
  };
  // Neighbours in a column differ by 1, and those in a row by 3, the height of a column. For cell
  // 4 they are 3, 7, 5 and 1; if 7 is marked too, the right arrow of 4 is hidden.
  adjust(UpArrow, reelIndex - 1);
  adjust(RightArrow, reelIndex + 3);
  adjust(DownArrow, reelIndex + 1);
  adjust(LeftArrow, reelIndex - 3);
}

void VantorReelArrowsController::Describe(Fields& fields) {
  fields(NAMED(RespinDataForwarder, GameObjectFlashDelay, ListOfReelArrows, ListOfRespinReelArrows));
}

void VantorReelArrowsController::OnCreated() {
  // Listening begins at creation, so that marks which arrive before the first Perform are kept.
  RespinDataForwarder->RespinOverlayDataReceived.Add(this, &VantorReelArrowsController::OverlayDataRecieved);
}

Ref<VantorReelArrows> VantorReelArrowsController::GetCorrectReelArrows(int cell) const {
  const auto findIn = [&](const std::vector<Ref<VantorReelArrows>>& arrows) {
    const auto found =
        std::ranges::find_if(arrows, [&](const auto& each) { return each && each->ReelIndex() == cell; });
    return found == arrows.end() ? nullptr : *found;
  };
  const Ref<VantorReelArrows> above = findIn(ListOfRespinReelArrows);
  return above && above->Owner().Parent()->ActiveInScene() ? above : findIn(ListOfReelArrows);
}

void VantorReelArrowsController::Perform() {
  // Without this the arrows of the previous round would flash again.
  GameObjectFlashDelay->ClearListOfSceneObjects();
  for (const int cell : listOfNextOverlayLocations) {
    const auto arrows = GetCorrectReelArrows(cell);
    if (!arrows) continue;
    arrows->AdjustAdjacentArrows(listOfNextOverlayLocations);
    GameObjectFlashDelay->AddSceneObjectToFlash(&arrows->Owner());
  }
  // With nothing to flash, the step ends here instead of waiting for FlashFinished.
  if (GameObjectFlashDelay->GetSceneObjectFlashCount() == 0) return Finish();
  GameObjectFlashDelay->PerformDelayAction({this, &VantorReelArrowsController::FlashFinished});
}

}  // namespace Games::VantorLund
