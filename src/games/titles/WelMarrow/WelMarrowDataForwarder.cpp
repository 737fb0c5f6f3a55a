/*
 * Turns the outcome of a spin into one WelMarrowPickInfo and sends it to whoever listens. The
 * conditions sign up for it in OnCreated and are judged anew with each one that arrives, by the
 * final flag or by the number of picks.
 */
#include "WelMarrowDataForwarder.h"

#include "base/TakeValue.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::WelMarrow {

using Integration::ChildrenOf;
using Integration::TakeValue;

static const Registered<WelMarrowDataForwarder> registeredWelMarrowDataForwarder;
static const Registered<LaserGhostCondition> registeredLaserGhostCondition;
static const Registered<SuccessfulPickCountCondition> registeredSuccessfulPickCountCondition;

void WelMarrowDataForwarder::ForwardData(const INetworkData& outcome) {
  const INetworkData parameters = DataForwarderUtility::Find(outcome, "SpinResult\\WelMarrowBonusParameters");
  WelMarrowPickInfo info;
  // These three values are required, and without one of them nothing is sent, so the conditions
  // stay as they were. Amount and the rest may be missing, which leaves a 0 or an empty list.
  const bool isComplete = TakeValue(parameters["FinalPick"], info.finalPick) &&
                          TakeValue(parameters["PickName"], info.pickName) &&
                          TakeValue(parameters["TotalWelMarrowBonusWin"], info.pickTotalValue);
  if (!isComplete) return;
  TakeValue(parameters["Amount"], info.pickValue);
  TakeValue(parameters["PickToBonusInitiatingValue"], info.pickToBonusInitiatingValue);
  if (const auto picks = parameters["Picks"]) info.currentGhostPicks = picks.GetStringArrayData();
  for (const INetworkData& pick : ChildrenOf(parameters["AvailablePicks"])) {
    if (const auto endsPhase = pick["EndsPhase"]) info.finalPicksList.push_back(endsPhase.GetBoolData());
  }
  WelMarrowParametersReceivedEvent(info);
}

void GhostPickCondition::OnCreated() {
  if (!welMarrowDataForwarder) return;
  welMarrowDataForwarder->WelMarrowParametersReceivedEvent.Add(this, &GhostPickCondition::PickInfoReceived);
}

void SuccessfulPickCountCondition::Describe(Fields& fields) {
  GhostPickCondition::Describe(fields);
  fields(NAMED(minPickAmount, maxPickAmount));
}

void SuccessfulPickCountCondition::PickInfoReceived(const WelMarrowDataForwarder::WelMarrowPickInfo& info) {
  pickedCount = static_cast<int>(info.currentGhostPicks.size());
  // Both bounds count as inside: with 1 and 3, one to three picks pass, while none or four do not.
  SetPasses(minPickAmount <= pickedCount && pickedCount <= maxPickAmount);
}

}  // namespace Games::WelMarrow
