/*
 * Finds the frame for a winning cell in three steps: by reel, by the height that the reel reports
 * at that moment, and by row.
 */
#include "MassiveWaysWinBoxContainer.h"

namespace Games::Shared {

static const Registered<MassiveWaysWinBoxContainer> registeredMassiveWaysWinBoxContainer;

Ref<LineRenderer> MassiveWaysWinBoxContainer::WinBoxHolder::operator[](int row) const {
  return row >= 0 && row < Count() ? winBoxes[static_cast<size_t>(row)] : nullptr;
}

auto MassiveWaysWinBoxContainer::MassiveWaysBoxes::operator[](int height) const -> const WinBoxHolder* {
  // Heights count from 1 and rows from 0: on a reel with four rows, boxHolders[3] holds the frames
  // for rows 0 to 3.
  return height >= 1 && height <= Count() ? &boxHolders[static_cast<size_t>(height - 1)] : nullptr;
}

Ref<LineRenderer> MassiveWaysWinBoxContainer::GetWinBox(int reel, int row) const {
  const Ref<IReel> turned = reelContainer ? reelContainer->Reel(reel) : nullptr;
  if (!turned || reel >= static_cast<int>(reelBoxHolders.size())) return nullptr;
  const WinBoxHolder* const boxes = reelBoxHolders[static_cast<size_t>(reel)][turned->ReelHeight()];
  return boxes ? (*boxes)[row] : nullptr;
}

Color MassiveWaysWinBoxContainer::GetWinBoxColor(WinType winType, int winIndex) const {
  return ConditionalColorsContainer::ColorOf(colorContainers, winType, winIndex);
}

}  // namespace Games::Shared
