/*
 * Reads the line patterns of a machine and tells them to listeners. The listeners are told after
 * each reply that has "Paylines", with the lines then held.
 */
#include "PaylinesForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PaylinesForwarder> registeredPaylinesForwarder;

void PaylinesForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData paylines = Find(networkData, "Paylines");
  if (!paylines) return;
  ExtractPaylineData(paylines);
  InvokePaylinesChanged();
}

bool PaylinesForwarder::ExtractPaylineData(const INetworkData& paylines) {
  const INetworkData patterns = Find(paylines, "Patterns", DataType::Object);
  if (!patterns) return false;
  // Filled apart from the member, so that a pattern missing halfway leaves the old lines whole.
  PaylinePatterns read(patterns.ChildCount());
  for (size_t i = 0; i < read.size(); ++i) {
    // Patterns are named by index from "0" up without gaps; with three of them, "0", "1" and "2"
    // must all be there.
    const INetworkData pattern = Find(patterns, std::to_string(i), DataType::IntArray);
    if (!pattern) return false;
    read[i] = pattern.GetIntArrayData();
  }
  paylinePatterns = std::move(read);
  return true;
}

}  // namespace Games::Shared
