#include "StackWinBoxes.h"

namespace Games::Shared {

static const Registered<StackWinBoxes> registeredStackWinBoxes;

void StackWinBoxes::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(reelContainer, rowHeight));
}

void StackWinBoxes::OnCreated() {
  if (!winBoxes.empty() && winBoxes.front()) shape = winBoxes.front()->points;
}

// The lowest symbol of the stack that stands there, which draws all of it.
StackWinBoxes::Foot StackWinBoxes::FootOf(const SymbolLocation& location) const {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  for (int row = location.row; reel && row < reel->ReelHeight(); ++row) {
    const auto symbol = reel->GetSymbol(row).As<QTAStackSymbol>();
    if (symbol && symbol->stackID > row - location.row && symbol->stackID > 1) {
      return {{location.reel, row}, symbol->stackID};
    }
  }
  return {location};
}

void StackWinBoxes::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  const Foot foot = FootOf(location);
  if (const Ref<LineRenderer> box = GetWinBox(foot.location.reel, foot.location.row)) {
    box->points = shape;
    for (glm::vec2& point : box->points) {
      if (point.y > 0) point.y += rowHeight * static_cast<float>(foot.height - 1);
    }
  }
  WinBoxContainer::DisplayWinBox(foot.location, winType, winIndex);
}

// The reels may turn already, and then no stack stands there any more.
void StackWinBoxes::HideWinBox(const SymbolLocation& location) {
  WinBoxContainer::HideWinBox(location);
  WinBoxContainer::HideWinBox(FootOf(location).location);
}

}  // namespace Games::Shared
