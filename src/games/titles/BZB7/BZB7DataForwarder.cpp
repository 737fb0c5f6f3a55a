/*
 * Takes the bonus figures out of a server reply and tells listeners when those of the spin are in.
 * ForwardData reads the pick list, then looks for the spin result, from which ExtractSpinResult
 * fills the prize fields and raises the event. The condition listens to that event only while
 * enabled, so figures that came earlier do not count for it.
 */
#include "BZB7DataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"

namespace Games::BZB7 {

using namespace Shared::DataForwarderUtility;

static const Registered<BZB7DataForwarder> registeredBZB7DataForwarder{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7DataForwarder"};
static const Registered<BZB7BonusProgressiveHitCondition> registeredBZB7BonusProgressiveHitCondition{
    "Assets.Games.BonusZB7s.Bonus.Control.BZB7BonusProgressiveHitCondition"};

void BZB7DataForwarder::ForwardData(const INetworkData& networkData) {
  const INetworkData bonus = Find(networkData, "machineInfo\\Bonus");
  NumPicks = static_cast<int>(LongAt(bonus, "Count", NumPicks));
  if (const INetworkData list = Find(bonus, "PickList", DataType::IntArray)) PickList = list.GetIntArrayData();

  INetworkData spinResult = Find(networkData, "SpinResult");
  if (!spinResult) spinResult = Find(networkData, "lastSpin\\SpinResult");
  ExtractSpinResult(spinResult ? spinResult : networkData);
}

void BZB7DataForwarder::ExtractSpinResult(const INetworkData& spinResult) {
  const INetworkData parameters = Find(spinResult, "BonusParameters");
  // Without this node no event is raised either, so listeners keep their last state.
  if (!parameters) return;
  PrizeIndex = static_cast<int>(LongAt(parameters, "PrizeIndex", PrizeIndex));
  PrizeValue = LongAt(parameters, "PrizeValue", PrizeValue);
  TotalBonusWin = LongAt(parameters, "TotalBonusWin", TotalBonusWin);
  TotalBaseGameWin = LongAt(parameters, "TotalBaseGameWin", TotalBaseGameWin);
  BetMultiplier = LongAt(parameters, "BetMultiplier", BetMultiplier);
  // Comes after all five fields are written, since the handlers read them at once.
  BonusParametersReceivedEvent();
}

void BZB7BonusProgressiveHitCondition::OnEnabled() {
  if (!dataForwarder) return;
  dataForwarder->BonusParametersReceivedEvent.AddUnique(
      this, &BZB7BonusProgressiveHitCondition::BonusParametersReceivedHandler);
}

void BZB7BonusProgressiveHitCondition::OnDisabled() {
  if (dataForwarder) {
    dataForwarder->BonusParametersReceivedEvent.Remove(
        this, &BZB7BonusProgressiveHitCondition::BonusParametersReceivedHandler);
  }
  // A jackpot of one round must not still pass when the object is enabled again, before new
  // parameters arrive.
  SetPasses(false);
}

}  // namespace Games::BZB7
