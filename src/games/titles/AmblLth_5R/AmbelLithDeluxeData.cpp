/*
 * Turns the reply's block multiplier result into a KingStackDeluxeData, and answers which wedges
 * of a wheel face stand for an outcome. ForwardData builds fresh data from the entries and raises
 * DataReceived; a failed path of a spin goes the same way with empty data, so that listeners don't
 * keep an earlier wheel. WheelWedgeInfo is the set-up of one face: its methods look up wedge
 * indices or switch the expansion wedges on and off.
 */
#include "AmbelLithDeluxeData.h"

#include "base/TakeValue.h"
#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::AmblLth_5R {

using namespace DataForwarderUtility;
using ExpandDirections = KingStackDeluxeData::ExpandDirections;

static const Registered<AmbelLithDeluxeDataForwarder> registeredAmbelLithDeluxeDataForwarder;

void KingStackDeluxeData::CopyData(const KingStackDeluxeData& data) {
  const auto own = wheelSpinReelIndex;
  *this = data;
  wheelSpinReelIndex = own;
}

// Goes through CopyData, so wheelSpinReelIndex outlives a reset. numSpins becomes -1, not the 0 of
// fresh data, so readers have to test for less than 1.
void KingStackDeluxeData::ResetData() {
  KingStackDeluxeData none;
  none.numSpins = none.Multiplier = -1;
  CopyData(none);
}

std::vector<DataForwardingSetting> AmbelLithDeluxeDataForwarder::ForwarderSettings() const {
  return SpinOutcomeSettings("SpinResult\\BlockMultiplierResult");
}

static ExpandDirections DirectionCalled(const std::string& name) {
  if (name == "Left") return ExpandDirections::Left;
  if (name == "Right") return ExpandDirections::Right;
  return name == "Both" ? ExpandDirections::LeftAndRight : ExpandDirections::None;
}

void AmbelLithDeluxeDataForwarder::ForwardData(const INetworkData& networkData) {
  KingStackDeluxeData data;
  const auto entries = Integration::ChildrenOf(Is(networkData, DataType::ObjectArray) ? networkData : nullptr);
  // The arrays have maxSpins places and the loop below doesn't check its index, so a longer list
  // must be turned away first. Listeners then get data without spins.
  if (entries.size() > KingStackDeluxeData::maxSpins) {
    Platform::Log::Error("The wheel can't be spun so often for one stack: " + std::to_string(entries.size()));
    return DataReceived(data);
  }
  data.numSpins = static_cast<int>(entries.size());
  // Expansions are numbered on their own, while numSpins counts the multiplier too: Left 1, Right
  // 1 and a Multiplier of 5 give numSpins 3, expandLengths {1, 1, 0} and Multiplier 5.
  size_t expansions = 0;
  for (const INetworkData& entry : entries) {
    const std::string type = TextAt(entry, "Type");
    if (type == "Expansion") {
      data.expandDirections[expansions] = DirectionCalled(TextAt(entry, "Direction"));
      data.expandLengths[expansions++] = static_cast<int>(LongAt(entry, "NumberOfColumns"));
    } else if (type == "Multiplier") {
      data.Multiplier = static_cast<int>(LongAt(entry, "Value"));
    }
  }
  DataReceived(data);
}

// A spin without a fitting. Other replies say nothing of it.
void AmbelLithDeluxeDataForwarder::OnDataPathFailed(const std::string& command) {
  if (Integration::IsSpin(command) || command == ServerCommands::GetMachineInfo) ForwardData({});
}

// The faces

void WheelWedgeInfo::Describe(Fields& fields) {
  fields(NAMED(wedgeSetupFlow, fullExpandSetupFlow, numberWedges, oneXMultiplierIndexes, twoXMultiplierIndexes,
               threeXMultiplierIndexes, fourXMultiplierIndexes, fiveXMultiplierIndexes, tenXMultiplierIndexes));
  fields(NAMED(left1Expand, left2Expand, right1Expand, right2Expand, leftRightExpand, leftExpandIndices,
               rightExpandIndices, doubleExpandIndices, bothExpandIndices));
}

std::vector<int> WheelWedgeInfo::GetMultiplierIndicies(int multiplier) const {
  switch (multiplier) {
    case 1:
      return oneXMultiplierIndexes;
    case 2:
      return twoXMultiplierIndexes;
    case 3:
      return threeXMultiplierIndexes;
    case 4:
      return fourXMultiplierIndexes;
    case 5:
      return fiveXMultiplierIndexes;
    case 10:
      return tenXMultiplierIndexes;
    default:
      return {};
  }
}

void WheelWedgeInfo::EnableExpandWedges(int expandLeftOptions, int expandRightOptions) const {
  // Smaller faces are left as they are. On larger ones 2 left and 0 right turn on both left
  // wedges, while 1 and 1 turn on the first of each side and the one for both sides.
  if (numberWedges <= 6) return;
  left1Expand.SetActive(expandLeftOptions > 0);
  left2Expand.SetActive(expandLeftOptions > 1);
  right1Expand.SetActive(expandRightOptions > 0);
  right2Expand.SetActive(expandRightOptions > 1);
  leftRightExpand.SetActive(expandLeftOptions == 1 && expandRightOptions == 1);
}

void WheelWedgeInfo::DisableExpandWedges() const {
  for (const ExpandWedge* wedge : {&left1Expand, &left2Expand, &right1Expand, &right2Expand, &leftRightExpand}) {
    wedge->SetActive(false);
  }
}

std::vector<int> WheelWedgeInfo::GetFullExpandWedges(int expandLength, ExpandDirections direction) const {
  if (direction == ExpandDirections::LeftAndRight) return bothExpandIndices;
  // Faces of nine or more wedges go by side and ignore the length. Smaller ones go by length
  // alone: one reel to either side gives leftExpandIndices, a longer way doubleExpandIndices.
  if (numberWedges > 8) return direction == ExpandDirections::Left ? leftExpandIndices : rightExpandIndices;
  return expandLength == 1 ? leftExpandIndices : doubleExpandIndices;
}

int WheelWedgeInfo::GetExpandWedge(ExpandDirections direction, int expandLength) const {
  switch (direction) {
    case ExpandDirections::LeftAndRight:
      return leftRightExpand.wedgeIndex;
    case ExpandDirections::Right:
      // Any length but 1 means the second wedge of that side.
      return (expandLength == 1 ? right1Expand : right2Expand).wedgeIndex;
    case ExpandDirections::Left:
      return (expandLength == 1 ? left1Expand : left2Expand).wedgeIndex;
    default:
      return -1;
  }
}

}  // namespace Games::AmblLth_5R
