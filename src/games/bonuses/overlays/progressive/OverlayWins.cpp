/*
 * Ties jackpot badges to the display of wins and switches an extension off away from the base
 * game. The forwarder adds the jackpots to the win list, and the container then frames a win with
 * a ProgressiveLevelName on the places the overlay controller reports. Other wins, and jackpots
 * without a badge, go the base class's way. Display remembers what it framed, and Stop relies on
 * that to take the same frames away.
 */
#include "OverlayWins.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/locations/GameLocationManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<MarrelOzzoReelOverlayCondition> registeredMarrelOzzoReelOverlayCondition{
    "Games.GmbRll_2_5R_1024W.Gimbo2ReelOverlayCondition"};
static const Registered<MarrelOzzoWinBoxContainer> registeredMarrelOzzoWinBoxContainer{
    "Games.GmbRll_2_5R_1024W.Gimbo2WinBoxContainer"};
static const Registered<TempMRZWinsForwarder> registeredTempMRZWinsForwarder;
static const Registered<MarrelOzzoLinesGMJOverlayController> registeredMarrelOzzoLinesGMJOverlayController;

void MarrelOzzoWinBoxContainer::Describe(Fields& fields) {
  WinBoxContainer::Describe(fields);
  fields(NAMED(overlayController));
}

// Dividing a place by reelHeight gives the reel, and the remainder gives the row: with three rows,
// 4 becomes reel 1, row 1. A height of zero is turned away before the division, and negative
// places are skipped.
std::vector<SymbolLocation> MarrelOzzoWinBoxContainer::Badges(const IWinData& win) const {
  std::vector<SymbolLocation> badges;
  if (reelHeight <= 0 || win.ProgressiveLevelName.empty() || !overlayController) return badges;
  for (const int place : overlayController->WinningOverlayPositions()) {
    if (place >= 0) badges.push_back({place / reelHeight, place % reelHeight});
  }
  return badges;
}

void MarrelOzzoWinBoxContainer::Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) {
  const std::vector<SymbolLocation> badges = Badges(*win);
  if (badges.empty()) return WinBoxContainer::Display(win, complete);
  for (const SymbolLocation& badge : badges) DisplayWinBox(badge, win->WinType, win->WinIndex);
  framed = badges;
  complete(*this, win);
}

// The badges may have gone meanwhile.
void MarrelOzzoWinBoxContainer::Stop(const Counted<IWinData>& win) {
  if (win->ProgressiveLevelName.empty() || framed.empty()) return WinBoxContainer::Stop(win);
  // The list is emptied as it is read, so a second Stop falls through to the base class.
  for (const SymbolLocation& badge : std::exchange(framed, {})) HideWinBox(badge);
}

void TempMRZWinsForwarder::ParseWinTypes(const INetworkData& winnings, WinList& winEntries) {
  WinsForwarder::ParseWinTypes(winnings, winEntries);
  // Ignoring OverlayWin leaves the list as the base class parsed it.
  if (std::ranges::count(winsToIgnore, WinType::OverlayWin) > 0) return;
  if (const INetworkData wins = Find(winnings, "ProgressiveWins", DataType::Object)) AddWinEntries(winEntries, wins);
}

void MarrelOzzoLinesGMJOverlayController::Disable() {
  const auto locations = GameLocationManager::Instance();
  // As long as no location is known, this counts as not being elsewhere and nothing is disabled.
  const bool isElsewhere = locations && locations->Data() && locations->Data()->CurrentLocation != "Base";
  if (isElsewhere && DisableGMJ) DisableGMJ->PerformDelayAction({});
}

}  // namespace Games::Shared
