/*
 * Turns the reply to a spin into a PickAReelInfo and hands it to the listeners. ForwardData reads
 * the reels from left to right through ReadReel, leaves out those that are incomplete and keeps
 * the rest. A reply without a type or without reels, like a spin whose data path fails, leads to
 * an empty info, so Info() does not keep the reels of an earlier spin.
 */
#include "PickAReelDataForwarder.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<PickAReelDataForwarder> registeredPickAReelDataForwarder;

// When no reel matches, found is the end and the result is Reels.size(); Contains relies on that.
int PickAReelInfo::PlaceOf(int reelIndex) const {
  const auto found = std::ranges::find(Reels, reelIndex, &Reel::ReelIndex);
  return static_cast<int>(found - Reels.begin());
}

int PickAReelInfo::Next(int reelIndex) const {
  const auto found = std::ranges::find_if(Reels, [&](const Reel& reel) { return reel.ReelIndex >= reelIndex; });
  return found == Reels.end() ? -1 : found->ReelIndex;
}

// The first reel always stops: nobody would see what he picks it for.
static std::optional<PickAReelInfo::Reel> ReadReel(const INetworkData& data, int after) {
  PickAReelInfo::Reel reel;
  reel.ReelIndex = static_cast<int>(LongAt(data, "ReelIndex"));
  const std::vector<INetworkData> picks = Integration::ChildrenOf(data["Info"]);
  // The indices have to rise, since Next takes the first match as the nearest: after 2 and 4,
  // another 4 is dropped. For the first entry after is 0, which shuts out reel 0.
  if (reel.ReelIndex <= after || picks.size() != reel.Info.size()) return {};
  for (size_t pick = 0; pick < picks.size(); ++pick) {
    const INetworkData& each = picks[pick];
    if (!Is(each["ReelStop"], DataType::Int)) return {};
    Integration::TakeValue(each["GoodPick"], reel.Info[pick].GoodPick);
    Integration::TakeValue(each["Overlay"], reel.Info[pick].Overlay);
    reel.Info[pick].ReelStop = each["ReelStop"].GetIntData();
  }
  return reel;
}

void PickAReelDataForwarder::ForwardData(const INetworkData& networkData) {
  PickAReelInfo read;
  read.TypeOfPickAReel = TextAt(networkData, "Type");
  const INetworkData reels = Find(networkData, "Reels");
  if (read.TypeOfPickAReel.empty() || !reels) return Tell({});
  for (const INetworkData& data : reels.ChildData()) {
    const auto reel = ReadReel(data, read.IsActive() ? read.Reels.back().ReelIndex : 0);
    if (reel) {
      read.Reels.push_back(*reel);
    } else {
      Platform::Log::Warning("The server lets the player pick a reel, but does not say what between.");
    }
  }
  Tell(std::move(read));
}

void PickAReelDataForwarder::OnDataPathFailed(const std::string& command) {
  if (Integration::IsSpin(command)) Tell({});
}

void PickAReelDataForwarder::Tell(PickAReelInfo newInfo) {
  // Makes a new object instead of changing the old one, so whoever still holds the last info, as
  // PickAReelReelController does, keeps it as it was.
  info = MakeCounted<PickAReelInfo>(std::move(newInfo));
  DataReceived(info);
}

}  // namespace Games::Shared
