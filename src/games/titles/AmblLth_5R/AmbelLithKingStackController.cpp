/*
 * Works out which symbols the reels land on and judges from them, reel by reel, whether there is a
 * stack. AllDataForwarded puts the reply aside, and EvaluateKingStacks uses it once, after the
 * base class has made its own evaluation, whose stackedReels entries it then overwrites.
 */
#include "AmbelLithKingStackController.h"

namespace Games::AmblLth_5R {

static const Registered<AmbelLithKingStackController> registeredAmbelLithKingStackController;

void AmbelLithKingStackController::Describe(Fields& fields) {
  KingStackController::Describe(fields);
  fields(NAMED(reelStopsForwarder, ksdDataForwarder));
}

void AmbelLithKingStackController::OnCreated() {
  KingStackController::OnCreated();
  if (!ksdDataForwarder) return;
  ksdDataForwarder->DataReceived.Add(this, &AmbelLithKingStackController::KsdDataForwarderOnDataReceived);
}

void AmbelLithKingStackController::AllDataForwarded(const std::string& command) {
  // Set before the base call, so that an evaluation made within it finds the data.
  kingStackForwarderData = currentData;
  KingStackController::AllDataForwarded(command);
}

void AmbelLithKingStackController::EvaluateKingStacks() {
  KingStackController::EvaluateKingStacks();
  // Taken before the checks, so that an early return uses it up too and no later evaluation meets
  // old data.
  const auto data = std::exchange(kingStackForwarderData, {});
  if (!data || ksdData.numSpins <= 1 || !reelStripDataForwarder || !reelStopsForwarder) return;
  initialSymbolWindow.assign(displayingSymbols.size(), {});
  const std::vector<int>& stops = reelStopsForwarder->ReelStops();
  for (size_t reel = 0; reel < std::min(stops.size(), displayingSymbols.size()); ++reel) {
    if (reel >= reelStripDataForwarder->ReelStrips().size()) break;
    // A copy, because InsertInto changes the strip and the forwarder's own must stay as it is.
    std::vector<std::string> strip = reelStripDataForwarder->ReelStrips()[reel];
    const auto stacks = data->FetchData<std::vector<INetworkData>>("KingStacksReel" + std::to_string(reel));
    for (const auto& entry : KingStackInsertionInfo::Read(stacks.value_or(std::vector<INetworkData>()))) {
      entry.InsertInto(strip);
    }
    for (size_t row = 0; row < displayingSymbols[reel].size() && !strip.empty(); ++row) {
      // The window wraps round the end of the strip, counted with the inserted stacks: stop 28 on
      // a strip of 30 reads 28, 29, 0 and 1 for four rows.
      initialSymbolWindow[reel].push_back(strip[(static_cast<size_t>(stops[reel]) + row) % strip.size()]);
    }
    stackedReels[reel] = CheckColumnForStack(initialSymbolWindow[reel]);
  }
}

}  // namespace Games::AmblLth_5R
