/*
 * Sorts the amounts of a reply into three maps by kind, keyed by the place of the thing, from
 * which a condition and a loop learn what the current pick is. ForwardData empties the maps first
 * and raises BartoLindleDataReceived last, so listeners find nothing left from an earlier reply.
 */
#include "BartoLindleBonusData.h"

#include "base/commands/play/Machines.h"

namespace Games::BartoLindle {

static const Registered<BartoLindleBonusDataForwarder> registeredBartoLindleBonusDataForwarder;
static const Registered<BartoLindlePickInfo> registeredBartoLindlePickInfo;
static const Registered<BartoLindlePickCondition> registeredBartoLindlePickCondition;
static const Registered<BartoLindleMultiplierLoopingElement> registeredBartoLindleMultiplierLoopingElement;

void BartoLindleBonusDataForwarder::ForwardData(const INetworkData& networkData) {
  bonusData.ClearData();
  AvailablePicksForwarder::ForwardData(networkData);
  BartoLindleDataReceived(bonusData);
}

bool BartoLindleBonusDataForwarder::Concerns(const std::string& command) {
  return Integration::IsSpin(command) || command == ServerCommands::GetMachineInfo;
}

// The kinds as the server numbers them.
void BartoLindleBonusDataForwarder::SaveAmount(int pickIndex, int pickType, std::int64_t amount) {
  // If a place comes twice for one kind, the later amount stays. Other kinds are not stored.
  if (pickType == 0) bonusData.PayValues[pickIndex] = amount;
  if (pickType == 1) bonusData.BartoLindleValues[pickIndex] = amount;
  if (pickType == 2) bonusData.MultiplierValues[pickIndex] = static_cast<int>(amount);
}

std::string BartoLindlePickInfo::operator[](int index) const {
  return index >= 0 && index < Count() ? pickNames[static_cast<size_t>(index)] : "";
}

void BartoLindlePickCondition::AllDataForwarded(const std::string& command) {
  if (!BartoLindleBonusDataForwarder::Concerns(command) || !dataForwarder) return;
  const int pick = dataForwarder->CurrentPick();
  // Without a pick the condition keeps its earlier result.
  if (pick < 0) return;
  const BartoLindleBonusData& things = dataForwarder->BonusData();
  // A place in neither of these maps counts as Default, whether it has coins or isn't known.
  SetPasses(pickType == (things.BartoLindleValues.contains(pick)  ? PickType::BartoLindle
                         : things.MultiplierValues.contains(pick) ? PickType::Multiplier
                                                                  : PickType::Default));
}

void BartoLindleMultiplierLoopingElement::Describe(Fields& fields) {
  LoopingDelayElement::Describe(fields);
  fields(NAMED(dataForwarder));
}

void BartoLindleMultiplierLoopingElement::PerformDelayAction(const DelayCallback& delayFinished) {
  // Set anew on each run, before the base class takes over. A pick that multiplies by 3 gives 3
  // rounds; one without a multiplier, or with a negative one, gives none.
  loopCount = 0;
  if (dataForwarder) {
    const auto& multipliers = dataForwarder->BonusData().MultiplierValues;
    const auto found = multipliers.find(dataForwarder->CurrentPick());
    if (found != multipliers.end()) loopCount = std::max(found->second, 0);
  }
  LoopingDelayElement::PerformDelayAction(delayFinished);
}

}  // namespace Games::BartoLindle
