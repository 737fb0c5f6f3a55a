/*
 * Exchanges some symbols on the reel strips for their doubles and hands the strips to the reels.
 * ForwardData gathers the positions for each reel, AllDataForwarded applies them to a copy of the
 * plain strips and raises DataReceived, and each EnhancedSymbolReel that has a forwarder keeps the
 * strip at its own index for its next Initialize.
 */
#include "EnhancedSymbols.h"

namespace Games::HalvenMoor {

using Integration::INetworkData;

static const Registered<EnhancedSymbolsDataForwarder> registeredEnhancedSymbolsDataForwarder{
    "Games.HalvenMoor.Shared.Control.DataForwarding.EnhancedSymbolsDataForwarder"};
static const Registered<EnhancedSymbolReel> registeredEnhancedSymbolReel{
    "Games.HalvenMoor.Shared.Control.Reels.EnhancedSymbolReel"};

void EnhancedSymbolsDataForwarder::OnStarted() {
  reelStripsDataForwarder->DataReceived.Add(this, &EnhancedSymbolsDataForwarder::ReelStripsDataForwarderOnDataReceived);
  enhancedReelStrips = reelStripsDataForwarder->ReelStrips();
}

void EnhancedSymbolsDataForwarder::ForwardData(const INetworkData& networkData) {
  // Cleared before the check, so data that isn't an object leaves no positions of an earlier reply
  // behind.
  enhancedLocations.clear();
  if (!networkData || networkData.DataType() != Integration::DataType::Object) return;
  for (const INetworkData& reel : networkData.ChildData()) {
    // Reels are told apart by their order in the data, not by their keys. The symbol names are
    // dropped too: { "M2": [3, 9] } leaves just 3 and 9, and the strip itself says what lies
    // there.
    auto& all = enhancedLocations.emplace_back();
    for (const INetworkData& positions : reel.ChildData()) {
      const auto more = positions.GetIntArrayData();
      all.insert(all.end(), more.begin(), more.end());
    }
  }
}

std::string EnhancedSymbolsDataForwarder::GetEnhancedSymbol(const std::string& symbol) const {
  const bool hasADouble = symbol == "M1" || symbol == "M2" || symbol == "M3" || symbol == "M4";
  // "M2" becomes "D2"; a name outside the four stays as it is.
  return hasADouble ? "D" + symbol.substr(1) : symbol;
}

// A reply that names none brings back the plain strips.
void EnhancedSymbolsDataForwarder::AllDataForwarded(const std::string&) {
  if (!reelStripsDataForwarder || reelStripsDataForwarder->ReelStrips().empty()) return;
  // Starting from the plain strips each time keeps the doubles of one spin out of the next.
  enhancedReelStrips = reelStripsDataForwarder->ReelStrips();
  for (size_t reel = 0; reel < std::min(enhancedLocations.size(), enhancedReelStrips.size()); ++reel) {
    for (const int position : enhancedLocations[reel]) {
      std::string& symbol = enhancedReelStrips[reel].at(static_cast<size_t>(position));
      symbol = GetEnhancedSymbol(symbol);
    }
  }
  DataReceived(enhancedReelStrips);
}

void EnhancedSymbolReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(symbolDataForwarder));
}

void EnhancedSymbolReel::OnStarted() {
  Reel::OnStarted();
  if (!symbolDataForwarder) return;
  symbolDataForwarder->DataReceived.Add(this, &EnhancedSymbolReel::SymbolDataForwarderOnDataReceived);
}

void EnhancedSymbolReel::Initialize(int reelStop, Shared::SymbolPool& symbolPoolToUse,
                                    const std::vector<std::string>& reelStripToUse, bool allowPendingSlam) {
  // The strip from the forwarder goes before the one passed in, which serves until the first has
  // come. It is copied so that the base isn't given a reference to its own member.
  const std::vector<std::string> strip = reelStrip.empty() ? reelStripToUse : reelStrip;
  Reel::Initialize(reelStop, symbolPoolToUse, strip, allowPendingSlam);
}

}  // namespace Games::HalvenMoor
