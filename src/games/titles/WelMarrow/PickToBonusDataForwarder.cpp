/*
 * Reads the pick bonus part of a spin's outcome into a PickToBonusPickInfo and sends it out in one
 * event. Two conditions listen to that event, and each works out from the info and its own
 * settings whether it passes. Data without that part raises no event, so both keep the state they
 * had.
 */
#include "PickToBonusDataForwarder.h"

#include "base/TakeValue.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::WelMarrow {

using namespace DataForwarderUtility;
using Integration::ChildrenOf;
using Integration::TakeValue;
using PickInfo = PickToBonusDataForwarder::PickToBonusPickInfo;

static const Registered<PickToBonusDataForwarder> registeredPickToBonusDataForwarder;
static const Registered<FinalPickCondition> registeredFinalPickCondition;
static const Registered<PickToBonusRevealCondition> registeredPickToBonusRevealCondition;

void PickToBonusDataForwarder::ForwardData(const INetworkData& data) {
  // SpinResult goes before lastSpin when the data holds both.
  const INetworkData outcome = Find(data, "SpinResult") ? Find(data, "SpinResult") : Find(data, "lastSpin");
  const INetworkData parameters = Find(outcome, "PickToBonusDataParameters");
  if (!parameters) return;
  PickToBonusPickInfo info;
  TakeValue(parameters["Amount"], info.pickValue);
  TakeValue(parameters["FinalPick"], info.finalPick);
  TakeValue(parameters["PickToBonusInitiatingValue"], info.totalPickToBonusValue);
  if (const INetworkData picks = parameters["Picks"]) {
    const std::vector<std::string> texts = picks.GetStringArrayData();
    // With one ERROR among the texts currentPicks stays without a value, and
    // PickToBonusRevealCondition then passes for every place.
    if (std::ranges::count(texts, "ERROR") == 0) info.currentPicks = picks.GetIntArrayData();
  }
  for (const INetworkData& place : ChildrenOf(parameters["AvailablePicks"])) {
    if (const auto value = place["Value"]) info.availablePickValues.push_back(value.GetLongData());
    if (const auto endsPhase = place["EndsPhase"]) info.finalPicksList.push_back(endsPhase.GetBoolData());
  }
  PickToBonusParametersReceivedEvent(info);
}

void FinalPickCondition::OnCreated() {
  if (!pickToBonusDataForwarder) return;
  pickToBonusDataForwarder->PickToBonusParametersReceivedEvent.Add(this, &FinalPickCondition::PickInfoReceived);
}

void FinalPickCondition::PickInfoReceived(const PickInfo& info) {
  if (anyFinalPickPresent) return SetPasses(info.finalPick);
  // With three entries, pickIndex 0 to 2 is known; for -1 or 3, or when the list is empty, the
  // condition does not pass.
  const bool isKnown = pickIndex >= 0 && pickIndex < std::ssize(info.finalPicksList);
  SetPasses(isKnown && info.finalPicksList[static_cast<size_t>(pickIndex)]);
}

void PickToBonusRevealCondition::OnCreated() {
  if (!pickToBonusDataForwarder) return;
  pickToBonusDataForwarder->PickToBonusParametersReceivedEvent.Add(this, &PickToBonusRevealCondition::PickInfoReceived);
}

void PickToBonusRevealCondition::PickInfoReceived(const PickInfo& info) {
  // For picks 2 and 0, pickIndex 1 passes and 2 does not. Without a list, no place counts as
  // picked.
  SetPasses(!info.currentPicks || std::ranges::count(*info.currentPicks, pickIndex) == 0);
}

}  // namespace Games::WelMarrow
