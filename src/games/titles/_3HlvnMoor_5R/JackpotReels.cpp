/*
 * Lights up the reels that took part in an overlay win, and keeps one named entry out of the list
 * of wins. The glow step collects reel numbers whenever wins are forwarded, so that has to happen
 * before it performs. The clean-up switches the glows off and forgets the reels.
 */
#include "JackpotReels.h"

namespace Games::_3HlvnMoor_5R {

static const Registered<DelayedJackpotReelGlowAnimation> registeredDelayedJackpotReelGlowAnimation{
    "Games._3HlvnMoor_5R.Shared_BG_FG.Control.DelayedJackpotReelGlowAnimation"};
static const Registered<THMMultiOverlayWinForwarder> registeredTHMMultiOverlayWinForwarder{
    "Games._3HlvnMoor_5R.BaseGame.Control.THMMultiOverlayWinForwarder"};

void DelayedJackpotReelGlowAnimation::Describe(Fields& fields) {
  fields(NAMED(overlayForwarder, winsForwarder, reelGlow, interruptOnStart, jackpotWonCondition));
}

void DelayedJackpotReelGlowAnimation::OnStarted() {
  winsForwarder->ForwardWins.Add(this, &DelayedJackpotReelGlowAnimation::OnWinsForwarded);
}

void DelayedJackpotReelGlowAnimation::OnWinsForwarded(const Shared::WinList& wins) {
  winningOverlayReels.clear();
  for (const auto& win : wins) {
    if (win->WinType != Shared::WinType::OverlayWin) continue;
    for (const auto& location : win->SymbolLocations) winningOverlayReels.push_back(location.reel);
  }
}

void DelayedJackpotReelGlowAnimation::Perform() {
  const bool hasWon = jackpotWonCondition.Passes();
  for (int reel = 0; hasWon && reel < static_cast<int>(reelGlow.size()); ++reel) {
    // The list may name a reel twice, once for each winning symbol, so it is only asked whether
    // the reel occurs. The overlay must also still be reported on that reel.
    if (std::ranges::count(winningOverlayReels, reel) > 0 && overlayForwarder->ReelContainsOverlay(reel))
      reelGlow[static_cast<size_t>(reel)]->SetActive(true);
  }
  // After a win without interruptOnStart the step is left unfinished here, so that the glow holds
  // up what waits for it.
  if (interruptOnStart || !hasWon) Finish();
}

void DelayedJackpotReelGlowAnimation::Cleanup() {
  winningOverlayReels.clear();
  for (const auto& glow : reelGlow) glow->SetActive(false);
}

void THMMultiOverlayWinForwarder::Describe(Fields& fields) {
  MultiOverlayWinForwarder::Describe(fields);
  fields(NAMED(winToIgnore));
}

void THMMultiOverlayWinForwarder::AddWinEntries(Shared::WinList& winEntries, const Integration::INetworkData& wins) {
  MultiOverlayWinForwarder::AddWinEntries(winEntries, wins);
  // The base class has to fill the list first. Only the first entry of that name goes.
  const auto ignored = std::ranges::find_if(winEntries, [&](const auto& win) { return win->WinName == winToIgnore; });
  if (ignored != winEntries.end()) winEntries.erase(ignored);
}

}  // namespace Games::_3HlvnMoor_5R
