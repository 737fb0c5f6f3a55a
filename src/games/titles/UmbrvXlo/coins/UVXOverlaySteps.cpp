/*
 * Starts the flows of coins and animates or replaces the symbols beneath them. The coin player
 * notes winning positions when wins are forwarded; once performed, it marks the coins it finds as
 * winning or not and then starts their flows. That mark decides whether the step for the symbol
 * beneath a coin plays a wild or holds it still. The step for jumped wilds also works from the
 * data it last received, so in both cases the data has to arrive before the step is performed.
 */
#include "UVXOverlaySteps.h"

#include "../UVXWinEntry.h"

namespace Games::UmbrvXlo {

static const Registered<UVXOverlayCoinAnimPlayer> registeredUVXOverlayCoinAnimPlayer;
static const Registered<UVXSetOverlayToFeatureCompleteTextDelay> registeredUVXSetOverlayToFeatureCompleteTextDelay;
static const Registered<UVXAnimateSymbolUnderCoinDelay> registeredUVXAnimateSymbolUnderCoinDelay;
static const Registered<UVXUpdateUnderCoinSymbolsDelay> registeredUVXUpdateUnderCoinSymbolsDelay;

// All coins of a name

void UVXOverlayCoinAnimPlayer::Describe(Fields& fields) {
  fields(NAMED(zoziduOverlayController, duvodOverlayController, zoziduReelContainer, duvodReelContainer, winsForwarder,
               winsListModifier, overlayName, spinBlankCoins, movieTypeToPlay));
}

void UVXOverlayCoinAnimPlayer::OnStarted() {
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &UVXOverlayCoinAnimPlayer::WinsForwarderOnForwardWins);
}

void UVXOverlayCoinAnimPlayer::WinsForwarderOnForwardWins(const WinList& wins) {
  // Cleared on every forward, so that positions of earlier wins can't mark coins of this one.
  zoziduWinPositions.clear();
  duvodWinPositions.clear();
  for (const auto& win : winsListModifier ? winsListModifier->AdjustWinsList(wins) : wins) {
    const auto entry = win.As<UVXWinEntry>();
    if (!entry) continue;
    // Whatever isn't named "Zozidu" counts as duvod.
    auto& positions = entry->ReelSection == "Zozidu" ? zoziduWinPositions : duvodWinPositions;
    positions.insert(positions.end(), win->SymbolLocations.begin(), win->SymbolLocations.end());
  }
}

void UVXOverlayCoinAnimPlayer::Perform() {
  // With a forwarder, both controllers and both reel containers must be set, as they are
  // dereferenced unchecked. Without one, a missing controller is skipped and the win marks of the
  // coins stay as they are.
  if (winsForwarder) {
    HandleOverlaySymbols(*zoziduOverlayController, *zoziduReelContainer, zoziduWinPositions);
    HandleOverlaySymbols(*duvodOverlayController, *duvodReelContainer, duvodWinPositions);
  } else {
    for (const auto& controller : {zoziduOverlayController, duvodOverlayController}) {
      for (const auto& coin : controller ? controller->ActiveCoins() : std::vector<Ref<UVXOverlay>>()) {
        if (coin) RunOverlayDelays(*coin);
      }
    }
  }
  Finish();
}

void UVXOverlayCoinAnimPlayer::HandleOverlaySymbols(const UVXOverlayController& coins, const ReelContainer& reels,
                                                    const std::vector<SymbolLocation>& winPositions) const {
  if (!coins.OverlayData()) return;
  // The loop runs over a copy of the list, so it stays valid even if a flow started within it
  // changes the original.
  for (const auto& info : std::vector(coins.OverlayData()->OverlaySymbols)) {
    const int reel = info->WindowColumn, row = info->WindowRow;
    // Coins outside the reels or their height have no symbol to be looked up and are passed over.
    const bool isSeen = reel >= 0 && reel < reels.ReelCount() && row >= 0 && row < reels.reels[reel]->ReelHeight();
    const Ref<Symbol> symbol = isSeen ? reels.reels[reel]->GetSymbol(row) : nullptr;
    const auto place = symbol ? symbol->GetSubSymbol<OverlaySymbol>() : nullptr;
    const auto coin = place ? place->OverlayObject().As<UVXOverlay>() : nullptr;
    if (!coin) continue;
    // Set before the flows start, because UVXAnimateSymbolUnderCoinDelay reads it.
    coin->IsInNormalWin = std::ranges::count(winPositions, SymbolLocation{reel, row}) > 0;
    RunOverlayDelays(*coin);
  }
}

// Part of a name is enough: "Prog" reaches every coin whose name contains it. With spinBlankCoins
// and overlayName "VS", a "Null" coin and the "Prog" coins turn along.
bool UVXOverlayCoinAnimPlayer::PlaysOn(const std::string& coinName) const {
  if (Contains(coinName, overlayName)) return true;
  if (!spinBlankCoins) return false;
  return coinName == "Null" || (Contains(coinName, "FreeGames") && overlayName != "Freegames") ||
         (Contains(coinName, "Prog") && !Contains(overlayName, "Prog")) || (coinName == "VS" && overlayName != "VS");
}

void UVXOverlayCoinAnimPlayer::RunOverlayDelays(UVXOverlay& coin) const {
  const auto* const flows = coin.GetCurrentOverlayComponents();
  if (flows && PlaysOn(flows->overlayName)) PlayMovie(*flows);
  // A wild beneath plays its win whatever the coin's name and the chosen movie. The reset flow
  // below doesn't ask for the name either.
  if (coin.HasSymbolBeneath("WW")) coin.PlaySymbolUnderCoinWin();
  if (flows && movieTypeToPlay == OverlayMovieType::RESET) flows->onResetFlow->PerformDelayAction({});
}

void UVXOverlayCoinAnimPlayer::PlayMovie(const UVXOverlay::UVXOverlayComponents& flows) const {
  // The order must match OverlayMovieType, whose value is the index. RESET would be index 3, past
  // the end, so it has to leave before the lookup.
  const DelayObject* const movies[] = {&flows.onWinFlow, &flows.onFeatureInitiatedFlow, &flows.onFeatureCompleteFlow};
  if (movieTypeToPlay == OverlayMovieType::RESET) return;
  const DelayObject movie = *movies[int(movieTypeToPlay)];
  // The interrupt comes before the start, so that it meets an earlier run and not the new one.
  movie->InterruptReset(true);
  movie->PerformDelayAction({});
}

// The others

void UVXSetOverlayToFeatureCompleteTextDelay::Perform() {
  for (const auto& controller : {zoziduOverlayController, duvodOverlayController}) {
    if (!controller) continue;
    if (movieType == MovieType::VS_COMPLETE) {
      controller->SetOverlaysToVSCompleteText();
    } else {
      controller->SetOverlaysToBonusCompleteText();
    }
  }
  Finish();
}

void UVXAnimateSymbolUnderCoinDelay::Perform() {
  const Ref<SceneObject> symbol = overlay ? overlay->symbolBeneath : nullptr;
  if (const Ref<ClipPlayer> clips = symbol ? symbol->GetBelow<ClipPlayer>() : nullptr) {
    // The first two characters of the object's name choose the clip: a W means a wild, "M1" plays
    // "M1_Overlay", and "M3" plays "M3".
    const std::string prefix = symbol->name.substr(0, 2);
    if (Contains(prefix, "W")) {
      const char* const loop = overlay->isGoldWild ? "WWGoldLoop" : "WWLoop";
      clips->Stop();
      if (overlay->IsInNormalWin) {
        clips->Play(loop);
      } else {
        clips->Pose(loop, 0);
      }
    } else if (Contains(prefix, "M") && !clips->IsPlaying()) {
      // Reached only when nothing plays, so a running animation isn't started over.
      clips->Play(prefix == "M1" || prefix == "M2" ? prefix + "_Overlay" : prefix);
    }
  }
  Finish();
}

void UVXUpdateUnderCoinSymbolsDelay::OnStarted() {
  if (!wildsDataForwarder) return;
  wildsDataForwarder->DataReceived.Add(this, &UVXUpdateUnderCoinSymbolsDelay::OnBaseGameJumpingWildsDataReceived);
}

void UVXUpdateUnderCoinSymbolsDelay::Perform() {
  const auto section = ZoziduReels ? UVXConstants::ReelSection::ZOZIDU : UVXConstants::ReelSection::DUVOD;
  for (const auto& [from, to] : jumpingWildsData.JumpingWildLocations(section)) {
    // Locations count down each reel in turn: were ReelHeight 3, location 7 would be reel 2, row
    // 1.
    const int reel = to / UVXConstants::ReelHeight, row = to % UVXConstants::ReelHeight;
    const auto& places = overlayController->GetActiveOverlays();
    for (int i = 0; i < int(places.size()); ++i) {
      // The index i is handed on, because the controller finds the coin by its place among the
      // active ones.
      const auto place = places[i].As<UVXOverlaySymbol>();
      if (place && place->IsAt(reel, row)) overlayController->ReplaceSymbolUnderCoinWW(i, reel, row);
    }
  }
  Finish();
}

}  // namespace Games::UmbrvXlo
