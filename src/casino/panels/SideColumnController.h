#pragma once

#include "CasinoCabinetPanelController.h"
#include "integration/cabinet/GamePanel.h"

namespace Vorq::Casino {

// A column beside the game. The game gives way to it, and takes back the room when nothing stands there. Some games
// want a side for themselves, or leave it empty for a while.
class SideColumnController : public CasinoComponentController {
 protected:
  using DisplayMode = Integration::CabinetInterface::GamePanelDisplayMode;
  enum class Side { Left, Right };

  explicit SideColumnController(Side side) : side(side) {}

  void InitializeController() override;
  void ScaleFactorUpdatedHandler(float) override { FitToScreen(); }
  // The column is as high as its panel of the cabinet.
  virtual void FitToScreen();

  virtual bool NeedsRoom() const = 0;
  virtual bool IsOutOfSight() const = 0;
  virtual bool IsWanted() const { return true; }
  // The game lets it have its side again, or wants it.
  virtual void Come() { Show(); }
  virtual void Go() { Hide(); }

  bool IsSideHidden() const { return IsSideTaken() || IsSideInvisible(); }
  // An invisible side keeps its room, so that the game stays where it is.
  bool KeepsItsRoom() const { return IsSideInvisible() && !IsSideTaken(); }
  void GiveRoomBack();

  Ref<SceneObject> componentContainer;
  bool isLeaving = false;  // it gives its room back when it is out of sight

 private:
  bool IsSideTaken() const;
  bool IsSideInvisible() const;
  void DisplayModeChangedHandler(DisplayMode mode, Integration::CabinetInterface::DisplayModeChangeBehavior behavior);

  Side side;
  DisplayMode displayMode{};
};

}  // namespace Vorq::Casino
