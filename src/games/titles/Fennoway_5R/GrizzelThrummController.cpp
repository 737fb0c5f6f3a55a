/*
 * Keeps the previous and the current cell of two cows on a five by five grid, and tells listeners
 * when a reel starts under one of them or lands where one arrives. ForwardData moves the current
 * cells to the previous ones, reads the new ones and derives the directions from both. Until all
 * reels have stopped, parsedSpinData tells which pair is the one they still stand on. Cells that
 * land under a cow become wilds, except the centre.
 */
#include "GrizzelThrummController.h"

#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Fennoway_5R {

using namespace DataForwarderUtility;

static const Registered<GrizzelThrummController> registeredGrizzelThrummController;
static const Registered<GrizzelThrummReelController> registeredGrizzelThrummReelController;
static const Registered<GrizzelThrummCountCondition> registeredGrizzelThrummCountCondition;

static constexpr int allCows = 2;

void GrizzelThrummController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, cowsRemainingMeter, bells, wxBell, wyBell));
}

void GrizzelThrummController::OnStarted() {
  reelContainer->ReelStarted.Add(this, &GrizzelThrummController::OnReelStarted);
  reelContainer->ReelStopped.Add(this, &GrizzelThrummController::OnReelStopped);
  reelContainer->AllReelsStopped.Add(this, &GrizzelThrummController::OnAllReelsStopped);
}

void GrizzelThrummController::OnDisabled() {
  prevPositions.Reset();
  currentPositions.Reset();
  ShowCows(allCows);
}

// What the server says

std::vector<DataForwardingSetting> GrizzelThrummController::ForwarderSettings() const {
  return SpinOutcomeSettings("SpinResult\\FreeGamesParameters\\HayveltWilds");
}

int GrizzelThrummController::GetThrummReel(const INetworkData& location) {
  const int column = static_cast<int>(LongAt(location, "Column", -1));
  const int row = static_cast<int>(LongAt(location, "Row", -1));
  // The grid is square, so rows share the limit of the columns. Column 2, row 2 gives 12, the
  // centre; a missing field gives -1, which is no cell.
  const bool isInside = column >= 0 && column < COLUMNS && row >= 0 && row < COLUMNS;
  return isInside ? row + column * COLUMNS : -1;
}

void GrizzelThrummController::ForwardData(const INetworkData& node) {
  // This has to come before the new cells are read, or the step between the two could not be
  // worked out.
  prevPositions = currentPositions;
  if (Is(node, DataType::Object)) {
    currentSpin = static_cast<int>(LongAt(node, "SpinNum", currentSpin));
    const int wx = GetThrummReel(Find(node, "Wild2XLoc", DataType::Object));
    const int wy = GetThrummReel(Find(node, "Wild3XLoc", DataType::Object));
    currentPositions.Reset();
    // If either place is missing or outside the grid, both stay unset, and unset places read as
    // the centre.
    if (wx >= 0 && wy >= 0) currentPositions = {wx, wy};
    CalculateThrummPositionChange();
  }
  parsedSpinData = true;
}

void GrizzelThrummController::CalculateThrummPositionChange() {
  wxDirection = GetDirection(prevPositions.WxThrummReel() - currentPositions.WxThrummReel());
  wyDirection = GetDirection(prevPositions.WyThrummReel() - currentPositions.WyThrummReel());
}

GrizzelDirection GrizzelThrummController::GetDirection(int diff) {
  // The old cell minus the new one, with 5 cells to a column: 12 to 6 gives 6, left and up; 12 to
  // 13 gives -1, down. Standing still gives None, and so does a leap such as 12 to 22.
  switch (diff) {
    case COLUMNS + 1:
      return GrizzelDirection::LeftUp;
    case COLUMNS:
      return GrizzelDirection::Left;
    case COLUMNS - 1:
      return GrizzelDirection::LeftDown;
    case 1:
      return GrizzelDirection::Up;
    case -1:
      return GrizzelDirection::Down;
    case 1 - COLUMNS:
      return GrizzelDirection::RightUp;
    case -COLUMNS:
      return GrizzelDirection::Right;
    case -COLUMNS - 1:
      return GrizzelDirection::RightDown;
    default:
      return GrizzelDirection::None;
  }
}

// The reels

void GrizzelThrummController::OnReelStarted(int reel) {
  if (HasAny(reelContainer->State(), ReelState::Slamming)) return;
  // Once the data of this spin is in, the cells the cows are about to leave are the previous ones;
  // before that they are still the current ones.
  const ThrummPosition& standing = parsedSpinData ? prevPositions : currentPositions;
  const bool isWx = reel == standing.WxThrummReel();
  if (reel == CENTER_REEL_INDEX || (!isWx && reel != standing.WyThrummReel())) return;
  WearBell(reel, isWx);
  GrizzelReelSpinStarted(reel);
}

void GrizzelThrummController::OnReelStopped(int reel) {
  // Who stays in the barn has no figure there, and would hide that of the other one.
  if (reel == currentPositions.WxThrummReel() && (reel != CENTER_REEL_INDEX || reel != prevPositions.WxThrummReel())) {
    // When WX goes from 12 to 6, the landing of 6 carries 12, so that the figure that walked from
    // there can be hidden.
    GrizzelReelStopped(prevPositions.WxThrummReel());
  } else if (reel == currentPositions.WyThrummReel() &&
             (reel != CENTER_REEL_INDEX || reel != prevPositions.WyThrummReel())) {
    GrizzelReelStopped(prevPositions.WyThrummReel());
  }
  SwapWildReel(reel);
}

void GrizzelThrummController::SwapWildReel(int reel) {
  if (reel == CENTER_REEL_INDEX) return;
  if (reel == currentPositions.WxThrummReel()) BringWild(reelContainer->Reel(reel), 0, "WX");
  if (reel == currentPositions.WyThrummReel()) BringWild(reelContainer->Reel(reel), 0, "WY");
}

void GrizzelThrummController::WearBell(int reel, bool isWx) const {
  if (reel < static_cast<int>(bells.size()) && bells[reel]) bells[reel]->sprite = isWx ? wxBell : wyBell;
}

// The meter

void GrizzelThrummController::ShowCows(int cows) const {
  if (cowsRemainingMeter) cowsRemainingMeter->SetValue(cows);
}

void GrizzelThrummController::UpdateTotalCows() {
  // Each flag adds 0 or 1: WX home and WY at 7 leaves 1. Both named as home gives 0, but two unset
  // places give 2.
  ShowCows(AreAllOffReel() ? 0 : currentPositions.IsWxCenter() + currentPositions.IsWyCenter());
}

void GrizzelThrummController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  // A game just loaded has no step to show, so the previous cells are made equal to the current
  // ones.
  wxDirection = wyDirection = GrizzelDirection::None;
  prevPositions = currentPositions;
  SwapWildReel(currentPositions.WxThrummReel());
  SwapWildReel(currentPositions.WyThrummReel());
  const bool isOneHome = currentPositions.IsWxCenter() || currentPositions.IsWyCenter();
  ShowCows(currentSpin <= 1 ? allCows : AreAllOffReel() ? 0 : isOneHome ? 1 : allCows);
}

void GrizzelThrummReelController::Describe(Fields& fields) {
  ReelController::Describe(fields);
  // The inherited arrival is described under this name, which the data must therefore use.
  fields("grizzelThrummDelay", arrival);
}

bool GrizzelThrummCountCondition::Passes() const {
  const auto& positions = grizzelThrummController->CurrentPositions();
  // Each negation counts one cow away from the centre: cells 7 and 12 give 1. Unset places count
  // as home.
  return !positions.IsWxCenter() + !positions.IsWyCenter() == grizzelThrummCount;
}

}  // namespace Games::Fennoway_5R
