/*
 * Puts the king stacks of a reply into the reel strips for a spin, and works out from such data
 * which symbols the spin shows. KingStackReel builds its strip from DefaultReelStrip and the
 * reply, and ResetKingStackDelay sets it back. KingStackSymbolWindowDataSender notes which
 * forwarders have delivered during the reply, and sends the window once the whole reply is
 * through.
 */
#include "KingStackReel.h"

#include "base/commands/play/Machines.h"

namespace Games::Shared {

static const Registered<KingStackReel> registeredKingStackReel;
static const Registered<KingStackSymbolWindowDataSender> registeredKingStackSymbolWindowDataSender;
static const Registered<ResetKingStackDelay> registeredResetKingStackDelay;

void KingStackReel::Initialize(int reelStop, SymbolPool& symbolPoolToUse,
                               const std::vector<std::string>& reelStripToUse, bool allowPendingSlam) {
  // A strip already set wins over the one passed in, so stacks in it aren't lost when the reel is
  // set up again.
  const std::vector<std::string> strip = reelStrip.empty() ? reelStripToUse : reelStrip;
  Reel::Initialize(reelStop, symbolPoolToUse, strip, allowPendingSlam);
}

void KingStackReel::UpdateKingStacks(const ForwarderData& kingStackForwarderData) {
  if (DefaultReelStrip.empty()) return;
  // Starts from the default each time, so stacks of an earlier spin don't pile up; a reply without
  // any leaves the plain strip.
  std::vector<std::string> kingStackedStrip = DefaultReelStrip;
  const auto stacks =
      kingStackForwarderData.FetchData<std::vector<INetworkData>>("KingStacksReel" + std::to_string(reelIndex));
  if (stacks) {
    for (const auto& stack : KingStackInsertionInfo::Read(*stacks)) {
      if (stack.SymbolsInserted > 0) InsertSymbols(stack, kingStackedStrip);
    }
  }
  reelStrip = kingStackedStrip;
}

void KingStackReel::ResetReelStrip() {
  if (!DefaultReelStrip.empty()) reelStrip = DefaultReelStrip;
}

void KingStackSymbolWindowDataSender::Describe(Fields& fields) {
  fields(NAMED(reelStripsForwarder, reelStopsForwarder, kingStackInsertionsForwarder));
}

void KingStackSymbolWindowDataSender::OnCreated() {
  if (reelStopsForwarder) {
    reelStopsForwarder->DataReceived.Add(this, &KingStackSymbolWindowDataSender::ReelStopsReceived);
  }
  if (kingStackInsertionsForwarder) {
    kingStackInsertionsForwarder->DataReceived.Add(this, &KingStackSymbolWindowDataSender::KingStacksReceived);
  }
}

void KingStackSymbolWindowDataSender::PreDataForwarded(const std::string& command) {
  // Otherwise a spin whose reply has no stacks would use those of the one before.
  if (Integration::IsSpin(command)) reelStopsReceived = kingStacksReceived = false;
}

void KingStackSymbolWindowDataSender::AllDataForwarded(const std::string& command) {
  if (!Integration::IsSpin(command) || !reelStopsReceived || !reelStripsForwarder) return;
  SymbolNames window;
  const std::vector<int>& stops = reelStopsForwarder->ReelStops();
  for (std::vector<std::string> strip : reelStripsForwarder->ReelStrips()) {
    const size_t reel = window.size();
    // The flag can only be true when the forwarder exists, since OnCreated connects it only then.
    if (kingStacksReceived && reel < kingStackInsertionsForwarder->KingStackInsertions.size()) {
      for (const auto& stack : kingStackInsertionsForwarder->KingStackInsertions[reel]) stack.InsertInto(strip);
    }
    // A reel without a stop or strip gets an empty column too, so that columns keep the numbers of
    // the reels.
    auto& column = window.emplace_back();
    for (int row = 0; reel < stops.size() && !strip.empty() && row < reelStripsForwarder->Rows(); ++row) {
      // Wraps at the strip's end: stop 28 and row 3 on 30 symbols make 31, so place 1.
      column.push_back(strip[static_cast<size_t>(stops[reel] + row) % strip.size()]);
    }
  }
  DataReceived(window);
}

void ResetKingStackDelay::Perform() {
  for (const auto& reel : kingStackReels) {
    if (reel) reel->ResetReelStrip();
  }
  Finish();
}

}  // namespace Games::Shared
