/*
 * Reads from a spin's outcome whether it is zapped and how many times it pays, and sends both to
 * the listeners as one record. An outcome without that block raises no event, so listeners keep
 * what they heard last.
 */
#include "SplenVarData.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::WelMarrow {

using namespace DataForwarderUtility;

static const Registered<SplenVarDataForwarder> registeredSplenVarDataForwarder;
static const Registered<SplenVarTriggeredCondition> registeredSplenVarTriggeredCondition;

void SplenVarDataForwarder::ForwardData(const INetworkData& outcome) {
  const INetworkData data = Find(outcome, "SpinResult\\SplenVarParameters");
  if (!data) return;
  if (const auto triggered = Find(data, "SplenVarTriggered", DataType::Bool)) {
    parameters.SplenVarTriggered = triggered.GetBoolData();
  }
  // Each value is taken by itself: after a triggered spin, a block with only a multiplier of 3
  // sends triggered as true along with the 3.
  if (const auto multiplier = Find(data, "SplenVarMultiplier", DataType::Int)) {
    parameters.SplenVarMultiplier = multiplier.GetIntData();
  }
  SplenVarParametersReceivedEvent(parameters);
}

void SplenVarTriggeredCondition::OnCreated() {
  if (!dataForwarder) return;
  dataForwarder->SplenVarParametersReceivedEvent.Add(this, &SplenVarTriggeredCondition::ParametersReceived);
}

}  // namespace Games::WelMarrow
