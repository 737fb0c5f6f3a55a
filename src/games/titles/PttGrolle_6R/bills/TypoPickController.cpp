/*
 * Lets the player keep a known amount or exchange it for one he can't see. Button 0 accepts, any
 * other declines. The choice goes out through MakePickRequest, and the reply comes back by
 * ForwardData to HandleServerData, which stores both amounts and works out the win. If the spin is
 * refused instead, TakeBack opens the choice again. A declineValue above 0 is the sign that both
 * amounts are there, and hasDataCondition is set from it.
 */
#include "TypoPickController.h"

#include "HospitalChargesMeters.h"
#include "base/commands/play/Machines.h"
#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/INetworkManager.h"

namespace Games::PttGrolle_6R {

using DataForwarderUtility::LongAt;

static const Registered<TypoPickController> registeredTypoPickController;
static const Registered<TypoPickRequest> registeredTypoPickRequest;

void TypoPickController::Describe(Fields& fields) {
  SinglePickController::Describe(fields);
  fields(NAMED(gameLocation, pickRequestManager, hasDataCondition, goodPickCondition, acceptValueTextAreas,
               declineValueTextAreas));
}

void TypoPickController::Tell(const Ref<SetableCondition>& condition, bool passes) {
  if (condition) condition->SetPasses(passes);
}

bool TypoPickController::IsActiveOnFeature(const std::string& name) const {
  return SinglePickController::IsActiveOnFeature(name) || name == gameLocation;
}

Counted<BasicPickValue> TypoPickController::GetPickValue(int pickIndex) const {
  return MakeCounted<BasicPickValue>(pickIndex == 0 ? acceptValue : declineValue, false);
}

// The amounts

void TypoPickController::SetAcceptedAmount(const INetworkData& data, bool cleanupOldData) {
  // Forgetting the other amount makes HasRequiredData false, so CurrentDisplay goes back to the
  // accepted one.
  if (cleanupOldData) declineValue = -1;
  acceptValue = LongAt(data, "AcceptValue", acceptValue);
  WriteInto(acceptValueTextAreas, ShortCoins(acceptValue));
}

void TypoPickController::HandleServerData(const INetworkData& data) {
  // Reset first, so that a reply without DeclineValue can't pass off the amount of an earlier
  // round as its own.
  declineValue = -1;
  SetAcceptedAmount(data, false);
  declineValue = LongAt(data, "DeclineValue", declineValue);
  SetAmountText();
  CalculateWin();
  Tell(hasDataCondition, HasRequiredData());
}

void TypoPickController::SetAmountText() const {
  WriteInto(acceptValueTextAreas, ShortCoins(acceptValue));
  WriteInto(declineValueTextAreas, ShortCoins(declineValue));
}

void TypoPickController::CalculateWin() {
  // Needs both a choice and the reply; until then the sum is 0 and no award is announced. With 500
  // to accept and 800 to decline, button 1 gives 800 and passes goodPickCondition, while button 0
  // gives 500 and doesn't. Equal amounts don't pass either.
  const bool isKnown = !pickedIndices.empty() && HasRequiredData();
  const bool hasAccepted = isKnown && pickedIndices.front() == 0;
  const std::int64_t chosen = hasAccepted ? acceptValue : declineValue;
  SetTotalPickSum(isKnown ? chosen : 0);
  Tell(goodPickCondition, isKnown && chosen > (hasAccepted ? declineValue : acceptValue));
  if (isKnown) InvokeAwardUpdated();
}

// The choice

void TypoPickController::EnterIdle() {
  // TakeBack comes this way too, so the meters and buttons return to the open choice.
  HospitalChargesSceneConstants::ShowWin(&HospitalChargesMeterBase::ShowTypoIdle);
  HospitalChargesSceneConstants::ShowOnChart(&HospitalChargesChartMeter::ShowTypoTriggered);
  SinglePickController::EnterIdle();
  pickButtons->EnableAll(true);
}

void TypoPickController::OnPickSelected(IPickButton& button) {
  HospitalChargesSceneConstants::ShowWin(&HospitalChargesMeterBase::ShowCurrentAward);
  // Lowered before the request goes out: done afterwards, it could overwrite what a quick reply
  // has set.
  Tell(hasDataCondition, false);
  SinglePickController::OnPickSelected(button);
  if (pickRequestManager) pickRequestManager->MakePickRequest(button.PickIndex() == 0);
}

void TypoPickController::TakeBack() {
  // With no index left, CalculateWin treats the choice as not made. The amounts stay as they are.
  pickedIndices.clear();
  for (const Ref<IPickButton>& button : pickButtons->PickButtons()) {
    if (button) button->Cleanup();
  }
  EnterIdle();
}

void TypoPickController::Cleanup() {
  SinglePickController::Cleanup();
  acceptValue = declineValue = -1;
}

// One who comes back before he has decided doesn't know the other amount, whatever the last reply says.
void TypoPickController::HandlePowerhitData(const INetworkData& data) {
  // Neither the data nor this object may hold a choice before the amount is dropped. That happens
  // ahead of the base call, so whatever the base works out already finds it unknown.
  if (LongAt(data, "PickedIndex", -1) < 0 && pickedIndices.empty()) declineValue = -1;
  SinglePickController::HandlePowerhitData(data);
  Tell(hasDataCondition, HasRequiredData());
}

// The server

std::vector<DataForwardingSetting> TypoPickRequest::ForwarderSettings() const {
  return {{ServerCommands::GetMachineInfo, "data\\lastSpin\\SpinResult\\TypoParameters"},
          {ServerCommands::GetSpinResult, "data\\spinResult\\SpinResult\\TypoParameters"},
          {ServerCommands::GetCheatSpinResult, "data\\spinResult\\SpinResult\\TypoParameters"}};
}

static Event<const INetworkData&>& Refusals() {
  return Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS)->ServerErrorEvent;
}

void TypoPickRequest::ForwardData(const INetworkData& node) {
  // The request has been answered. If this stayed subscribed, a later spin that fails would reopen
  // a choice already settled.
  Refusals().Remove(this, &TypoPickRequest::OnServerError);
  typoPickController->HandleServerData(node);
}

void TypoPickRequest::MakePickRequest(bool accept) {
  std::vector<INetworkData> state = {topPickController->PowerhitData()};
  if (powerhitRNG) state.push_back(powerhitRNG->PowerhitData());
  PowerHitFlows::SendPick({Integration::BoolData("Accepted", accept)}, std::move(state));
  // Unique, so that repeated requests don't have one refusal handled twice.
  Refusals().AddUnique(this, &TypoPickRequest::OnServerError);
}

void TypoPickRequest::OnServerError(const INetworkData& error) {
  // Errors of other commands leave the subscription in place, as the answer to the pick is still
  // due.
  if (!Integration::IsSpin(DataForwarderUtility::TextAt(error, "command"))) return;
  Refusals().Remove(this, &TypoPickRequest::OnServerError);
  typoPickController->TakeBack();
}

}  // namespace Games::PttGrolle_6R
