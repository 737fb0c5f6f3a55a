#include "CustomWinBox.h"

#include "games/core/media/ISetColor.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

static const Registered<CustomWinBox> registeredCustomWinBox;
static const Registered<CustomWinBoxContainer> registeredCustomWinBoxContainer;

void CustomWinBox::ShowWinBox(std::optional<Color> color) {
  if (!showDelay) return;
  ISetColor* const colored = Get<ISetColor>();
  if (color && colored) colored->SetColor(*color);
  showDelay->PerformDelayAction({});
}

void CustomWinBoxContainer::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(reelContainer));
}

ICustomWinBox* CustomWinBoxContainer::FindCustomWinBox(const SymbolLocation& location) const {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  const auto symbols = reel ? reel->DisplayingSymbols() : std::vector<Ref<Symbol>>();
  const auto row = static_cast<size_t>(location.row);
  return row < symbols.size() && symbols[row] ? symbols[row]->Owner().GetBelow<ICustomWinBox>() : nullptr;
}

void CustomWinBoxContainer::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  if (ICustomWinBox* const box = FindCustomWinBox(location)) {
    box->ShowWinBox(GetWinBoxColor(winType, winIndex));
  } else {
    WinBoxContainer::DisplayWinBox(location, winType, winIndex);
  }
}

void CustomWinBoxContainer::HideWinBox(const SymbolLocation& location) {
  if (ICustomWinBox* const box = FindCustomWinBox(location)) {
    box->HideWinBox();
  } else {
    WinBoxContainer::HideWinBox(location);
  }
}

}  // namespace Games::Shared
