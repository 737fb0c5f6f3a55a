#pragma once

#include "games/core/reels/IReelContainer.h"
#include "games/core/wins/WinBoxContainer.h"

namespace Games::Shared {

// Frames winning symbols whose size changes with the height of their reel: for each height it has frames of its own.
class MassiveWaysWinBoxContainer : public WinBoxContainerBase {
 public:
  using ConditionalColorsContainer = WinBoxContainer_Gen2::ConditionalColorsContainer;

  // The frames of a reel with so many rows, from the top down.
  struct WinBoxHolder {
    std::vector<Ref<LineRenderer>> winBoxes;
    void Describe(Fields& fields) { fields(NAMED(winBoxes)); }
    int Count() const { return static_cast<int>(winBoxes.size()); }
    Ref<LineRenderer> operator[](int row) const;
  };
  // Those of a reel with one row, with two, and so on.
  struct MassiveWaysBoxes {
    std::vector<WinBoxHolder> boxHolders;
    void Describe(Fields& fields) { fields(NAMED(boxHolders)); }
    int Count() const { return static_cast<int>(boxHolders.size()); }
    const WinBoxHolder* operator[](int height) const;  // null when there is none
  };

  void Describe(Fields& fields) override { fields(NAMED(reelContainer, colorContainers, reelBoxHolders)); }

  Ref<IReelContainer> reelContainer;
  std::vector<ConditionalColorsContainer> colorContainers;  // the first that fits counts
  std::vector<MassiveWaysBoxes> reelBoxHolders;

 protected:
  Ref<LineRenderer> GetWinBox(int reel, int row) const override;
  Color GetWinBoxColor(WinType winType, int winIndex) const override;
};

}  // namespace Games::Shared
