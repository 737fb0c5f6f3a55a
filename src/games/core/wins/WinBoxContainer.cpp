/*
 * Lights and hides the frames around the symbols of a win. The base class walks the win's
 * locations, asks the subclass for the box and the colour of each, and reports completion in the
 * same call, so how long the frames are seen is up to whoever calls Stop. One subclass keeps all
 * boxes in a flat list with a fixed reel height, the other keeps a list per reel and can make
 * colours depend on conditions. A location without a box is passed over.
 */
#include "WinBoxContainer.h"

namespace Games::Shared {

static const Registered<WinBoxContainer> registeredWinBoxContainer;
static const Registered<WinBoxContainer_Gen2> registeredWinBoxContainer_Gen2;

void WinBoxContainerBase::WinTypeColorsContainer::Describe(Fields& fields) {
  fields(NAMED(type));
  fields("ColorsContainer", colors);
}

void WinBoxContainerBase::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  for (const SymbolLocation& location : win->SymbolLocations) DisplayWinBox(location, win->WinType, win->WinIndex);
  complete(*this, win);
}

void WinBoxContainerBase::Stop(const Counted<IWinData>& win) {
  for (const SymbolLocation& location : win->SymbolLocations) HideWinBox(location);
}

// A box shared by two wins has the colour of the win displayed last.
void WinBoxContainerBase::DisplayWinBox(const SymbolLocation& location, WinType winType, int winIndex) {
  const auto box = GetWinBox(location.reel, location.row);
  if (box) ColorsContainer::Light(*box, GetWinBoxColor(winType, winIndex));
}

void WinBoxContainerBase::HideWinBox(const SymbolLocation& location) {
  if (const auto box = GetWinBox(location.reel, location.row)) box->Owner().SetActive(false);
}

// Reels of one height

void WinBoxContainer::Describe(Fields& fields) {
  fields(NAMED(reelHeight, winBoxes));
  fields("ListOfColorsContainer", listOfColorsContainer);
}

Ref<LineRenderer> WinBoxContainer::GetWinBox(int reel, int row) const {
  return FindWinBox(winBoxes, reelHeight, {reel, row});
}

Ref<LineRenderer> WinBoxContainer::FindWinBox(const std::vector<Ref<LineRenderer>>& winBoxes, int reelHeight,
                                              const SymbolLocation& location) {
  const auto [reel, row] = location;
  // With reelHeight 3, reel 2 and row 1 give 2 * 3 + 1 = 7. The row needs its own check below,
  // because row 3 of reel 0 would give 3, the top box of reel 1.
  const int index = reel * reelHeight + row;
  const bool exists = reel >= 0 && row >= 0 && row < reelHeight && index < static_cast<int>(winBoxes.size());
  return exists ? winBoxes[index] : nullptr;
}

std::vector<Ref<LineRenderer>> WinBoxContainer::BoxesAlong(const std::vector<int>& rows) const {
  std::vector<Ref<LineRenderer>> boxes;
  // The number of boxes gathered so far is the reel that comes next. Missing boxes are entered as
  // empty ones, or later rows would be looked up on the wrong reel.
  for (const int row : rows) boxes.push_back(GetWinBox(static_cast<int>(boxes.size()), row));
  return boxes;
}

std::vector<glm::vec2> WinBoxContainer::LineAlong(const std::vector<int>& rows, const SceneObject& place) const {
  std::vector<glm::vec2> points;
  for (const auto& box : BoxesAlong(rows)) {
    // A damaged line takes no others along.
    if (box) points.push_back(place.ToLocal(box->Owner().WorldPosition()));
  }
  if (points.size() < 2) return points;
  // Half the distance between the first two boxes leads from a middle to an edge, which takes
  // evenly spaced reels for granted. Middles at x = -2, 0 and 2 give 1, so the line runs from -3
  // to 3. The ends stay level, as y is 0.
  const glm::vec2 toEdge((points[1].x - points[0].x) / 2, 0);
  points.insert(points.begin(), points.front() - toEdge);
  points.push_back(points.back() + toEdge);
  return points;
}

Color WinBoxContainer::GetWinBoxColor(WinType winType, int winIndex) const {
  // An entry for WinType::Unknown fits every win, so entries for a certain type have to stand
  // before it.
  for (const WinTypeColorsContainer& each : listOfColorsContainer) {
    if (each.Fits(winType)) return each.colors->GetColorForIndex(winIndex);
  }
  return {};
}

// Reels of any height

void WinBoxContainer_Gen2::ConditionalColorsContainer::Describe(Fields& fields) {
  WinTypeColorsContainer::Describe(fields);
  fields(NAMED(condition));
}

Ref<LineRenderer> WinBoxContainer_Gen2::GetWinBox(int reel, int row) const {
  if (reel < 0 || reel >= static_cast<int>(winBoxes.size())) return nullptr;
  const auto& boxes = winBoxes[reel].winBoxes;
  return row >= 0 && row < static_cast<int>(boxes.size()) ? boxes[row] : nullptr;
}

int WinBoxContainer_Gen2::Count() const {
  size_t count = 0;
  for (const ReelBoxes& reel : winBoxes) count += reel.winBoxes.size();
  return static_cast<int>(count);
}

Color WinBoxContainer_Gen2::ConditionalColorsContainer::ColorOf(
    const std::vector<ConditionalColorsContainer>& containers, WinType winType, int winIndex) {
  for (const ConditionalColorsContainer& each : containers) {
    // An entry whose condition fails doesn't end the search. Conditions are asked anew at each
    // call, so the same win can get another colour later.
    const bool counts = each.Fits(winType) && (!each.condition || each.condition->Passes());
    if (counts) return each.colors->GetColorForIndex(winIndex);
  }
  return {};
}

}  // namespace Games::Shared
