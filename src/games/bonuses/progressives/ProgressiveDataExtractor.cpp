/*
 * Looks in the branch of a spin's reply that progressiveType selects, and returns the amount of
 * the first level there that is marked as triggered.
 */
#include "ProgressiveDataExtractor.h"

#include "base/TakeValue.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

static const Registered<ProgressiveDataExtractor> registeredProgressiveDataExtractor;

std::any ProgressiveDataExtractor::ExtractData(const INetworkData& data, const DataPiece*) {
  const INetworkData levels = progressiveType == ProgressiveType::MODULE             ? data
                              : progressiveType == ProgressiveType::CASINO_TRIGGERED ? data["CasinoTriggered"]
                                                                                     : data["GameTriggered"];
  // Without that branch the result is an empty any, which differs from the 0 for a branch where
  // nothing was hit.
  if (!levels) return {};
  for (const INetworkData& level : levels.ChildData()) {
    const INetworkData amount = DataForwarderUtility::Find(level, "Amount");  // a module has other things, too
    if (amount && Integration::ValueOr(level["Triggered"], false)) return amount.GetDoubleData();
  }
  return 0;
}

}  // namespace Games::Shared
