/*
 * Reads from a reply which runs of symbols go into the strip of each reel, passes them on, and can
 * put one into a strip. Each reply that comes in replaces the whole list before listeners hear of
 * it. Insertions for a reel have to be applied in the order given, since each one shifts what lies
 * behind it.
 */
#include "KingStackInsertions.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"

namespace Games::Shared {

static const Registered<KingStackInsertionsDataForwarder> registeredKingStackInsertionsDataForwarder;

void KingStackInsertionInfo::InsertInto(std::vector<std::string>& strip) const {
  // A negative amount would turn into a huge one in the cast below.
  if (SymbolsInserted <= 0) return;
  // In a strip of 20 symbols an index of 25 appends the run, and -1 puts it in front.
  const auto place = std::clamp<std::ptrdiff_t>(InsertionIndex, 0, static_cast<std::ptrdiff_t>(strip.size()));
  strip.insert(strip.begin() + place, static_cast<size_t>(SymbolsInserted), Symbol);
}

// One that puts nothing in may say no more than that.
std::vector<KingStackInsertionInfo> KingStackInsertionInfo::Read(const std::vector<INetworkData>& insertions) {
  std::vector<KingStackInsertionInfo> read;
  for (const INetworkData& each : insertions) {
    read.push_back(
        {Integration::TextOf(each["Symbol"]), Integration::ValueOr(each["Index"], 0), each["Amount"].GetIntData()});
  }
  return read;
}

std::vector<DataForwardingSetting> KingStackInsertionsDataForwarder::ForwarderSettings() const {
  static constexpr char stacks[] = "SpinEffects\\KingStacks";
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings(stacks);
  // The spin that has led to where a game opens comes after the last one.
  const auto firstSpin = std::find_if(settings.begin(), settings.end(), [](const DataForwardingSetting& each) {
    return each.Command != ServerCommands::GetMachineInfo;
  });
  // If there are settings for machine info alone, the search gives the end, and this one is
  // appended.
  settings.insert(firstSpin, {ServerCommands::GetMachineInfo,
                              std::string("data\\lastSpin\\NextLocation\\MachineState\\") + stacks});
  return settings;
}

void KingStackInsertionsDataForwarder::ForwardData(const INetworkData& networkData) {
  KingStackInsertions.clear();
  for (const INetworkData& reel : Integration::ChildrenOf(networkData)) {
    KingStackInsertions.push_back(KingStackInsertionInfo::Read(reel.GetObjectArrayData()));
  }
  DataReceived(KingStackInsertions);
}

}  // namespace Games::Shared
