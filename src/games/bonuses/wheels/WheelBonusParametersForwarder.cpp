/*
 * Turns what the server sends into values that a wheel bonus can use. The wheel's parameters are
 * looked up in a reply and passed on to whoever listens to DataReceived. Beside that, one
 * component notes whether a wheel spin was interrupted, and another keeps the raw wedge values
 * until they are asked for, so SaveSegmentValuesData has to run before UpdateSegmentValues.
 */
#include "WheelBonusParametersForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using DataForwarderUtility::LongAt;

static const Registered<WheelBonusParametersForwarder> registeredWheelBonusParametersForwarder;
static const Registered<WheelBonusPowerhitDataForwarder> registeredWheelBonusPowerhitDataForwarder;
static const Registered<WheelSegmentValuesData> registeredWheelSegmentValuesData;
static const Registered<WheelBonusCoinWithholder> registeredWheelBonusCoinWithholder;

void WheelBonusParametersForwarder::ForwardData(const INetworkData& networkData) {
  if (const auto parameters = ExtraxtWheelData(networkData)) InvokeForwardParameters(*parameters);
}

// lastSpin is read only when SpinResult yields nothing, so the fresh result wins when both hold a
// wheel.
std::optional<IWheelBonusParameters> WheelBonusParametersForwarder::ExtraxtWheelData(const INetworkData& spinData) {
  const auto spun = ExtractWheelDataFromSpin(spinData["SpinResult"]);
  return spun ? spun : ExtractWheelDataFromSpin(spinData["lastSpin"]);
}

std::optional<IWheelBonusParameters> WheelBonusParametersForwarder::ExtractWheelDataFromSpin(
    const INetworkData& spinResult) {
  const INetworkData data = spinResult["WheelBonusParameters"];
  if (!data || (!operateIfInactive && !Running())) return {};
  IWheelBonusParameters read;
  read.WheelStopIndex = static_cast<int>(LongAt(data, "WedgeStops"));
  read.WedgeBaseValue = static_cast<int>(LongAt(data, "WedgeBaseValue"));
  read.BetMultiplier = LongAt(data, "BetMultiplier");
  read.TotalBonusWin = LongAt(data, "TotalWheelBonusWin");
  read.TotalBaseGameWin = LongAt(data, "TotalBaseGameWin");
  read.TotalBet = LongAt(data, "TotalBet");
  return read;
}

// Depth first: data itself is tested, then its children in order, and the first match ends the
// search.
static INetworkData FindBelow(const INetworkData& data, std::string_view name) {
  if (data.Name() == name) return data;
  if (data.ChildCount() == 0) return {};
  for (const INetworkData& child : data.ChildData()) {
    if (const INetworkData found = child ? FindBelow(child, name) : nullptr) return found;
  }
  return {};
}

void WheelBonusPowerhitDataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData saved = networkData ? FindBelow(networkData, "PowerHitData") : nullptr;
  // Written on each call, so an earlier WheelSpin does not outlast data whose ID is not 1.
  PowerHitState = LongAt(saved, "ID") == 1 ? PowerHitStateId::WheelSpin : PowerHitStateId::NoPowerhit;
}

std::int64_t ReadWedgeValue(const std::string& text) {
  size_t end = 0;
  const std::int64_t value = std::stoll(text, &end);
  // stoll stops quietly at the first character it cannot use: for "250x" end is 3 but the size is
  // 4, so this throws.
  if (end != text.size()) throw std::invalid_argument("A wedge is worth \"" + text + "\"");
  return value;
}

void WheelSegmentValuesData::SaveSegmentValuesData(const INetworkData& networkData) {
  saved = networkData["WheelSegmentValues"];
}

const std::vector<std::int64_t>& WheelSegmentValuesData::UpdateSegmentValues() {
  // The list is static, so a reference handed out earlier shows the new values too.
  WheelSegmentValues.clear();
  for (const std::string& value : saved.ChildData().at(0).GetStringArrayData()) {
    WheelSegmentValues.push_back(ReadWedgeValue(value));
  }
  return WheelSegmentValues;
}

}  // namespace Games::Shared
