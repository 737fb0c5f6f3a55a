/*
 * Shows and hides the lines and win frames of older games. The container finds a line by its
 * number and lets it show itself with its own frames; wins that aren't on a line light frames from
 * the container's list instead. If a forwarder and boxes are set, the lines are laid out anew
 * whenever patterns arrive. Two derived containers choose other colours or add hooks for wilds,
 * and the element at the end translates Display and Stop of the newer win cycle into these calls.
 */
#include "LegacyPaylineContainer.h"

namespace Games::Shared {

static const Registered<LegacyPayline> registeredLegacyPayline;
static const Registered<LegacyPaylineContainer> registeredLegacyPaylineContainer;
static const Registered<WaysPaylineContainer> registeredWaysPaylineContainer;
static const Registered<PaylineContainerwithCustomWinbox> registeredPaylineContainerwithCustomWinbox;
static const Registered<LegacyPaylineWinboxElement> registeredLegacyPaylineWinboxElement;

// One line

void LegacyPayline::Describe(Fields& fields) { fields(NAMED(paylineNumber, chiclet, outline, winBoxes, enableOffset)); }

bool LegacyPayline::ShowPayline(const std::vector<SymbolLocation>& winIndexes) {
  // A line that is shown already returns here, and its frames stay as they are.
  if (!ShowPayline(CurrentColor())) return false;
  for (const SymbolLocation& location : winIndexes) {
    const bool exists = location.reel >= 0 && location.reel < static_cast<int>(winBoxes.size());
    // A line has one frame per reel, so only the reel of a location matters. Reels without a frame
    // are passed over.
    const Ref<LineRenderer> box = exists ? winBoxes[location.reel] : nullptr;
    // A frame that is on already keeps its colour.
    if (box && !box->Owner().Active()) ColorsContainer::Light(*box, CurrentColor());
  }
  return true;
}

void LegacyPayline::ChangeDisplay(bool displayStatus) {
  // A line with an offset stays active and only changes place: from (0, 0, 0) with an offset of
  // (0, 5, 0) it is shown at (0, 5, 0) and hidden at (0, 0, 0). Other lines are switched on and
  // off as objects.
  if (Moves()) {
    Owner().localPosition = displayStatus ? initialLocation + enableOffset : initialLocation;
    DisplayChanged(displayStatus, true);
  } else {
    Owner().SetActive(displayStatus);
    if (outline) outline->Owner().SetActive(displayStatus);
    displaying = displayStatus;
  }
}

void LegacyPayline::DisplayChanged(bool displayStatus, bool controlPayline) {
  if (!Moves() && outline && controlPayline) outline->Owner().SetActive(displayStatus);
  if (chiclet) chiclet->SetActive(displayStatus);
  for (const auto& box : winBoxes) {
    // Frames are only switched off here. Which ones come on depends on the win, so ShowPayline
    // lights them.
    if (box && !displayStatus) box->Owner().SetActive(false);
  }
  displaying = displayStatus;
}

// A shown line stays so while the whole scene is away.
void LegacyPayline::OnEnabled() {
  // An object that was enabled without being shown gets its marker and frames switched off; the
  // outline is left alone.
  if (!displaying) DisplayChanged(false, false);
}

void LegacyPayline::OnDisabled() {
  if (!Owner().Active()) DisplayChanged(false, true);
}

// All of them

void LegacyPaylineContainer::Describe(Fields& fields) {
  fields(NAMED(paylines, winBoxes, reelHeight, paylinesForwarder, boxesOnTheWay));
}

void LegacyPaylineContainer::OnCreated() {
  // The handler uses boxesOnTheWay without a check, so it is subscribed only if both are there.
  if (!paylinesForwarder || !boxesOnTheWay) return;
  paylinesForwarder->PaylinesChanged.Add(this, &LegacyPaylineContainer::PaylinesChangedHandler);
}

// Where the content has fewer lines, its colours begin anew.
void LegacyPaylineContainer::PaylinesChangedHandler(const PaylinePatterns& patterns) {
  const size_t colors = paylines.size();
  for (size_t i = 0; i < patterns.size() && colors > 0; ++i) {
    if (i == paylines.size()) {
      SceneObject& copy = paylines[i - colors]->Owner().Copy(Owner());
      copy.name = "Line" + std::to_string(i);
      paylines.push_back(copy.Get<LegacyPayline>());
    }
    LegacyPayline& line = *paylines[i];
    // Numbers follow the order of the patterns from 0, whatever the content had set. Lines beyond
    // the last pattern keep what they had.
    line.paylineNumber = static_cast<int>(i);
    // Without a reel height the line keeps the frames it has from the content.
    if (reelHeight > 0) line.winBoxes = boxesOnTheWay->BoxesAlong(patterns[i]);
    const auto points = boxesOnTheWay->LineAlong(patterns[i], Owner());
    for (LineRenderer* each : line.Owner().AllBelow<LineRenderer>(true)) each->points = points;
  }
}

bool LegacyPaylineContainer::ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) {
  const auto line = Find(paylineNumber);
  // An unknown line and one already shown give the same answer, and PaylineShown isn't raised for
  // either.
  if (!line || !line->ShowPayline(winIndexes)) return false;
  PaylineShown(paylineNumber);
  return true;
}

bool LegacyPaylineContainer::ShowAllPaylines() {
  // No locations are passed, so the lines come on without frames of their own. The call is
  // virtual, so a derived container's additions run for each line.
  return ChangeAll(AllPaylinesShown, [this](int number) { return ShowPayline(number, {}); });
}

bool LegacyPaylineContainer::HideAllPaylines(bool hideAllWinBoxes) {
  // No event is handed over here, because AllPaylinesHidden is raised below, after the frames have
  // gone out too.
  const bool any = ChangeAll({}, [this](int number) { return HidePayline(number); });
  if (hideAllWinBoxes) HideAllWinBoxes();
  if (any) AllPaylinesHidden();
  return any;
}

Color LegacyPaylineContainer::GetPaylineColor(int paylineNumber) const {
  const auto line = Find(std::max(0, paylineNumber));
  return line ? line->CurrentColor() : Color();
}

void LegacyPaylineContainer::ShowWinBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations,
                                          bool scatterWin) {
  const Color color = scatterWin ? GetScatterColor(winIndex) : GetPaylineColor(winIndex);
  for (const SymbolLocation& location : winLocations) {
    const auto box = WinBoxContainer::FindWinBox(winBoxes, reelHeight, location);
    // Where no frame is found, WinBoxShown isn't raised either.
    if (!box) continue;
    ColorsContainer::Light(*box, color);
    WinBoxShown(location);
  }
}

void LegacyPaylineContainer::HideWinBoxes(const std::vector<SymbolLocation>& winLocations) {
  // Frames are found by reel and row, which needs the height. Without it this returns before
  // WinBoxesHidden is raised.
  if (reelHeight < 1) return;
  for (const SymbolLocation& location : winLocations) {
    if (const auto box = WinBoxContainer::FindWinBox(winBoxes, reelHeight, location)) box->Owner().SetActive(false);
  }
  WinBoxesHidden();
}

void LegacyPaylineContainer::HideAllWinBoxes() {
  // Goes through the list without looking up places, so it needs no reel height, and it raises
  // WinBoxesHidden even if no frame was on.
  for (const auto& box : winBoxes) {
    if (box) box->Owner().SetActive(false);
  }
  WinBoxesHidden();
}

// Other kinds

void WaysPaylineContainer::Describe(Fields& fields) {
  LegacyPaylineContainer::Describe(fields);
  fields(NAMED(waysWinColors, scatterWinColors));
}

Color WaysPaylineContainer::ColorOf(const std::vector<Color>& colors, int index) {
  // Negative values are raised to 0 before the cast, which would turn them into huge numbers. With
  // five colours, -1 takes the first, 4 the last, and 5 the default colour.
  const auto place = static_cast<size_t>(std::max(0, index));
  return place < colors.size() ? colors[place] : Color();
}

void PaylineContainerwithCustomWinbox::Describe(Fields& fields) {
  LegacyPaylineContainer::Describe(fields);
  fields(NAMED(reelContainer));
}

bool PaylineContainerwithCustomWinbox::ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) {
  // The wilds' frames are added only when the line has just come on.
  if (!LegacyPaylineContainer::ShowPayline(paylineNumber, winIndexes)) return false;
  DisplayWildBoxes(paylineNumber, winIndexes, false, false);
  return true;
}

bool PaylineContainerwithCustomWinbox::HidePayline(int paylineNumber) {
  // Done first and in any case, even if the line turns out not to be shown.
  HideWildWinBoxes();
  return LegacyPaylineContainer::HidePayline(paylineNumber);
}

void PaylineContainerwithCustomWinbox::HideWinBoxes(const std::vector<SymbolLocation>& winLocations) {
  LegacyPaylineContainer::HideWinBoxes(winLocations);
  HideWildWinBoxes();
}

void PaylineContainerwithCustomWinbox::HideAllWinBoxes() {
  // HideAllPaylines reaches this override too when asked to hide the frames, as it does at the
  // start.
  LegacyPaylineContainer::HideAllWinBoxes();
  HideWildWinBoxes();
}

// In the newer win cycle

void LegacyPaylineWinboxElement::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  if (!paylineContainer) return complete(*this, win);
  // For a line win WinIndex is the number of the line; for others it only picks the colour of the
  // frames.
  if (win->WinType == WinType::LineWin) {
    paylineContainer->ShowPayline(win->WinIndex, win->SymbolLocations);
  } else {
    paylineContainer->ShowWinBoxes(win->WinIndex, win->SymbolLocations, win->WinType == WinType::ScatterWin);
  }
  // Nothing here takes time, so the win is reported at once, whether or not the line changed.
  complete(*this, win);
}

void LegacyPaylineWinboxElement::Stop(const Counted<IWinData>& win) {
  if (!paylineContainer) return;
  // The same split as in Display, so that what was shown there is what gets hidden.
  if (win->WinType == WinType::LineWin) {
    paylineContainer->HidePayline(win->WinIndex);
  } else {
    paylineContainer->HideWinBoxes(win->SymbolLocations);
  }
}

}  // namespace Games::Shared
