/*
 * Turns the server's cell texts into things on the reels, puts the worth of coins on their
 * overlays and picks the clip that a jackpot symbol moves with. A number of coins becomes an entry
 * with its text ready made, and the controller later finds that entry by reel and row to label the
 * overlay. When a machine is loaded, the controller also plays the landing of the reels to the
 * anticipation patterns.
 */
#include "GlmBrOverlays.h"

#include <charconv>

#include "base/commands/play/Machines.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::GlmBrsk {

static const Registered<GlmBrOverlayDataForwarder> registeredGlmBrOverlayDataForwarder;
static const Registered<GlmBrOverlayController> registeredGlmBrOverlayController;
static const Registered<GlmBrCreditsOverlay> registeredGlmBrCreditsOverlay;
static const Registered<GlmBrOverlaySymbolAnimationPlayer> registeredGlmBrOverlaySymbolAnimationPlayer;

// What the server says

GlmBrOverlayDataForwarder::GlmBrCoinsOverlaySymbolInfo::GlmBrCoinsOverlaySymbolInfo(int column, int row,
                                                                                    std::int64_t coins)
    : IOverlaySymbolInfo(column, row, coinsName), WinText(FormatNumber(coins, "n0")) {}

void GlmBrOverlayDataForwarder::Describe(Fields& fields) {
  CascadingWinsOverlayDataForwarder::Describe(fields);
  fields(NAMED(overlayNames));
}

// Empty cells and known names go to the base class. Other text must be a whole number from first
// to last character: "5000" becomes 5000 coins, while "5000x" stops at the x, is logged and leaves
// no entry.
void GlmBrOverlayDataForwarder::ReadCell(int column, int row, const INetworkData& cell) {
  const std::string text = DataForwarderUtility::TextAt(cell, "");
  if (text.empty() || std::ranges::count(overlayNames, text) > 0) {
    return CascadingWinsOverlayDataForwarder::ReadCell(column, row, cell);
  }
  std::int64_t coins = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), coins);
  if (error != std::errc() || end != text.data() + text.size()) {
    Platform::Log::Warning("The server puts \"" + text +
                           "\" on a reel, which is neither a thing nor a number of coins.");
    return;
  }
  // The row passed in is not used; the entry starts at -1. Prepare compares Row with the overlay's
  // own row, so the real row has to be filled in before then.
  OverlayData->OverlaySymbols.push_back(MakeCounted<GlmBrCoinsOverlaySymbolInfo>(column, -1, coins));
}

// The reels

void GlmBrOverlayController::Prepare(Overlay& overlay, const std::string& overlayName, int reel, int row) {
  // Only a credits overlay under the coins name gets a text. When no entry lies at this reel and
  // row the label stays as it was, which is why OnRemoval empties it.
  auto* const coins = dynamic_cast<GlmBrCreditsOverlay*>(&overlay);
  if (!coins || overlayName != GlmBrOverlayDataForwarder::coinsName || !overlayData) return;
  for (const auto& each : overlayData->OverlaySymbols) {
    const auto info = each.As<GlmBrOverlayDataForwarder::GlmBrCoinsOverlaySymbolInfo>();
    if (info && info->Column == reel && info->Row == row) return coins->SetText(info->WinText);
  }
}

// Whoever comes back has seen the reels land one after another.
void GlmBrOverlayController::AllDataForwarded(const std::string& command) {
  CascadingWinsOverlayController::AllDataForwarded(command);
  if (command != ServerCommands::GetMachineInfo) return;
  // One list is shared by all the calls and filled as they go. With five reels the third call
  // shows reels 0 to 2 as landed and 3 and 4 as still open, so a pattern must not take the list
  // for a copy of its own.
  const auto landed = MakeCounted<std::vector<bool>>(static_cast<size_t>(reelContainer->ReelCount()));
  for (size_t reel = 0; reel < landed->size(); ++reel) {
    (*landed)[reel] = true;
    TellEach(overlayAnticipationPatterns, "UpdateStoppedReels",
             [&](IAnticipationPattern& pattern) { pattern.UpdateStoppedReels(landed, static_cast<int>(reel)); });
  }
}

void GlmBrCreditsOverlay::Describe(Fields& fields) {
  Overlay::Describe(fields);
  fields(NAMED(textAreas));
}

void GlmBrCreditsOverlay::SetText(const std::string& newText) {
  for (const auto& area : textAreas) {
    if (area) area->text = newText;
  }
}

void GlmBrCreditsOverlay::OnRemoval(bool instant) {
  Overlay::OnRemoval(instant);
  SetText("");
}

// How they move

void GlmBrOverlaySymbolAnimationPlayer::Describe(Fields& fields) {
  SymbolAnimationPlayer::Describe(fields);
  fields(NAMED(overlayAnimationClips, progressiveConditions));
}

// Clips and conditions pair up by position, and the shorter list sets the limit. With three clips
// and two conditions the third clip is never chosen.
void GlmBrOverlaySymbolAnimationPlayer::SetAnimationClip() {
  for (size_t i = 0; i < std::min(overlayAnimationClips.size(), progressiveConditions.size()); ++i) {
    if (!progressiveConditions[i] || !progressiveConditions[i]->Passes()) continue;
    symbolAnimation = overlayAnimationClips[i];
    return;
  }
}

void GlmBrOverlaySymbolAnimationPlayer::PerformAnimation(Symbol& symbol) {
  SetAnimationClip();
  SymbolAnimationPlayer::PerformAnimation(symbol);
}

// The choice is made again before stopping, so symbolAnimation follows the conditions as they are
// now, not as they were at the start.
void GlmBrOverlaySymbolAnimationPlayer::BasicStopAnimation(Symbol& symbol) {
  SetAnimationClip();
  SymbolAnimationPlayer::BasicStopAnimation(symbol);
}

}  // namespace Games::GlmBrsk
