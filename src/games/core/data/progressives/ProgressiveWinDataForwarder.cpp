/*
 * Reads the jackpot levels out of a reply, keeps them and tells them to its listeners. Each child
 * of the levels object becomes one level under its own name. A reply without that object changes
 * nothing and tells nothing.
 */
#include "ProgressiveWinDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<ProgressiveWinDataForwarder> registeredProgressiveWinDataForwarder;

void ProgressiveWinDataForwarder::ForwardData(const INetworkData& networkData) {
  std::string path = "Progressives";
  // GameTriggered reads "Progressives\GameTriggered"; Module adds nothing and reads the levels
  // directly from "Progressives".
  if (ProgressiveTriggerStyle == TriggerStyle::GameTriggered) path += "\\GameTriggered";
  if (ProgressiveTriggerStyle == TriggerStyle::CasinoTriggered) path += "\\CasinoTriggered";
  const INetworkData levels = Find(networkData, path, DataType::Object);
  if (!levels) return;
  progressiveLevelsData.clear();
  for (const INetworkData& level : levels.ChildData()) {
    const INetworkData triggered = Find(level, "Triggered", DataType::Bool);
    // Without a Bool under "Triggered" the level counts as not won. Base, growth and increment are
    // not read here and stay 0.
    progressiveLevelsData.push_back({.LevelName = level.Name(),
                                     .Triggered = triggered && triggered.GetBoolData(),
                                     .WinAmount = LongAt(level, "Amount")});
  }
  const ProgressiveLevels told = progressiveLevelsData;  // a listener may bring the next reply
  DataReceived(told);
}

}  // namespace Games::Shared
